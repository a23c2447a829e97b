using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Velkor.Engine.Desktop;

/// <summary>How large the first window is.</summary>
static unsafe class WindowPlace
{
    const float ShareOfHeight = 0.9f;

    public static (int Width, int Height) FirstSize()
    {
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free)) return ((int)Stage.SmallestSize.X / 2, (int)Stage.SmallestSize.Y / 2);
        return FirstSize(free.w, free.h);
    }

    /// <summary>Nine tenths of the monitor's height in the shape of a phone held upright, or what fits on a narrow monitor.</summary>
    internal static (int Width, int Height) FirstSize(int monitorWidth, int monitorHeight)
    {
        var room = new Vector2(monitorWidth, monitorHeight * ShareOfHeight);
        var scale = Math.Min(room.X / Stage.SmallestSize.X, room.Y / Stage.SmallestSize.Y);
        return ((int)MathF.Round(Stage.SmallestSize.X * scale), (int)MathF.Round(Stage.SmallestSize.Y * scale));
    }
}
