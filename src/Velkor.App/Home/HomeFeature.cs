using Velkor.Announcements;

namespace Velkor.Home;

/// <summary>The table that people come to each day. What lies on it, the other features announce themselves.</summary>
public sealed class HomeFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen(Navigator.HomeMain, HomeScreen.Build);
        book.Home(HomePlace.Welcome, WelcomeTile.Build);
        book.Home(HomePlace.Announcements, AnnouncementShelf.Build);
        book.Home(HomePlace.Activities, HomeScreen.AddActivities);
    }
}
