namespace Velkor.UI;

/// <summary>Frames the control on its object while keys have chosen it, or a text that they scroll.</summary>
public sealed class FocusRing : Component, ISelected, IDeselected
{
    SceneObject? ring;

    public float Corner { get; set; } = Space.Corner;

    /// <summary>How much thicker the frame is, for what is shown smaller than it is built.</summary>
    public float Thickness { get; set; } = 1;

    float Gap => 6 * Thickness;

    /// <summary>Draws the frame this far inside, for controls at the edge of what is seen.</summary>
    public float Inset { get; set; }

    protected override void OnEnable()
    {
        if (Owner.Get<Selectable>() is { } control) control.StateChanged += Show;
    }

    protected override void OnDisable()
    {
        if (Owner.Get<Selectable>() is { } control) control.StateChanged -= Show;
    }

    void Show(ControlState state, bool instantly) => Show(state == ControlState.Selected);

    public void OnSelected()
    {
        if (Owner.Get<Selectable>() is null) Show(Stage.Input.Selection.IsByKeyboard && Owner.Get<IFocusStop>() is { CanFocus: true });
    }

    public void OnDeselected()
    {
        if (Owner.Get<Selectable>() is null) Show(false);
    }

    void Show(bool isChosen)
    {
        if (isChosen) ring = ring.Live() ?? Make();
        ring.Live()?.SetActive(isChosen);
    }

    SceneObject Make()
    {
        var theme = Theme.Of(Owner.Parent ?? Owner);
        // on a picture of its own colour the frame is seen by its edges
        var edge = 2 * Thickness;
        var from = Inset - Gap - edge;
        var made = Owner.New("Focus").Fill(from, from, from, from);
        made.Add<LayoutElement>().IgnoreLayout = true;
        made.Add(new Panel { Color = Color.Clear, LineColor = theme.Background.WithAlpha(0.7f), LineWidth = 4 * edge, Radius = Corner + Gap + edge });
        made.New("Frame").Fill(edge, edge, edge, edge).Add(new Panel { Color = Color.Clear, LineColor = theme.Text, LineWidth = 2 * edge, Radius = Corner + Gap });
        return made;
    }
}
