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
        item.FadeTo(0, 0);
        item.FadeTo(1, FadesIn);
    }
}
