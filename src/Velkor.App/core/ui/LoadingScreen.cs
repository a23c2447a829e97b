using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>The sign over the whole window that something is being waited for.</summary>
public sealed class LoadingScreen : Component
{
    SceneObject animation = null!, textBox = null!;
    Panel overlay = null!;
    Label text = null!;

    internal static LoadingScreen Make(SceneObject parent)
    {
        var item = parent.New("Loading screen").Fill();
        var made = item.Add<LoadingScreen>();
        var ground = item.New("Overlay").Fill();
        made.overlay = ground.Add<Panel>();
        made.overlay.CatchesPointer = true;
        made.animation = item.AddSpinner(Space.Six).Owner;
        made.textBox = item.New("Text").At(Point.Centre, 600, 120, 0, -Space.Six - Space.Two);
        made.text = made.textBox.AddText("", align: TextAlign.Centre);
        made.text.Owner.Fill();
        item.SetActive(false);
        return made;
    }

    public void Show(string? optionalText = null, bool showOverlay = true, bool showAnimation = true)
    {
        text.Text = optionalText ?? "";
        textBox.SetActive(text.Text.Length > 0);
        overlay.Color = showOverlay ? Theme.Current.Shade : Color.Clear;
        animation.SetActive(showAnimation);
        Owner.SetActive(true);
    }

    public void Hide() => Owner.SetActive(false);
}
