using Material.Icons;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>The screens that the backend puts before everything else, all made alike: a sign, a few words, one thing to do.</summary>
static class Takeover
{
    const float Badge = 240, Sign = 112;

    /// <summary>Shows such a screen in the place of all popups. It stands when the task ends; none if it could not be loaded.</summary>
    public static Task<Scene?> Show(string scene)
    {
        PopupManager.Instance?.ClearAllPopups();
        return AppRun.Current.Stage.Scenes.Load(scene).Task;
    }

    /// <param name="order">Of two such screens the one with the higher number is seen.</param>
    /// <returns>The badge and the button.</returns>
    public static (SceneObject Badge, Button Button) Build(
        SceneObject root, int order, MaterialIconKind sign, string title, string text, string action, ButtonLook look, Action act)
    {
        var theme = Theme.Current;
        var screen = root.New("Screen").Fill();
        screen.Add<Canvas>().Order = order;
        screen.Add<FocusTrap>();
        screen.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        screen.AddWood();

        var column = screen.AddPage(Space.Three).AddColumn(Space.OneAndHalf, name: "Message").Fill();
        column.Get<StackGroup>()!.Align = Point.Centre;
        var badge = column.New("Sign").Asks(height: Badge).New("Badge").At(Point.Centre, Badge, Badge);
        var disc = badge.Add<Panel>();
        (disc.Color, disc.Radius) = (theme.Raised, Badge / 2);
        badge.AddIcon(sign, Sign, theme.Accent).Owner.At(Point.Centre, Sign, Sign);
        column.New("Gap").Asks(height: Space.One);
        column.AddTitle("", TypeSize.Headline, TextAlign.Centre).Localized(title);
        column.AddQuietText("", TypeSize.Body, TextAlign.Centre).Localized(text);
        column.New("Gap").Asks(height: Space.Two);
        var row = column.AddRow();
        row.Get<StackGroup>()!.Align = Point.Centre;
        var button = row.AddButton("", act, look).Localized(action);
        button.Owner.Asks(width: Kit.LoneButton);
        return (badge, button);
    }
}
