using Material.Icons;
using Velkor.Engine.Text;
using Velkor.Textures;
using Velkor.UI;

namespace Velkor;

/// <summary>The screens that the backend puts before everything else, all made alike: a thing on the table, a few words, one thing to do.</summary>
static class Takeover
{
    const float Size = 320;

    /// <summary>
    /// Shows such a screen in the place of all popups; those in which somebody was writing wait below it. It stands when the task ends; none if it
    /// could not be loaded.
    /// </summary>
    public static Task<Scene?> Show(string scene)
    {
        PopupManager.Instance?.ClearAllButWords();
        return AppRun.Current.Stage.Scenes.Load(scene).Task;
    }

    /// <param name="order">Of two such screens the one with the higher number is seen.</param>
    /// <param name="thing">As <see cref="URLs.GetPropImageUrl"/> names it.</param>
    /// <param name="sign">Stands in for the thing where there are no pictures yet.</param>
    /// <returns>The place of the thing, and the button.</returns>
    public static (SceneObject Place, Button Button) Build(
        SceneObject root, int order, string thing, MaterialIconKind sign, string title, string text, string action, ButtonLook look, Action act)
    {
        var screen = root.New("Screen").Fill();
        screen.Add<Canvas>().Order = order;
        screen.Add<FocusTrap>();
        screen.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        screen.AddWood();

        var column = screen.AddPage(Space.Three).AddColumn(Space.OneAndHalf, name: "Message").Fill();
        column.Get<StackGroup>()!.Align = Point.Centre;
        // the start may be interrupted before there is anybody to fetch pictures
        var lit = column.AddThingInLight(TextureManager.Instance is null ? null : URLs.GetPropImageUrl(thing), Size, Size);
        lit.StandIn = sign;
        column.New("Gap").Asks(height: Space.One);
        column.AddTitle("", TypeSize.Headline, TextAlign.Centre).Localized(title);
        column.AddQuietText("", TypeSize.Body, TextAlign.Centre).Localized(text);
        column.New("Gap").Asks(height: Space.Two);
        var row = column.AddRow();
        row.Get<StackGroup>()!.Align = Point.Centre;
        var button = row.AddAction(action, act, look);
        button.Owner.Asks(width: Kit.LoneButton);
        return (lit.Owner.Parent!, button);
    }
}
