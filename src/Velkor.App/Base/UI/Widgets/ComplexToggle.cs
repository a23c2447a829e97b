using Material.Icons;

namespace Velkor.UI;

/// <summary>A choice with a box to tick, a title, a remark, and things that are seen only while it is on, or only while it is off.</summary>
public sealed class ComplexToggle : Toggle
{
    Label titleText = null!, bodyText = null!;
    SceneObject checkbox = null!;

    public List<SceneObject> OnObjects { get; } = [];
    public List<SceneObject> OffObjects { get; } = [];

    protected override string OwnLabel => titleText.Text;

    public static ComplexToggle Make(SceneObject parent, string title, bool isOn, Action<bool>? changed = null, string? body = null)
    {
        var row = parent.AddPanel("Choice", Color.Clear, Space.SmallCorner).Asks(height: Space.Touch);
        row.Get<Panel>()!.CatchesPointer = true;
        row.Stacked(Axis.Horizontal, Space.OneAndHalf, new Margins(Space.One, Space.Half)).Align = Point.Left;
        var toggle = row.Add<ComplexToggle>();
        toggle.AddBox(row);
        var words = row.AddColumn(4, name: "Words").Asks(0, flexibleWidth: 1);
        words.Get<StackGroup>()!.Align = Point.Left;
        toggle.titleText = words.AddText(title);
        toggle.bodyText = words.AddQuietText("");
        toggle.SetBody(body);
        toggle.Target = row.Get<Panel>();
        // lists cut off what stands out
        row.Add(new FocusRing { Corner = Space.SmallCorner, Inset = Space.Half });
        toggle.SetWithoutNotify(isOn);
        if (changed is not null) toggle.Changed.Add(changed);
        return toggle;
    }

    void AddBox(SceneObject row)
    {
        var theme = Theme.Of(row);
        checkbox = row.AddPanel("Box", theme.Raised, Space.SmallCorner).Asks(44, 44);
        checkbox.Get<Panel>()!.LineColor = theme.Line;
        checkbox.Get<Panel>()!.LineWidth = 2;
        var mark = checkbox.AddPanel("Mark", theme.Accent, Space.SmallCorner).Fill();
        mark.AddIcon(MaterialIconKind.CheckBold, 30, theme.OnAccent).Owner.At(Point.Centre, 30, 30);
        Mark = mark;
    }

    public void SetTitle(string? text) => titleText.Markup = text ?? "";
    public void SetBody(string? text) => bodyText.ShowOrHide(text);
    public void SetCheckboxVisibility(bool visible) => checkbox.SetActive(visible);

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowObjects();
    }

    protected override void OnSwitched() => ShowObjects();

    void ShowObjects()
    {
        foreach (var item in OnObjects) item.SetActive(IsOn);
        foreach (var item in OffObjects) item.SetActive(!IsOn);
    }
}
