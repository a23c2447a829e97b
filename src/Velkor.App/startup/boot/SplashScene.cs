using System.Numerics;
using Material.Icons;
using Velkor.UI;

namespace Velkor;

/// <summary>Cards that fan out as the app gets ready, above the edition's name and the bar.</summary>
static class SplashScene
{
    const int Cards = 5;

    public static void Build(SceneObject scene)
    {
        var theme = Theme.Current;
        scene.Add<Canvas>().Order = Layer.Splash;
        var item = scene.New("Splash").Fill();
        var ground = item.Add<Panel>();
        (ground.Color, ground.LowerColor, ground.CatchesPointer) = (theme.Surface, theme.Background, true);
        var fan = BuildFan(item, theme);
        var title = item.AddTitle(GameConfig.BundleString, TypeSize.Display, Velkor.Engine.Text.TextAlign.Centre);
        title.Owner.At(Point.Centre, 700, 110, 0, -190);
        var foot = item.AddPage().AddColumn(Space.OneAndHalf).Bottom(300, Space.Six);
        var message = foot.AddText("", align: Velkor.Engine.Text.TextAlign.Centre);
        var button = foot.AddButton("", () => { }, ButtonLook.Main);
        var loading = LoadingBar.Make(foot, "Loading bar");
        var downloading = LoadingBar.Make(foot, "Downloading bar");
        item.Add<SplashScreenController>().Use(loading, downloading, message, button, fan);
    }

    static Animator BuildFan(SceneObject item, Theme theme)
    {
        var fan = item.New("Fan").At(Point.Centre, 300, 420, 0, 120);
        var clip = new MotionClip(1);
        for (var i = 0; i < Cards; i++)
        {
            var side = i - (Cards - 1) / 2f;
            var card = fan.AddPanel($"Card {i}", Color.Lerp(theme.Raised, theme.Accent, i / (Cards - 1f)), 24, 10).At(Point.Centre, 240, 336);
            var panel = card.Get<Panel>()!;
            panel.LowerColor = Color.Lerp(panel.Color, theme.Background, 0.35f);
            (panel.LineColor, panel.LineWidth) = (theme.Background.WithAlpha(0.35f), 3);
            card.AddIcon(MaterialIconKind.StarFourPoints, 110, theme.Background.WithAlpha(0.8f)).Owner.At(Point.Centre, 110, 110);
            card.Transform.Pivot = new Vector2(0.5f, -0.4f);
            card.Transform.AnchoredPosition = new Vector2(0, -302);
            clip.Move(card.Name, MotionProperty.Turn, new Curve<Vector3>(new Vector3(0, 0, -3 * side)).To(new Vector3(0, 0, -13 * side), at: 1, Easing.SineInOut));
        }
        var animator = fan.Add<Animator>();
        animator.Graph = new AnimatorGraph().AddFloat("progress").Add(new AnimatorState("Fan", clip) { Progress = "progress" });
        return animator;
    }
}
