using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Collection;

public sealed class NewestCardsTests : CollectionTest
{
    [Fact]
    public void The_cards_that_came_last_lie_on_ones_own_page_with_a_way_there_and_back()
    {
        Give(OneIn(40));
        App.Resize(new WindowShape(750, 2000));
        Open(LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model));
        App.Until(() => App.SeesText("New in your collection"));
        UntilCardsAreSeen();
        App.Wait(1);
        App.Screenshot("own page", new WindowShape(750, 2000), new WindowShape(1600, 1000));
        App.Resize(new WindowShape(750, 2000));
        App.Wait(0.5);
        App.Find(Role.Button, "View all").Press();
        Settle();
        App.Until(() => !App.SeesText("New in your collection"));
        App.Press(Key.Escape);
        Settle();
        App.Until(() => App.SeesText("New in your collection"));
    }
}
