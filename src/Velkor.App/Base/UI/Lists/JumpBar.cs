using Material.Icons;

namespace Velkor.UI;

/// <summary>
/// A grip at the edge of a list that is much longer than its window. It comes when the list is scrolled, can be dragged through thousands of things,
/// and says which one is reached.
/// </summary>
sealed class JumpBar : Component
{
    /// <summary>How many windows long a list must be.</summary>
    const float LongEnough = 8;
    const float Width = 64, Height = 104, StaysFor = 1.5f, Fades = 0.2f;

    VirtualCells cells = null!;
    Scrollbar bar = null!;
    Label place = null!;
    Routine? leaving;
    double movedAt;
    float distance;

    public static void Add(VirtualCells cells)
    {
        var theme = Theme.Of(cells.Owner);
        // the bar hangs over the edge, and hides less of what stands there
        var track = cells.Owner.New("Jump bar").At(Point.Right, Width, 0, Space.One);
        (track.Transform.AnchorMin, track.Transform.AnchorMax, track.Transform.SizeDelta) = (new(1, 0), new(1, 1), new(Width, -Space.Two));
        var handle = track.AddPanel("Grip", theme.Raised, Width / 2, Space.Half).Fill();
        (handle.Get<Panel>()!.CatchesPointer, handle.Get<Panel>()!.LineColor, handle.Get<Panel>()!.LineWidth) = (true, theme.Line, 2);
        handle.AddIcon(MaterialIconKind.UnfoldMoreHorizontal, 44).Owner.At(Point.Centre, 44, 44);
        var sign = handle.AddPanel("Place", theme.Raised, shadow: Space.Half).At(new(0, 0.5f), 200, Space.Four);
        (sign.Transform.Pivot, sign.Transform.AnchoredPosition) = (Point.Right, new(-Space.Two, 0));

        var made = track.Add<JumpBar>();
        made.cells = cells;
        made.bar = track.Add(new Scrollbar { ShortestHandle = Height });
        (made.bar.Direction, made.bar.Handle, made.bar.Target) = (Axis.Vertical, handle, handle.Get<Panel>());
        made.bar.SetWithoutNotify(1, 0);
        made.place = sign.AddTitle("", align: Engine.Text.TextAlign.Centre);
        made.place.Owner.Fill();
        made.bar.Changed.Add(made.Jump);
        sign.SetActive(false);
        track.SetActive(false);
        cells.Owner.Get<ScrollView>()!.Changed.Add(_ => made.Follow());
    }

    void Follow()
    {
        var view = cells.View;
        // a list that was never laid out, or is out of sight, has no height
        if (view.Viewport.Transform.Height <= 0 || view.Hidden(Axis.Vertical) < LongEnough * view.Viewport.Transform.Height)
        {
            Owner.SetActive(false);
            return;
        }
        // a finger on the bar leads, and the list follows
        if (bar.CurrentState != ControlState.Pressed) bar.SetWithoutNotify(view.VerticalPosition, 0);
        // a list that is only laid out keeps its edge free
        if (MathF.Abs(view.DistanceFromTop - distance) < 1) return;
        distance = view.DistanceFromTop;
        movedAt = Stage.Time.UnscaledNow;
        Owner.SetActive(true);
        Owner.FadeTo(1, 0);
        if (leaving?.IsRunning != true) RestartWhileActive(ref leaving, Leave);
    }

    async Task Leave(CancellationToken token)
    {
        while (bar.CurrentState is ControlState.Pressed or ControlState.Hovered || Stage.Time.UnscaledNow - movedAt < StaysFor)
            await Wait.RealSeconds(StaysFor, token);
        place.Owner.Parent!.SetActive(false);
        Owner.FadeTo(0, Fades);
        await Wait.RealSeconds(Fades, token);
        if (Stage.Time.UnscaledNow - movedAt >= StaysFor) Owner.SetActive(false);
    }

    void Jump(float position)
    {
        cells.View.StopMovement();
        cells.View.VerticalPosition = position;
        place.Text = Math.Clamp((int)((1 - position) * cells.Count) + 1, 1, cells.Count).ToString("N0", Stage.Run.Culture);
        place.Owner.Parent!.SetActive(true);
    }
}
