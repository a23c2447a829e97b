namespace Velkor;

/// <summary>What holds the screens together: navigation, the frame around them, the back key.</summary>
public sealed class ShellFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.ComponentSystem<NavigationManager>(StartupStep.Navigation, 1);
        book.ComponentSystem<DeepLinkManager>(StartupStep.DeepLinks, 1);
        LinkHosts.Announce(book);
        book.Scene(SceneNames.LayoutTemplate, LayoutTemplate.BuildScene);
        book.Scene(SceneNames.NavMenu, NavMenuToggle.BuildScene);
        book.At(StartupMoment.FirstScreen, 1, "first screen", static () => NavigationManager.Existing.PostStartupNavigateAsync(StartupManager.Existing.LateTasks));
    }
}
