namespace Velkor.Browser;

public sealed class BrowserFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Scene(SceneNames.WebView, WebBrowserView.BuildScene);
        // whoever signs in may read the terms first
        book.At(StartupMoment.SettingsRead, 4, "WebView", static () => AppRun.Current.Stage.Scenes.Load(SceneNames.WebView).Task);
    }
}
