using Velkor.Backend.Controls;
using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Engine;
using Velkor.InspectMode;
using Velkor.Tempates;
using Velkor.Testing;

namespace Velkor.App.Tests.Collectibles;

public sealed class CardScoresTests : AppTest
{
    static GamesDTO Game(float points, string status, string? time = null) => new()
    {
        GamePoints = points, Status = status, GameTime = time, HomeTeamName = "Owls", AwayTeamName = "Bees", HomeTeamScore = 3, AwayTeamScore = 1,
    };

    CollectibleController ShowBack(params List<GamesDTO> games)
    {
        if (StartupManager.Instance is null) App.StartAsGuest();
        HeatTier.Finder = static id => id == "warm" ? new HeatTier("Warm", Color.Parse("#E0A72E")) : null;
        App.Resize(new WindowShape(750, 1334));
        var card = App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "all", "", ProfileManager.Existing.ProfileId, 1, 1))![0].Dto;
        (card.ScoreDto, card.CalculatedBoost) = (new ScoresDTO { IsScoring = true, Games = games, HeatIndexTier = "warm" }, 1.5);
        CollectibleController shown = null!;
        App.Open(root =>
        {
            root.Add(new Panel { Color = Color.Parse("#172233"), CatchesPointer = true });
            shown = CollectibleFactory.Existing.Create(new CollectibleModel(card, ""), new CollectibleCreationData
            {
                Type = TemplateType.MeshTemplate, Size = TemplateSize.Normal, AllowRotation = true, EnabledInteractionLayers = [InteractionLayer.Nested],
            }, root.New("Card").At(Point.Centre, 690, 960))!;
        });
        App.Until(() => shown.FinishedLoading, seconds: 60);
        _ = shown.ExecuteAction(DisplayableItemAction.ROTATE_180, new DisplayableItemActionParams(isImmediate: true).SetParam(DisplayableItemActionParams.ROTATE_FRONT, false));
        App.Wait(0.5);
        return shown;
    }

    [Fact]
    public void The_last_games_stand_on_the_back_and_are_leafed_through()
    {
        var card = ShowBack(Game(12, "in_progress", "2026-05-01T18:00:00Z"), Game(-1.5f, "final"), Game(4, "odd"));
        Assert.True(card.HasInteractionLayer(InteractionLayer.Nested));
        // whoever presses everything twice reads them, too
        App.Find(Role.Button, "Last games").Press(2);
        App.Wait(0.5);
        App.Screenshot("last games");
        Assert.True(App.SeesText("Last 3 games") && App.SeesText("+18") && App.SeesText("In progress") && App.SeesText("Warm") && App.SeesText("Owls") && App.SeesText("Bees"));
        Assert.False(App.Find(Role.Button, "Later game").IsInteractable);
        App.Find(Role.Button, "Earlier game").Press();
        Assert.True(App.SeesText("-2.3") && App.SeesText("Final"));
        App.Find(Role.Button, "3").Press();
        Assert.True(App.SeesText("+6"));
        Assert.False(App.Find(Role.Button, "Earlier game").IsInteractable);
    }

    [Fact]
    public void What_a_game_was_made_of_can_be_read_also_when_the_start_did_not_learn_what_that_is_worth()
    {
        App.ExpectError("can't connect");
        App.AllowError("RubricManager");
        App.Backend.Controls.Fail("contests://scoring_rubrics/find", new RouteFailure { LosesAnswer = true });
        App.StartAsGuest();
        App.Backend.Controls.RestoreRoutes();
        App.Wait(25);
        var game = Game(6, "final");
        game.Stats = new() { ["batter"] = new() { ["home_run"] = 2 } };
        ShowBack(game);
        App.Find(Role.Button, "Last games").Press();
        App.Until(() => App.SeesText("Home run x2"));
    }

    [Fact]
    public void What_counted_most_is_read_whole_also_where_its_name_is_long()
    {
        App.StartAsGuest();
        LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        var game = Game(-11, "final");
        game.Stats = new() { ["reliever"] = new() { ["hit_allowed"] = 11 } };
        ShowBack(game);
        App.Find(Role.Button, "Letzte Spiele").Press();
        App.Until(() => App.SeesText("Zugelassener Hit x11"));
        App.Wait(0.5);
        var labels = App.Stage.Root.GetBelow<ScoreWindow>()!.Owner.GetAllBelow<Label>();
        Assert.False(labels[0].IsTruncated);
        // nothing stands beside the list: each event has a line
        Assert.InRange(labels[1].Transform.Height, 1, 40);
    }

    [Fact]
    public void How_well_a_player_does_is_seen_also_when_the_start_did_not_learn_what_there_is()
    {
        App.ExpectError("can't connect");
        App.ExpectError("HeatIndexManager");
        App.Backend.Controls.Fail("contests://contest_heat_index_tiers/find_active", new RouteFailure { LosesAnswer = true });
        App.StartAsGuest();
        Assert.Null(HeatTier.Find("heat-hot"));
        App.Backend.Controls.RestoreRoutes();
        App.Until(() => HeatTier.Find("heat-hot") is not null, seconds: 25);
    }

    [Fact]
    public void A_card_without_games_has_nothing_to_be_pressed()
    {
        var card = ShowBack();
        Assert.False(card.HasInteractionLayer(InteractionLayer.Nested));
        Assert.False(App.Sees(Role.Button, "Last games"));
    }
}
