/*
 * Checks the life of a season: gaining xp, claiming levels and bonuses, buying the pass with gems
 * or money, and what is left once the season has ended. The checks call Begin first, which moves
 * the clock into a fresh season and signs in a guest. Later steps advance the same clock, so the
 * order of advances, grants and claims decides which season a call meets. Seasons and Summary read
 * the state back through the routes of the client.
 */
using System.Text.Json;
using Velkor.Backend.Seasons;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

public sealed class SeasonTests : BackendTest
{
    const string Route = "progressions://progression_instances/";

    async Task<List<JsonElement>> Seasons() => [.. (await Client.Get(Route + "my_progression")).Data.GetProperty("progression_instances").EnumerateArray()];
    async Task<JsonElement> Summary() => (await Client.Get(Route + "my_summary")).Data.GetProperty("progression_instance");
    /// <summary>
    /// Xp is granted through the backend's controls instead of being earned, so a check can reach
    /// an exact value.
    /// </summary>
    Task Gain(int xp) => Backend.Controls.Grant(Client.Profile!, $$"""{"xp": {{xp}}}""");

    /// <summary>
    /// A level's id is the season's id, a dot and the level's index, and the index starts at 0.
    /// </summary>
    Task<Reply> Claim(string season, int level) =>
        Client.Post(Route + "claim", $$"""{"progression_instance_id": "{{season}}", "level_definition_id": "{{season}}.{{level}}"}""");

    Task<Reply> BuyPass(string season) => Client.Post(Route + "purchase", $$"""{"progression_definition_id": "{{season}}"}""");

    static int Of(JsonElement season, string member) => season.GetProperty(member).GetInt32();

    /// <summary>Goes to the second day of a season, with a token for all that comes.</summary>
    async Task Begin()
    {
        // The lifetime has to be set before the guest signs in, since the checks jump ahead by
        // weeks and don't refresh the token.
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(200);
        // The target is one day past the end of the current season, whatever day the clock starts
        // on, so later jumps are counted from a known place.
        Clock.Advance(Season.At(Clock.GetUtcNow()).Ends.AddDays(1) - Clock.GetUtcNow());
        await Client.BecomeGuest();
    }

    [Fact]
    public async Task An_ended_season_can_be_fetched_for_a_week_beside_the_new_one()
    {
        await Begin();
        await Gain(450);
        var old = (await Summary()).GetProperty("id").GetString()!;
        // From the second day, 33 days lead into the next season while the old one is still
        // listed. The two further days below take it off the list.
        Clock.Advance(TimeSpan.FromDays(33));

        var seasons = await Seasons();
        Assert.Equal([("ended", 2), ("available", 0)], seasons.Select(static season =>
            (season.GetProperty("progression_definition").GetProperty("status").GetString(), Of(season, "claimable_count"))));
        // 450 xp opened two levels. They are still counted for the ended season although the
        // summary has moved on to the new one.
        Assert.Equal(2, (await Client.Get(Route + "my_summary")).Data.GetProperty("ended_claimable_count").GetInt32());
        // Rewards already reached can still be fetched from an ended season, but its pass is no
        // longer for sale.
        Assert.Equal(403, (await BuyPass(old)).Code);
        Assert.Equal(200, (await Claim(old, 0)).Data.GetProperty("redemption_response").GetProperty("coins").GetInt32());
        Clock.Advance(TimeSpan.FromDays(2));
        Assert.Single(await Seasons());
        // Level 1 was reached and never claimed, and it is lost all the same.
        Assert.Equal("This season is over", (await Claim(old, 1)).Message);
    }

