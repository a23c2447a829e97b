using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>Passes the time of those who wait: one tip after another, in an order of chance. A press brings the next.</summary>
public sealed class TipCycler : Component
{
    const string Term = "Tips/TIP_";
    const double DisplayTime = 5, SkipDelay = 1, Fades = 0.35;

    Label text = null!;
    Button button = null!;
    CancellationTokenSource skip = new();

    /// <summary>Seconds until the first tip: nobody reads while things go quickly.</summary>
    public double Delay { get; init; }

    public static TipCycler Make(SceneObject parent, double delay = 0)
    {
        var item = parent.New("Tips").Asks(height: Space.Touch + Space.Half);
        var made = item.Add(new TipCycler { Delay = delay });
        made.text = item.AddText("", align: TextAlign.Centre, color: Theme.Of(parent).QuietText);
        made.text.Owner.Fill().Add<Group>().Alpha = 0;
        made.button = item.Pressable(() => made.skip.Cancel());
        // there is nothing to press until a tip is there
        (made.button.Colors, made.button.Interactable) = (null, false);
        return made;
    }

    static List<string> FindTips()
    {
        var tips = new List<string>();
        while (I2Loc.Get($"{Term}{tips.Count}") is { Length: > 0 } tip) tips.Add(tip);
        return tips;
    }

    protected override void OnEnable() => RunWhileActive(async token =>
    {
        var tips = FindTips();
        var look = text.Owner.Get<Group>()!;
        look.Alpha = 0;
        await Wait.RealSeconds(Delay, token);
        for (var next = 0; tips.Count > 0; next = (next + 1) % tips.Count)
        {
            if (next == 0) tips = [.. tips.OrderBy(_ => Stage.Run.NextRandom())];
            text.Text = tips[next];
            button.Interactable = true;
            await Tween.Run(Fades, Easing.Linear, done => look.Alpha = done, token, unscaled: true);
            var shownAt = Stage.Time.UnscaledNow;
            // whoever presses sooner means the one before
            await Wait.RealSeconds(SkipDelay, token);
            skip = new CancellationTokenSource();
            await Wait.Until(() => skip.IsCancellationRequested || Stage.Time.UnscaledNow - shownAt > DisplayTime, token);
            await Tween.Run(Fades, Easing.Linear, done => look.Alpha = 1 - done, token, unscaled: true);
        }
    });
}
