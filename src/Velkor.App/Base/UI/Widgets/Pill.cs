using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>A choice among many that stand side by side. What is chosen is lime.</summary>
public sealed class Pill : Toggle
{
    const float SeenHeight = 72;

    Panel ground = null!;
    Label label = null!;

    public static Pill Make(SceneObject parent, string text, bool isOn)
    {
        // what is pressed is higher than what is seen
        var area = parent.New("Pill").Asks(height: Space.Touch);
        area.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        area.Stacked(Axis.Horizontal, 0, new Margins(0, (Space.Touch - SeenHeight) / 2)).ControlHeight = true;
        var seen = area.AddPanel("Ground", corner: SeenHeight / 2).Asks(height: SeenHeight);
        seen.Stacked(Axis.Horizontal, 0, new Margins(Space.OneAndHalf + 4, 0)).Align = Point.Centre;
        var made = area.Add<Pill>();
        made.ground = seen.Get<Panel>()!;
        made.label = seen.AddText(text, align: TextAlign.Centre, weight: 600).OneLine();
        (made.Target, made.Colors) = (made.ground, Kit.Touched);
        area.Add(new FocusRing { Corner = SeenHeight / 2, Inset = (Space.Touch - SeenHeight) / 2 });
        made.SetWithoutNotify(isOn);
        made.Show();
        return made;
    }

    protected override void OnSwitched() => Show();

    void Show()
    {
        var theme = Theme.Of(Owner);
        (ground.Color, ground.LineColor, ground.LineWidth) = IsOn ? (theme.Accent, theme.Rim, theme.Rim.A > 0 ? 3 : 0) : (theme.Raised, theme.Line, 2);
        label.Color = IsOn ? theme.OnAccent : theme.Text;
    }
}
