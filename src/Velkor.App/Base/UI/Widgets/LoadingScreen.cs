using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>
/// The sign over the whole window that something is being waited for. It keeps everything behind it from being used at once, but is seen a
/// little later, so that the window does not go dark for what is quick.
/// </summary>
public sealed class LoadingScreen : Component, IAnimated
{
    const float AppearsAfter = 0.25f, Fades = 0.2f;

    SceneObject animation = null!, textBox = null!;
    Panel overlay = null!;
    Label text = null!;
    Group look = null!;
    float time;

    public bool IsDark => overlay.Color.A > 0;

    internal static LoadingScreen Make(SceneObject parent)
    {
        var item = parent.New("Loading screen").Fill();
        var made = item.Add<LoadingScreen>();
        made.look = item.Add<Group>();
        item.Add<FocusTrap>();
        var ground = item.New("Overlay").Fill();
        made.overlay = ground.Add<Panel>();
        made.overlay.CatchesPointer = true;
        made.animation = item.AddSpinner(Space.Six, speaks: true).Owner;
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
        time = look.Alpha = 0;
        Owner.SetActive(true);
    }

    public void Animate(float seconds)
    {
        if (look.Alpha == 1) return;
        time += seconds;
        look.Alpha = Math.Clamp((time - AppearsAfter) / Fades, 0, 1);
    }

    public void Hide() => Owner.SetActive(false);
}
