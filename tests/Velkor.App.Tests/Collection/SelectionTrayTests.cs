using System.Text.Json;
using Velkor.Backend.Worlds;
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Collection;

public sealed class SelectionTrayTests : AppTest
{
    void Open(string tray)
    {
        App.PrepareApp().SignInGuest();
        App.OpenAlone("Trays");
        App.Until(() => App.Sees(Role.Button, tray), seconds: 60);
        var some = WorldCatalogue.Of("pellan").Cards.Where(static (card, index) => index % 9 == 0 && !card.IsAward && card.Set.Availability != Availability.ComingSoon);
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, JsonSerializer.Serialize(new { collectibles = some.ToDictionary(static card => card.Id, static _ => 2), trophies = WorldCatalogue.Of("pellan").Trophies.Select(static trophy => trophy.Id) })));
        App.Find(Role.Button, tray).Press();
        App.Until(() => App.Sees(Role.Button, "Choose"), seconds: 60);
        App.Wait(1);
    }

    void Choose(int which = 0) => App.FindAll(Role.Button).FindAll(static found => found.Label == "Choose")[which].Press();

    [Fact]
    public void Cards_are_chosen_in_a_tray()
    {
        Open("Choose cards");
        App.Screenshot("tray cards", new WindowShape(750, 1334), new WindowShape(400, 700), new WindowShape(1600, 1000));
        // the card itself is as good as its corner, and says how many there are
        var card = App.Stage.Root.GetAllBelow<CollectibleController>().First(static card => card.Model is not null).Model!;
        App.FindAll(Role.Button).First(found => found.Label.Contains(card.FullName, StringComparison.Ordinal)).Press();
        App.Wait(0.5);
        App.Screenshot("tray cards chosen");
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("1 × "));
        App.Until(() => !App.Sees(Role.Button, "OK"));
    }

    [Fact]
    public void Things_of_all_kinds_share_one_limit_and_keep_the_order_in_which_they_were_chosen()
    {
        Open("Choose anything");
        Assert.False(App.Find(Role.Button, "OK").IsInteractable);
        Choose();
        App.FindText("Trophies").Press();
        App.Wait(1);
        App.Screenshot("tray trophies", new WindowShape(750, 1334), new WindowShape(400, 700), new WindowShape(1600, 1000));
        Choose();
        App.FindText("All faces").Press();
        App.Wait(1);
        App.Screenshot("tray faces", new WindowShape(750, 1334), new WindowShape(400, 700), new WindowShape(1600, 1000));
        Choose();
        Assert.True(App.SeesText("3/5"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("1 × Collectible, 1 × Trophy, 1 × Avatar"));
    }

    [Fact]
    public void Whoever_keeps_their_choice_finds_the_tray_as_large_as_it_was()
    {
        Open("Choose cards");
        App.FindObject("Head").Drag(0, 400);
        App.Wait(1);
        Choose();
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("Discard your selection?"));
        App.Press(Key.Escape);
        App.Wait(1);
        Assert.True(App.Stage.Root.GetAllBelow<CollectiblesSelectionPopupController>().Single().IsMaximized);
    }

    [Fact]
    public void Closing_the_tray_asks_before_a_choice_is_lost()
    {
        Open("Choose anything");
        Choose();
        App.Find(Role.Button, "Cancel").Press();
        App.Until(() => App.SeesText("Discard your selection?"));
        App.FindAll(Role.Button).Last(static found => found.Label == "Cancel").Press();
        App.Until(() => App.SeesText("1/5"));
        App.Wait(1);
        App.Find(Role.Button, "Cancel").Press();
        App.Until(() => App.SeesText("Discard your selection?"));
        App.FindAll(Role.Button).Last(static found => found.Label == "OK").Press();
        App.Until(() => App.SeesText("CANCELLED"));
    }
}
