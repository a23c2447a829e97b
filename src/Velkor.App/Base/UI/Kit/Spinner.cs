using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>Turns while something goes on. It appears a little late, so that what is quick does not flicker.</summary>
public sealed class Spinner : Component, IAnimated, IControl
{
    const float AppearsAfter = 0.25f, TurnsPerSecond = 0.9f, Fades = 0.2f, SpeaksAfter = 5;

    Arc arc = null!;
    SceneObject? words;
    float time;
    bool isOnCover;

    /// <summary>Says below the sign that it takes longer than usual, once it does. For those that have room around them.</summary>
    public bool Speaks { get; init; }

    Role IControl.Role => Role.Progress;
    string IControl.Label => I2Loc.Get("Common/LOADING");
    string IControl.Value => "";
    bool IControl.IsInteractable => false;
    void IControl.Act() { }

    protected override void OnEnable()
    {
        arc = Owner.Get<Arc>()!;
        isOnCover = Owner.GetAbove<LoadingScreen>() is not null;
        time = 0;
        Animate(0);
        words.Live()?.Destroy();
        if (Speaks) RunWhileActive(AddWords);
    }

    public void Animate(float seconds)
    {
        time += seconds;
        // one sign is enough: behind that of the whole window no other is seen
        var isOutshone = !isOnCover && LoadingManager.Instance is { IsDark: true };
        arc.Color = arc.Color.WithAlpha(isOutshone ? 0 : Math.Clamp((time - AppearsAfter) / Fades, 0, 1));
        if (time < AppearsAfter) return;
        arc.From = time * TurnsPerSecond * 360 % 360;
        arc.Sweep = 180 + 90 * MathF.Sin(time * 3);
    }

    async Task AddWords(CancellationToken token)
    {
        await Wait.RealSeconds(SpeaksAfter, token);
        words = Owner.New("Words").At(Point.Centre, 600, Space.Touch, 0, -(Transform.Height + Space.Touch) / 2 - Space.One);
        words.AddText("", align: TextAlign.Centre).Localized("Common/TAKES_LONGER").Owner.Fill();
        words.FadeTo(0, 0);
        words.FadeTo(1, Fades);
    }
}
