using System.Numerics;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>How things come into a celebration.</summary>
static class Flight
{
    const float FadesIn = 0.2f;

    /// <summary>A thing flies to the place where it stays. For people who want it calm it is there, and fades in.</summary>
    public static void FlyTo(this SceneObject item, Vector2 place, float seconds, Func<float, float> easing)
    {
        if (!Kit.WantsCalm)
        {
            item.MoveTo(place, seconds, easing);
            return;
        }
        item.Transform.AnchoredPosition = place;
        item.FadeIn();
    }

    /// <summary>A thing comes to its size from another one. For people who want it calm it has its size, and fades in.</summary>
    public static void GrowFrom(this SceneObject item, float scale, float seconds)
    {
        if (Kit.WantsCalm)
        {
            item.FadeIn();
            return;
        }
        item.Transform.Scale = new Vector3(scale, scale, 1);
        item.ScaleTo(1, seconds, Easing.BackOut);
    }

    public static void FadeIn(this SceneObject item)
    {
        item.FadeTo(0, 0);
        item.FadeTo(1, FadesIn);
    }
}
