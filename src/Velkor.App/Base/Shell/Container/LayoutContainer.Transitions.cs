using System.Numerics;

namespace Velkor;

/// <summary>How a screen inside the frame comes and goes.</summary>
public sealed partial class LayoutContainer
{
    public const string TRANSITION_IN_CLEAR = "In_Clear", TRANSITION_OUT_CLEAR = "Out_Clear";
    public const string TRANSITION_IN_FORWARD = "In_Forward", TRANSITION_OUT_FORWARD = "Out_Forward";
    public const string TRANSITION_IN_BACK = "In_Back", TRANSITION_OUT_BACK = "Out_Back";
    public const string TRANSITION_IN_SCALE = "In_Scale", TRANSITION_OUT_SCALE = "Out_Scale";
    public const string TRANSITION_IN_LIFT = "In_Lift", TRANSITION_OUT_LIFT = "Out_Lift", TRANSITION_IN_LAY = "In_Lay", TRANSITION_OUT_LAY = "Out_Lay";
    public const string TRANSITION_FORWARD = "Forward", TRANSITION_BACK = "Back";
    public const string TRANSITION_IN_NO_ANIMATION = "In_No_Animation", TRANSITION_OUT_NO_ANIMATION = "Out_No_Animation";

    /// <summary>Where a movement begins and ends: shift in widths of the screen, scale, transparency.</summary>
    readonly record struct Movement(float Seconds, (float Shift, float Scale, float Alpha) From, (float Shift, float Scale, float Alpha) To);

    // what comes pushes out what goes, so both move alike, and the table below them stays
    const float Seconds = 0.24f;
    static readonly (float, float, float) here = (0, 1, 1), right = (1, 1, 1), left = (-1, 1, 1);

    static Movement? Find(string name) => name switch
    {
        TRANSITION_IN_CLEAR or TRANSITION_IN_FORWARD => new(Seconds, right, here),
        TRANSITION_OUT_CLEAR or TRANSITION_OUT_FORWARD => new(Seconds, here, left),
        TRANSITION_IN_BACK => new(Seconds, left, here),
        TRANSITION_OUT_BACK => new(Seconds, here, right),
        TRANSITION_IN_SCALE => new(Seconds, (1, 0.94f, 1), here),
        TRANSITION_OUT_SCALE => new(Seconds, here, (-1, 0.94f, 1)),
        // something is taken out of a screen that stays where it is, and laid back
        TRANSITION_IN_LIFT => new(Seconds, (0, 1, 0), here),
        TRANSITION_OUT_LIFT or TRANSITION_IN_LAY => new(Seconds, here, here),
        TRANSITION_OUT_LAY => new(Seconds, here, (0, 1, 0)),
        TRANSITION_FORWARD => new(Seconds, (0.12f, 1, 0.3f), here),
        TRANSITION_BACK => new(Seconds, (-0.12f, 1, 0.3f), here),
        TRANSITION_IN_NO_ANIMATION => new(0, here, here),
        TRANSITION_OUT_NO_ANIMATION => new(0, here, (0, 1, 0)),
        _ => null,
    };

    CancellationTokenSource? playing;

    /// <summary>Moves the screen; ends when it has arrived or is gone. An earlier movement jumps to its end first.</summary>
    public async Task PlayTransition(string name, Action? inTheMiddle = null)
    {
        if (Find(name) is not { } movement)
        {
            Stage.Run.Log.Warning($"There is no transition '{name}'.");
            inTheMiddle?.Invoke();
            return;
        }
        playing?.Cancel();
        var skip = playing = new CancellationTokenSource();
        try
        {
            await Tween.Run(movement.Seconds, Easing.Linear, part =>
            {
                Place(movement, part);
                if (part < 0.5f || inTheMiddle is null) return;
                var told = inTheMiddle;
                inTheMiddle = null;
                told();
            }, Alive, skip.Token, unscaled: true);
        }
        catch (OperationCanceledException) when (IsDestroyed)
        {
            // gone with all of its screen
        }
    }

    void Place(Movement movement, float time)
    {
        var (from, to) = (movement.From, movement.To);
        var part = Easing.CubicOut(time);
        var scale = from.Scale + (to.Scale - from.Scale) * part;
        Transform.AnchoredPosition = new Vector2((from.Shift + (to.Shift - from.Shift) * part) * Transform.Width, 0);
        Transform.Scale = new Vector3(scale, scale, 1);
        group.Alpha = from.Alpha + (to.Alpha - from.Alpha) * part;
    }

    /// <summary>One screen leaves while the other comes.</summary>
    internal static Task Exchange(LayoutContainer leaving, LayoutContainer coming, string transitionOut, string transitionIn, Action inTheMiddle) =>
        Task.WhenAll(leaving.PlayTransition(transitionOut, inTheMiddle), coming.PlayTransition(transitionIn));
}
