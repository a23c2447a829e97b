using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Guides;

/// <summary>
/// A note that points at a button, which alone stays in the light and in reach, wherever it moves. Without the button there is no reason for the tip.
/// </summary>
sealed class TrackerTooltip : Component, ISizeWatcher, ILateUpdated
{
    /// <summary>Screens may build something anew while it is lit.</summary>
    const double LostAfter = 1.2;
    const float Fades = 0.2f;

    readonly TaskCompletionSource<PopupEnd> ended = new(TaskCreationOptions.RunContinuationsAsynchronously);
    TooltipDisplaySettings settings = null!;
    Button lit = null!;
    SceneObject window = null!;
    double seenAt;

    public Task<PopupEnd> Ended => ended.Task;

    /// <param name="leave">What a press on the words in the corner asks for; none leaves them out.</param>
    public static TrackerTooltip Make(SceneObject root, Button lit, TooltipData data, TooltipDisplaySettings settings, (string Term, Action Pressed)? leave)
    {
        var cover = root.New("Tip").Fill();
        // also above a popup, when the button stands in one
        cover.Add<Canvas>().Order = Math.Max(Layer.Tooltips, (lit.Owner.GetAbove<Canvas>()?.Order ?? 0) + 1);
        cover.Add(new FocusTrap { Beside = lit.Owner });
        cover.AddSpotlight().Show(lit.Owner);
        var window = cover.New("Lit");
        window.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        window.Add<PointerEventMediator>().Init(lit.Owner, forwardsDrags: false);
        var note = cover.AddTip();
        data.Build(note.Owner, TextAlign.Left);
        var made = new TrackerTooltip { settings = settings, lit = lit, window = window, seenAt = root.Stage.Time.UnscaledNow };
        foreach (var button in data.Buttons) made.AddButton(note.Owner, button);
        if (settings.CloseModeEnabled(CloseMode.Button)) made.AddButton(note.Owner, new(settings.CloseTerm, Look: ButtonLook.Main));
        note.PointAt(lit.Owner);
        if (leave is var (term, pressed)) AddLeave(cover, term, pressed);
        cover.Add(made);
        cover.Add<Group>().Alpha = 0;
        cover.FadeTo(1, Fades);
        return made;
    }

    void AddButton(SceneObject note, TooltipButtonData data) => note.AddAction(data.Term, () =>
    {
        End(PopupEnd.Confirmed);
        data.OnClick?.Invoke();
    }, data.Look);

    // always in the same corner
    static void AddLeave(SceneObject cover, string term, Action pressed)
    {
        var button = cover.AddAction(term, pressed);
        button.Owner.At(Point.TopRight, 0, Space.Touch, -Space.OneAndHalf, -Space.One).Fits(height: false);
    }

    protected override void OnEnable() => lit.Clicked.Add(OnPressed);
    protected override void OnDisable() => lit.Clicked.Remove(OnPressed);
    protected override void OnDestroy() => ended.TrySetResult(PopupEnd.Removed);

    protected override void OnStart()
    {
        Reveal();
        lit.Select();
        if (settings.CloseModeEnabled(CloseMode.Timed)) Run(async token =>
        {
            await Wait.Seconds(settings.DisplayTime, token);
            End(PopupEnd.TimedOut);
        });
    }

    // in a smaller window it may lie below the edge
    public void OnSizeChanged() => Run(async token =>
    {
        await Wait.NextFrame(token);
        Reveal();
    });

    void Reveal()
    {
        if (lit.Live() is { IsRunning: true }) StageInput.Bubble<IRevealer>(lit.Owner.Parent, view => view.Reveal(lit.Owner));
    }

    public void OnLateUpdate()
    {
        var now = Stage.Time.UnscaledNow;
        if (lit.Live() is { IsRunning: true })
        {
            seenAt = now;
            var place = SeenPlace.Of(lit.Owner, Owner);
            window.At(Point.Centre, place.Size.X, place.Size.Y, place.Middle.X, place.Middle.Y);
            // a press in the dark takes the keyboard away from nothing
            if (Stage.Input.Selection.Current.Live() is null && PopupManager.Instance is not { IsShowing: true }) lit.Select();
        }
        else if (now - seenAt > LostAfter) End(PopupEnd.Removed);
        if (settings.CloseModeEnabled(CloseMode.TapAnywhere) && Stage.Input.Pointers.Touches.Any(static touch => touch.Phase == TouchPhase.Ended)) End(PopupEnd.Dismissed);
    }

    void OnPressed() => End(PopupEnd.Confirmed);

    public void End(PopupEnd how)
    {
        if (!ended.TrySetResult(how) || IsDestroyed) return;
        Owner.Destroy();
    }
}
