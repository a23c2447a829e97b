using System.Text.Json;
using Velkor.App.Tests.Shell;
using Velkor.Backend.Worlds;
using Velkor.Collectibles;
using Velkor.Contests;
using Velkor.Testing;

namespace Velkor.App.Tests.Contests;

/// <summary>Somebody with an account and cards that may play. Their clock begins on a Thursday at noon.</summary>
public abstract class ContestTest(string edition = "Pellan") : ShellTest(edition, isMember: true)
{
    readonly World world = WorldCatalogue.Of(edition.ToLowerInvariant());

    protected static string Here => Navigation.GetMostRecentlyViewedSceneName();

    protected static readonly WindowShape Phone = new(750, 1334);

    /// <summary>Gives the person most Base cards of some sets.</summary>
    protected void GiveCards()
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(90);
        var cards = world.Sets.Take(4).SelectMany(static set => set.Waves).SelectMany(static wave => wave.Variants[0].Cards.Skip(1)).ToDictionary(static card => card.Id, static _ => 1);
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, JsonSerializer.Serialize(new { collectibles = cards, coins = 2000 })));
    }

    protected ContestInfo Find(string kind) => App.Await(() => ContestsService.Instance.GetUpcomingContestsInfo(default)).Data!.Find(contest => contest.Id.Contains(kind, StringComparison.Ordinal))!;

    protected JoinedContestInfo Entry(ContestInfo contest) => App.Await(() => ContestsService.Instance.GetJoinedContestInfo(contest.Id, default)).Data!;

    /// <summary>Enters the person with a full lineup.</summary>
    protected JoinedContestInfo Enter(string kind)
    {
        var contest = Find(kind);
        Assert.True(App.Await(() => ContestsService.Instance.JoinContest(contest.Id, kind)).IsSuccess);
        var lineup = new Dictionary<int, string?>();
        foreach (var slot in contest.LineupSlots)
        {
            var filter = ContestSlotInfo.GetPermanentFiltersFor([slot], contest.MaxCardBoost);
            var cards = App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(filter, null, "mine", "", ProfileManager.Existing.ProfileId, 1, 50))!;
            lineup[slot.Id] = cards.First(card => !lineup.ContainsValue(card.Id)).Id;
        }
        Assert.True(App.Await(() => ContestsService.Instance.AssignLineupSlots(Entry(contest).InstanceId, lineup)).IsSuccess);
        return Entry(contest);
    }

    /// <summary>Lets hours pass, and then what is seen be fetched anew.</summary>
    protected void Advance(double hours)
    {
        App.Clock.Advance(TimeSpan.FromHours(hours));
        App.Wait(32);
    }
}
