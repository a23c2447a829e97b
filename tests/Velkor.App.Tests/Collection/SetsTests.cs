using Velkor.Backend.Controls;
using Velkor.Backend.Worlds;
using Velkor.Engine;
using Velkor.SetCollection;
using Velkor.Redemption;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests.Collection;

public sealed class SetsTests : CollectionTest
{
    static readonly CardSet cathedral = World.Sets.Last(set => set.Title == "Cathedral");

    void Picture(string name)
    {
        App.Wait(2);
        App.Screenshot(name, new WindowShape(750, 1334));
    }

    [Fact]
    public void A_set_is_looked_through_and_its_award_claimed()
    {
        var wave = cathedral.Waves[0];
        Give(wave.Variants[0].Cards);
        Give(wave.Variants.Skip(1).SelectMany(variant => variant.Cards.Where((card, index) => index % 3 != 1)));
        Give(World.Sets.Where(set => set != cathedral && set.Availability != Availability.ComingSoon).SelectMany(set => set.Variants).SelectMany(variant => variant.Cards.Take(2)));
        Open(LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.SETS), clearStack: true);
        App.Until(() => App.Sees(Role.Button, cathedral.Name), seconds: 30);
        Picture("sets");
        App.Find(Role.Button, cathedral.Name).Press();
        Settle();
        App.Until(() => App.Sees(Role.Button, wave.Name), seconds: 30);
        Picture("set-waves");
        App.Find(Role.Button, wave.Name).Press();
        App.Until(() => App.Sees(Role.Button, wave.Variants[1].Name), seconds: 30);
        Picture("set-versions");
        App.Find(Role.Button, wave.Variants[1].Name).Press();
        App.Until(() => App.SeesText($"{wave.Name} – {wave.Variants[1].Name}"), seconds: 30);
        Picture("set-cards");
        App.Find(Role.Button, "Sort and filter").Press();
        App.Wait(0.5);
        App.Find(Role.Toggle, "Missing").Press();
        App.Find(Role.Button, "Apply").Press();
        App.Until(() => App.Find(Role.Button, "Sort and filter").Value == "Missing");
        App.Find(Role.Button, "Another view").Press();
        App.Wait(1);
        Picture("set-rows");
        App.Find(Role.Button, "Find in the store").Press();
        App.Until(() => App.SeesText($"{cathedral.Name}: {wave.Name}"), seconds: 30);
    }

    [Fact]
    public void Whoever_has_scrolled_sees_the_same_cards_in_another_view()
    {
        var largest = World.Sets.Where(set => set.Availability == Availability.ForSale).SelectMany(set => set.Waves.SelectMany(wave => wave.Variants.Select(variant => (set, wave, variant)))).MaxBy(list => list.variant.Cards.Count);
        using (App.Run.Enter()) SetCollectionManager.OpenSetDetails(largest.set.Id, largest.wave.Id, largest.variant.Id);
        Settle();
        UntilCardsAreSeen(least: 2);
        VirtualCells Cells() => App.Stage.Root.GetBelow<PagedRemovableCollectiblesController>()!.List.Cells;
        Cells().ScrollTo(Cells().Count - 1);
        App.Wait(0.5);
        var seen = Enumerable.Range(0, Cells().Count).First(Cells().IsInView);
        Assert.NotEqual(0, seen);
        App.Find(Role.Button, "Another view").Press();
        App.Until(() => Cells().IsInView(seen));
    }

    [Fact]
    public void Whoever_takes_another_view_while_nothing_fits_sees_the_cards_in_it_afterwards()
    {
        var wave = cathedral.Waves[0];
        using (App.Run.Enter()) SetCollectionManager.OpenSetDetails(cathedral.Id, wave.Id, wave.Variants[0].Id);
        Settle();
        UntilCardsAreSeen(least: 2);
        var cards = App.Stage.Root.GetBelow<PagedRemovableCollectiblesController>()!;
        void Filter(string choice)
        {
            App.Find(Role.Button, "Sort and filter").Press();
            App.Wait(0.5);
            App.Find(Role.Toggle, choice).Press();
            App.Find(Role.Button, "Apply").Press();
            App.Wait(1);
        }

        Filter("Owned");
        Assert.False(cards.List.Cells.IsRunning);
        App.Find(Role.Button, "Another view").Press();
        Filter("Owned");
        App.Until(() => cards.List.Cells.IsRunning && cards.List.Cells.CellOf(0) is not null);
    }

    [Fact]
    public void The_poster_of_a_set_comes_once_the_line_is_back()
    {
        App.ExpectError("An error occurred while sending the request");
        App.Backend.Controls.LosesContent = true;
        Open(LayoutDefinitions.GetSetDetailScreen(new(World.Sets[0].Id)));
        var poster = App.Stage.Root.GetAllBelow<TextureFetchAsync>().Find(static picture => picture.Owner.Path.EndsWith("Poster/Picture", StringComparison.Ordinal))!;
        App.Until(() => poster.Missed is not null);
        App.Backend.Controls.LosesContent = false;
        App.Until(poster.IsTextureValid);
    }

    [Fact]
    public void A_set_speaks_the_language_of_who_comes_back_to_it()
    {
        Give(cathedral.Waves[0].Variants[0].Cards.Take(1));
        Open(LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.SETS), clearStack: true);
        App.Until(() => App.Sees(Role.Button, cathedral.Name), seconds: 30);
        App.Find(Role.Button, cathedral.Name).Press();
        App.Until(() => App.SeesText(cathedral.Description), seconds: 30);
        Settle();
        Open(LayoutDefinitions.GetSettingsScreen());
        using (App.Run.Enter()) LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        App.Press(Key.Escape);
        App.Until(() => App.SeesText(cathedral.GermanDescription), seconds: 30);
    }

    [Fact]
    public void The_lists_of_all_waves_stay_where_they_were()
    {
        static string NameOf(Variant list) => $"{list.Wave.Name} – {list.Name}";
        var (first, last) = (NameOf(cathedral.Waves[0].Variants[0]), NameOf(cathedral.Waves[^1].Variants[^1]));
        Open(LayoutDefinitions.GetSetDetailScreen(new SetDetailInitializationData(cathedral.Id)), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "All waves"), seconds: 30);
        App.Find(Role.Button, "All waves").Press();
        App.Until(() => App.Sees(Role.Button, first), seconds: 30);
        App.Find(Role.Button, first).Scroll(-30);
        App.Until(() => App.Sees(Role.Button, last));
        App.Find(Role.Button, last).Press();
        App.Until(() => App.Sees(Role.Button, "Search cards"), seconds: 30);
        App.Press(Key.Escape);
        App.Until(() => App.Sees(Role.Button, last));
    }

    [Fact]
    public void Whoever_is_at_an_award_by_keys_stays_there_when_cards_come()
    {
        Give(cathedral.Waves[0].Variants.Take(2).SelectMany(variant => variant.Cards));
        Open(LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.SETS), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "Claim"), seconds: 30);
        App.FindAll(Role.Button).First(static button => button.Label == "Claim").Object.Get<Button>()!.Select();
        using (App.Run.Enter()) GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Trade));
        App.Wait(2);
        Assert.Equal("Claim", App.Stage.Input.Selection.Current?.Get<Button>()?.Label);
    }

    [Fact]
    public void Sets_can_be_sorted_and_filtered_before_they_have_come()
    {
        App.Backend.Controls.Delay("collections://sets/context", TimeSpan.FromSeconds(3));
        Open(LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.SETS), clearStack: true);
        App.Find(Role.Button, "Sort and filter").Press();
        App.Until(() => App.Sees(Role.Button, "Apply"));
    }

    [Fact]
    public void Awards_that_wait_are_taken_one_after_the_other()
    {
        Give(cathedral.Waves[0].Variants.Take(2).SelectMany(variant => variant.Cards));
        Open(LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.AWARDS), clearStack: true);
        foreach (var heading in new[] { "2 awards are here", "Your award is here" })
        {
            App.Until(() => App.SeesText(heading) && App.Sees(Role.Button, "Claim"));
            App.Wait(0.5);
            // also while the news are on their way
            App.Backend.Controls.Delay("collections://set_award_instance/find", TimeSpan.FromSeconds(30));
            App.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
        }
        App.Until(() => !App.Sees(Role.Button, "Claim"));
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(true, 3)]
    [InlineData(false, 3)]
    public void A_claim_whose_answers_are_lost_is_paid_once(bool isInSet, int lost)
    {
        App.AllowsRefusals = true;
        App.ExpectError(lost == 3 ? "can't connect" : "set_award_instance/claim");
        var list = cathedral.Waves[0].Variants[0];
        Give(list.Cards);
        Open(isInSet ? LayoutDefinitions.GetSetDetailScreen(new SetDetailInitializationData(cathedral.Id, list.Wave.Id, list.Id)) : LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.AWARDS), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "Claim"), seconds: 30);
        App.Wait(0.5);
        App.Backend.Controls.Fail("collections://set_award_instance/claim", new RouteFailure { LosesAnswer = true, Times = lost });
        App.Find(Role.Button, "Claim").Press();
        if (lost == 3)
        {
            App.Until(() => App.Sees(Role.Button, "OK"), seconds: 30);
            App.Find(Role.Button, "OK").Press();
            // it is theirs by now, and they have not seen it
            App.Until(() => App.SeesText("1,400"), seconds: 30);
            App.Wait(1);
            App.Find(Role.Button, "Claim").Press();
        }
        App.Until(() => !App.Sees(Role.Button, "Claim") && App.SeesText("1,400"), seconds: 30);
    }

    [Fact]
    public void Who_has_one_card_of_a_set_finds_it_there()
    {
        var card = cathedral.Waves[0].Variants[2].Cards[^1];
        Give([card]);
        Open(LayoutDefinitions.GetSetDetailScreen(new SetDetailInitializationData(cathedral.Id)), clearStack: true);
        App.Until(() => App.Sees(Role.Button, cathedral.Waves[0].Name), seconds: 30);
        Assert.Contains(App.Stage.Root.GetAllBelow<CardPlace>(), place => place is { IsPrint: false, Card: { } seen } && seen.Id == card.Id);
    }

    [Fact]
    public void Cards_that_come_while_somebody_looks_are_seen_at_once()
    {
        var (list, opened) = (cathedral.Waves[0].Variants[0], new SetDetailInitializationData(cathedral.Id));
        var coming = new Queue<Card>(list.Cards);
        Give([coming.Dequeue()]);
        foreach (var (screen, name) in new[]
        {
            (LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.SETS), cathedral.Name),
            (LayoutDefinitions.GetSetDetailScreen(opened), list.Wave.Name),
            (LayoutDefinitions.GetSetDetailScreen(opened with { WaveId = list.Wave.Id }), list.Name),
        })
        {
            Open(screen, clearStack: true);
            App.Until(() => App.Sees(Role.Button, name), seconds: 30);
            var before = App.Find(Role.Button, name).Value;
            Get(coming.Dequeue());
            App.Until(() => App.Find(Role.Button, name).Value != before, what: $"The new card in {name}");
        }
        Open(LayoutDefinitions.GetSetDetailScreen(opened with { WaveId = list.Wave.Id, VariantId = list.Id }), clearStack: true);
        var next = coming.Dequeue();
        App.Until(() => Cards.Exists(card => card.Model!.Id == next.Id), seconds: 30);
        Get(next);
        App.Until(() => Cards.Exists(card => card.Model!.Id == next.Id && card.Model.MyOwnedCount == 1), what: "The new card in its place");

        void Get(Card card)
        {
            var granted = App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, $$$"""{"collectibles": {"{{{card.Id}}}": 1}}"""));
            App.Await(() => RedemptionAcquisitionHelper.AcquireAsync(JsonMapper.Read<RedemptionResponseData>(granted)!));
        }
    }

    [Fact]
    public void A_list_is_called_the_same_among_all_waves_and_when_it_is_open()
    {
        var set = World.Sets.Where(static set => set.Waves.Count > 1).MaxBy(static set => set.Variants.Max(static list => list.Wave.Name.Length + list.Name.Length))!;
        var list = set.Waves[0].Variants[1];
        var name = $"{list.Wave.Name} – {list.Name}";
        // the cup of a complete list takes room from its name
        Give(set.Variants.SelectMany(static list => list.Cards));
        App.Resize(new WindowShape(1600, 1000));
        Open(LayoutDefinitions.GetSetDetailScreen(new SetDetailInitializationData(set.Id)), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "All waves"), seconds: 30);
        App.Find(Role.Button, "All waves").Press();
        App.Until(() => App.Sees(Role.Button, name), seconds: 30);
        Assert.Contains(App.Stage.Root.GetAllBelow<Thing>(), static cup => cup.Owner.Path.Contains("/Overview/", StringComparison.Ordinal));
        Assert.DoesNotContain(App.Stage.Root.GetAllBelow<Label>(), static label => label.IsTruncated);
        App.Find(Role.Button, name).Press();
        App.Until(() => App.Sees(Role.Button, "Search cards"), seconds: 30);
        Assert.True(App.SeesText(name));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_said_of_a_set_has_its_own_room(bool isLong)
    {
        var sets = World.Sets.Where(static set => set is { Availability: not Availability.ComingSoon, Waves.Count: 1, Description: not "" });
        var set = isLong ? sets.MaxBy(static set => set.Description.Length)! : sets.MinBy(static set => set.Description.Length)!;
        Open(LayoutDefinitions.GetSetDetailScreen(new SetDetailInitializationData(set.Id)), clearStack: true);
        App.Until(() => App.SeesText("Updated"), seconds: 30);
        App.Wait(0.5);
        var labels = App.Stage.Root.GetAllBelow<Label>();
        var (description, date) = (labels.Find(label => label.Text == set.Description)!, labels.Find(static label => label.Text.StartsWith("Updated", StringComparison.Ordinal))!);
        Assert.True(description.Transform.Height >= description.Measure(Axis.Vertical).Preferred);
        Assert.True(date.Transform.AnchoredPosition.Y <= description.Transform.AnchoredPosition.Y - description.Transform.Height);
    }

    [Fact]
    public void Trophies_stand_in_their_case_and_awards_say_how_near_they_are()
    {
        Give(new { trophies = World.Trophies.Select(trophy => trophy.Id) });
        Give(cathedral.Waves[0].Variants.Take(3).SelectMany((variant, index) => variant.Cards.Skip(1 + index)));
        Open(LayoutDefinitions.GetTrophyScreen(), clearStack: true);
        App.Until(() => App.SeesText(World.Trophies[0].Name), seconds: 30);
        Picture("trophies");
        App.Find(Role.Button, World.Trophies[0].Name).Press();
        App.Until(() => App.SeesText("Earned"), seconds: 30);
        Picture("trophy");
        Open(LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.AWARDS), clearStack: true);
        App.Until(() => App.Sees(Role.Button, $"{cathedral.Name}, {cathedral.Waves[0].Name}, {cathedral.Waves[0].Variants[0].Name}"), seconds: 30);
        Picture("awards");
        App.Find(Role.TextField, "Search awards").Type(cathedral.Waves[0].Variants[1].Name);
        App.Until(() => !App.Sees(Role.Button, $"{cathedral.Name}, {cathedral.Waves[0].Name}, {cathedral.Waves[0].Variants[0].Name}"));
    }
}
