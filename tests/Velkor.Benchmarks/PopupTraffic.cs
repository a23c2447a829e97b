using BenchmarkDotNet.Attributes;
using Velkor.Caching;
using Velkor.Engine;
using Velkor.Textures;
using Velkor.UI;

namespace Velkor.Benchmarks;

/// <summary>A thousand popups with a picture and a link, one after another. Whatever is left behind by one of them is a failure.</summary>
public class PopupTraffic : StageBenchmark
{
    const int Count = 1000, FramesToFade = 30;
    const string Url = "https://pellan.velkor.example/images/one.png";

    Picture picture = null!;
    Traces before;

    readonly record struct Traces(int Components, int BackKeyHandlers, int Listeners, int Waits, int PictureHandles, SceneObject? Selected);

    protected override void Build()
    {
        AppSetup.Prepare("Pellan");
        _ = GlobalEventDispatcher.Create().StartupAsync();
        MemoryCacheManager.Create().StartupAsync();
        TextureManager.Create().StartupAsync();
        picture = SamplePicture.Make(256);
        MemoryCacheManager.Existing.SaveToCache(Url, picture);
        Stage.Root.New("Back key").Add<BackButtonManager>();
        Stage.Root.Build("Popups", static scene => PopupManager.BuildScene(scene.Fill()));
        PopupManager.Existing.Builders = new Dictionary<PopupKind, Action<SceneObject>> { [PopupKind.Generic] = PicturePopup.Build };
        OpenAndClose();
        before = TakeTraces();
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public void OpenedAndClosed()
    {
        for (var i = 0; i < Count; i++) OpenAndClose();
        if (TakeTraces() is var after && after != before) throw new InvalidOperationException($"Popups leave something behind: {before} became {after}.");
    }

    void OpenAndClose()
    {
        PopupManager.Existing.Instantiate("See https://velkor.example", "Title", cancelText: "Cancel");
        Step();
        Stage.Input.KeyDown(new KeyPress(Key.Escape));
        Stage.Input.KeyUp(new KeyPress(Key.Escape));
        Step();
        Step();
    }

    Traces TakeTraces()
    {
        for (var i = 0; i < FramesToFade; i++) Step();
        return new(Stage.Root.GetAllBelow<Component>(withInactive: true).Count, BackButtonManager.Existing.HandlerCount,
            ((EventDispatcher)GlobalEventDispatcher.Existing.dispatcher).ListenerLookupCount, Stage.Waits.Count, picture.Handles, Stage.Input.Selection.Current);
    }

    public override void CleanUp()
    {
        picture.Dispose();
        base.CleanUp();
    }

    sealed class PicturePopup : PopupPanel
    {
        public static void Build(SceneObject root)
        {
            var popup = Build<PicturePopup>(root);
            popup.Content.SetActive(true);
            popup.Content.New("Place").Asks(200, 200).AsPicture().Show(Url);
        }
    }
}
