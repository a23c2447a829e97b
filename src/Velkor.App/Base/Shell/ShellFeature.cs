using Velkor.Announcements;
using Velkor.Home;

namespace Velkor;

/// <summary>What holds the screens together: navigation, the frame around them, the back key, home.</summary>
public sealed class ShellFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.ComponentSystem<NavigationManager>(StartupStep.Navigation, 1);
        book.ComponentSystem<DeepLinkManager>(StartupStep.DeepLinks, 1);
        LinkHosts.Announce(book);
        book.Scene(SceneNames.LayoutTemplate, LayoutTemplate.BuildScene);
        book.Scene(SceneNames.NavMenu, NavMenuToggle.BuildScene);
        book.Screen(Navigator.HomeMain, HomeScreen.Build);
        book.Home(HomePlace.Welcome, WelcomeTile.Build);
        book.Home(HomePlace.Announcements, AnnouncementShelf.Build);
        book.Home(HomePlace.Activities, HomeScreen.AddActivities);
        book.At(StartupMoment.FirstScreen, 1, "first screen", static () => NavigationManager.Existing.PostStartupNavigateAsync(StartupManager.Existing.LateTasks));
    }
}
