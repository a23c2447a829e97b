using SDL;

namespace Velkor.Engine.Desktop;

/// <summary>Gives each finger the lowest free pointer number; the system's own numbers grow without end.</summary>
sealed class Fingers
{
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
}
