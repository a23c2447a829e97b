using SDL;

namespace Velkor.Engine.Desktop;

/// <summary>Gives each finger the lowest free pointer number; the system's own numbers grow without end.</summary>
sealed class Fingers
{
    /// <summary>The mouse counts as one while it is pressed: the first number is its own then.</summary>
    public const SDL_FingerID Mouse = (SDL_FingerID)ulong.MaxValue;

    readonly List<SDL_FingerID?> fingers = [];

    public int Touch(SDL_FingerID finger)
    {
        var known = fingers.IndexOf(finger);
        if (known >= 0) return known;
        var free = fingers.IndexOf(null);
        if (free < 0)
        {
            free = fingers.Count;
            fingers.Add(null);
        }
        fingers[free] = finger;
        return free;
    }

    public int Lift(SDL_FingerID finger)
    {
        var pointer = Touch(finger);
        fingers[pointer] = null;
        return pointer;
    }

    /// <summary>Returns how many numbers had been given.</summary>
    public int LiftAll()
    {
        var given = fingers.Count;
        fingers.Clear();
        return given;
    }
}