    [Fact]
    public async Task The_pass_opens_what_was_reached_before_and_a_bonus_over_and_over()
    {
        await Begin();
        await Backend.Controls.Grant(Client.Profile!, """{"gems": 400}""");
        // This is enough xp for each level and two full bonuses, with 50 left towards a third.
        await Gain(Season.NeededFor(Season.Levels.Count) + (2 * Season.BonusXp) + 50);
        var season = await Summary();
        var id = season.GetProperty("id").GetString()!;
        // Without the pass the two completed bonuses are not part of the 20 claimable rewards, and
        // asking for one is refused.
        Assert.Equal((20, 2), (Of(season, "claimable_count"), Of(season, "bonus_completed_count")));
        Assert.Equal(10005, (await Bonus()).Code);

        Assert.Equal(0, (await BuyPass(id)).Code);
        Assert.Equal(403, (await BuyPass(id)).Code);
        season = await Summary();
        // The 42 are the 20 from before, 20 that the pass adds and the 2 bonuses. The 50 is the xp
        // beyond the last completed bonus.
        Assert.Equal((42, 50), (Of(season, "claimable_count"), Of(season, "accrued_value") - Of(season, "last_required_value")));
        // one press brings both
        var first = (await Claim(id, 1)).Data.GetProperty("redemption_response");
        Assert.Equal((2, 300), (first.GetProperty("tickets").GetInt32(), first.GetProperty("coins").GetInt32()));
        // Two bonuses were completed, so the third request is refused.
        foreach (var code in new[] { 0, 0, 10005 }) Assert.Equal(code, (await Bonus()).Code);
        // Level 1 gave two rewards and the bonuses another two: 42 - 4 = 38.
        Assert.Equal(38, Of(await Summary(), "claimable_count"));
        // once a face was won, the next one that is lacking isn't shown as if it were that
        Assert.True(await ShowsFace());
        var last = (await Claim(id, 19)).Data.GetProperty("redemption_response");
        Assert.Equal("Golden Pennant", Assert.Single(last.GetProperty("trophy_instances").EnumerateArray()).GetProperty("trophy_definition").GetProperty("display_name").GetString());
        Assert.False(await ShowsFace());
        // Compared only now, after the purchase and the claims, so that their entries are covered.
        Assert.Empty(Books.FindDifferences(Folder));

        // Looks at the newest season in the list and at the level with index 19, the one claimed
        // above.
        async Task<bool> ShowsFace() => (await Seasons())[^1].GetProperty("progression_definition").GetProperty("level_definitions")[19]
            .GetProperty("redeemable").TryGetProperty("customization_unlocks", out _);
        Task<Reply> Bonus() => Client.Post(Route + "claim_bonus_reward", $$"""{"progression_instance_id": "{{id}}"}""");
    }

    [Fact]
    public async Task A_pass_that_was_paid_with_money_is_never_refused()
    {
        await Begin();
        Clock.Advance(TimeSpan.FromDays(14)); // the purse fills
        var season = (await Summary()).GetProperty("id").GetString()!;
        // The token stands for a payment that is made but not yet redeemed; the pass is only
        // handed over by Redeem.
        var token = (await Pay("p1")).Data.GetProperty("token").GetString()!;
        // delivered in the next season, it is the pass of that one
        Clock.Advance(TimeSpan.FromDays(28));
        Assert.Equal(1, (await Redeem(token)).Data.GetProperty("purchase_count").GetInt32());
        var next = await Summary();
        Assert.True(next.GetProperty("bonus_purchased").GetBoolean());

        // whoever has it pays nothing, and what was paid before is worth its gems
        season = next.GetProperty("id").GetString()!;
        Assert.Equal("This pass can't be bought", (await Pay("p2")).Message);
        Clock.Advance(TimeSpan.FromDays(28));
        season = (await Summary()).GetProperty("id").GetString()!;
        // This payment also stays open while the pass is bought with gems. When it is redeemed,
        // the pass is already owned, so 400 gems are given in its place.
        token = (await Pay("p3")).Data.GetProperty("token").GetString()!;
        await Backend.Controls.Grant(Client.Profile!, """{"gems": 400}""");
        Assert.Equal(0, (await BuyPass(season)).Code);
        Assert.Equal(400, (await Redeem(token)).Data.GetProperty("redemption_response").GetProperty("gems").GetInt32());

        // Pay reads the local variable season when it is called, so season must be assigned anew
        // before paying in a later season. Each payment has an operation_id of its own.
        Task<Reply> Pay(string press) => Client.Post("payments://payments/pay", $$"""{"code": "season.pass", "purpose": "{{season}}", "operation_id": "{{press}}"}""");
        Task<Reply> Redeem(string token) => Client.Post("store://purchase", $$$"""{"receipt": {"purchaseToken": "{{{token}}}"}}""");
    }

    [Fact]
    public async Task Collectors_are_somewhere_in_the_season_too()
    {
        await Begin();
        var before = await LevelsOfAll();
        Clock.Advance(TimeSpan.FromDays(20));
        var after = await LevelsOfAll();
        // Both lists are in the same order, so Zip compares each collector with itself: nobody may
        // fall back, and the 20 must be spread over at least six different levels. The joined
        // levels are shown if this fails.
        Assert.True(before.Zip(after).All(static pair => pair.Second >= pair.First) && after.Distinct().Count() > 5, string.Join(' ', after));

        async Task<List<int>> LevelsOfAll()
        {
            var levels = new List<int>();
            for (var i = 0; i < 20; i++)
            {
                // The loop number becomes the last eight hex digits of the profile id, which gives
                // 20 fixed ids that are the same on each call.
                var answer = await Client.Post(Route + "get_profile", $$"""{"profile_id": "c0113c70-0000-4000-8000-0001{{i:x8}}", "tracked_value": "xp"}""");
                levels.Add(Of(answer.Data.GetProperty("progression_instance"), "current_level"));
            }
            return levels;
        }
    }
}
