namespace Velkor.UI;

/// <summary>Frames the control on its object while keys have chosen it.</summary>
public sealed class FocusRing : Component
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

    void Show(ControlState state, bool instantly)
    {
        var isChosen = state == ControlState.Selected;
        if (isChosen) ring = ring.Live() ?? Make();
        ring.Live()?.SetActive(isChosen);
    }

    SceneObject Make()
    {
        var made = Owner.New("Focus").Fill(Inset - Gap, Inset - Gap, Inset - Gap, Inset - Gap);
        made.Add<LayoutElement>().IgnoreLayout = true;
        var frame = made.Add<Panel>();
        frame.Color = Color.Clear;
        frame.LineColor = Theme.Of(Owner.Parent ?? Owner).Text;
        frame.LineWidth = 4 * Thickness;
        frame.Radius = Corner + Gap;
        return made;
    }
}
