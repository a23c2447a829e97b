using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>Cards that fan out as the app gets ready, above its name and the bar.</summary>
static class SplashScene
{
    public static void Build(SceneObject scene)
    {
        scene.Add<Canvas>().Order = Layer.Splash;
        var item = scene.New("Splash").Fill();
        item.Add(new Panel { Color = Color.Parse("#4F2B24"), LowerColor = Color.Parse("#24121D"), CatchesPointer = true });
        var table = item.New("Table").Fill();
        table.AddWood();
        var fan = CardFan.Make(table, opened: 0).At(Point.Centre, 300, 420, 0, 120).Get<Animator>()!;
        var title = item.AddHeadline("Velkor", 104, align: TextAlign.Centre);
        title.Owner.At(Point.Centre, 700, 110, 0, -190);
        var foot = table.AddPage().AddColumn(Space.OneAndHalf).Bottom(300, Space.Six);
        var message = foot.AddText("", align: TextAlign.Centre);
        var button = foot.AddButton("", () => { }, ButtonLook.Main);
        var loading = LoadingBar.Make(foot, "Loading bar");
        var downloading = LoadingBar.Make(foot, "Downloading bar");
        TipCycler.Make(foot, delay: 3);
        item.Add<SplashScreenController>().Use(table.Add<Group>(), loading, downloading, message, button, fan);
    }
}
