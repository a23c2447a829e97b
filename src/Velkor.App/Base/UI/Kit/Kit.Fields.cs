using Material.Icons;

namespace Velkor.UI;

public static partial class Kit
{
    /// <param name="lines">How many are seen. Where people write more than one they also see how much room is left.</param>
    public static FormField AddField(this SceneObject parent, string name, TextContent content = default, int limit = 0, string placeholder = "", int lines = 1) =>
        FormField.Make(parent, name, content, limit, placeholder, lines);

    /// <summary>A line with a text and a switch; pressing anywhere on the line turns it.</summary>
    /// <param name="icon">Makes it look like the rows of a list, to stand among them.</param>
    public static Toggle AddSwitch(this SceneObject parent, string text, bool isOn, Action<bool> changed, string? remark = null, MaterialIconKind? icon = null)
    {
        var theme = Theme.Of(parent);
        var row = icon is null ? parent.AddPanel("Switch", Color.Clear, Space.SmallCorner) : parent.AddRowGround("Switch");
        if (parent.Get<RowSheet>() is not null) row.Get<Panel>()!.Color = Color.Clear;
        // a remark may need several lines
        if (remark is null) row.Asks(height: Space.Touch);
        row.Get<Panel>()!.CatchesPointer = true;
        row.Stacked(Axis.Horizontal, Space.OneAndHalf, new Margins(icon is null ? 0 : Space.OneAndHalf, remark is null ? Space.Half : Space.One));
        if (icon is { } kind) row.AddIcon(kind, 44, theme.QuietText);
        var words = row.AddColumn(4, name: "Words").Asks(0, flexibleWidth: 1);
        words.Get<StackGroup>()!.Align = Point.Left;
        words.AddText(text);
        if (remark is not null) words.AddQuietText(remark);
        var place = row.New("Place").Asks(96, 56);
        var track = place.AddPanel("Track", theme.Raised, 28).At(Point.Centre, 96, 56);
        (track.Get<Panel>()!.LineColor, track.Get<Panel>()!.LineWidth) = (theme.Line, 2);
        // ink would look as if it were on
        var knob = track.AddPanel("Knob", theme.Rim.A > 0 ? theme.Surface : theme.Text, 22, 4).At(Point.Left, 44, 44, 6);
        (knob.Get<Panel>()!.LineColor, knob.Get<Panel>()!.LineWidth) = (theme.Rim, theme.Rim.A > 0 ? 2 : 0);
        var toggle = row.Add<Toggle>();
        toggle.Label = text;
        toggle.Colors = null;
        toggle.SetWithoutNotify(isOn);
        row.Add(new SwitchLook(toggle, track.Get<Panel>()!, knob.Transform));
        var seen = place.Add<Group>();
        toggle.StateChanged += (state, _) => seen.Alpha = state == ControlState.Disabled ? 0.4f : 1;
        // without a ground the words begin at its edge
        row.Add(new FocusRing { Corner = Space.SmallCorner, Inset = icon is null ? -Space.Half : 0 });
        toggle.Changed.Add(static isOn => Sounds.Play(Sound.Toggle, isOn ? 1 : 0));
        toggle.Changed.Add(changed);
        return toggle;
    }

    public static Slider AddSlider(this SceneObject parent, string name, float value, Action<float> changed)
    {
        var theme = Theme.Of(parent);
        var item = parent.New("Slider").Asks(height: Space.Touch);
        var ground = item.Add<Panel>();
        (ground.Color, ground.CatchesPointer) = (Color.Clear, true);
        var track = item.AddPanel("Track", theme.Raised, 6).Fill(22, 38, 22, 38);
        // ink on paper needs an edge to be seen
        (track.Get<Panel>()!.LineColor, track.Get<Panel>()!.LineWidth) = (theme.Line, theme.Rim.A > 0 ? 2 : 0);
        var fill = track.AddPanel("Fill", theme.AccentLine, 6).Fill();
        var way = item.New("Way").Fill(22, 0, 22);
        var handle = way.New("Handle").Fill();
        var knob = handle.AddPanel("Knob", theme.Text, 22, 4).At(Point.Centre, 44, 44);
        var slider = item.Add<Slider>();
        (slider.Label, slider.Handle, slider.Fill, slider.Target) = (name, handle, fill, knob.Get<Panel>());
        slider.SetWithoutNotify(value);
        slider.Changed.Add(changed);
        item.Add<FocusRing>().Corner = Space.SmallCorner;
        return slider;
    }

    public static ProgressBar AddProgress(this SceneObject parent, float done = 0, float height = 12)
    {
        var theme = Theme.Of(parent);
        var track = parent.AddPanel("Progress", theme.Raised, height / 2).Asks(height: height);
        var bar = track.Add<ProgressBar>();
        bar.Fill = track.AddPanel("Fill", theme.Text, height / 2).Fill();
        bar.Done = done;
        return bar;
    }
}

/// <summary>Slides the knob and colours the track of a switch.</summary>
sealed class SwitchLook(Toggle toggle, Panel track, Transform knob) : Component, IAnimated
{
    const float SlidesIn = 0.15f;

    float at;

    protected override void OnEnable()
    {
        at = toggle.IsOn ? 1 : 0;
        Show();
    }

    public void Animate(float seconds)
    {
        var to = toggle.IsOn ? 1f : 0;
        if (at == to) return;
        at = Math.Clamp(at + Math.Sign(to - at) * seconds / SlidesIn, 0, 1);
        Show();
    }

    void Show()
    {
        var eased = at * at * (3 - 2 * at);
        knob.AnchoredPosition = knob.AnchoredPosition with { X = 6 + 40 * eased };
        var theme = Theme.Of(Owner);
        track.Color = Color.Lerp(theme.Raised, theme.Accent, eased);
    }
}
