using Velkor.Collectibles;
using Velkor.Engine;

namespace Velkor.App.Tests.Collection;

public sealed class FavouritesTests : CollectionTest
{
    [Fact]
    public void The_first_favourites_are_chosen_where_they_will_lie()
    {
        Give(OneIn(400));
        Open(LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model));
        App.Until(() => App.SeesText("Your favourites lie here"));
        App.Find(Role.Button, "Your favourites lie here").Press();
        Settle();
        UntilCardsAreSeen();
        App.FindAll(Role.Button).First(static button => button.Label == "Choose").Press();
        App.Find(Role.Button, "OK").Press();
        Settle();
        App.Until(() => !App.SeesText("Your favourites lie here"));
        Assert.Equal(1, App.Await(() => CollectibleService.Instance.GetFavoriteCollectibles(ProfileManager.Existing.ProfileId))?.TotalCount);
    }
}
