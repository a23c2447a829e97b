using Velkor.Backend.Economy;

namespace Velkor.Backend.Tests;

public sealed class MissionTests : BackendTest
{
    const string Quests = "quests://quest_instances/", Seasons = "progressions://progression_instances/";

    async Task<List<string>> Claimable() => [.. (await Client.Post(Quests + "quests_for_profile")).Data.GetProperty("quest_instances").EnumerateArray()
        .Where(static quest => quest.GetProperty("status").GetString() == "claimable").Select(static quest => quest.GetProperty("id").GetString()!)];

    Task<Testing.Reply> Claim(string quest, string press = "") => Client.Post(Quests + "claim", $$"""{"quest_instance_id": "{{quest}}", "operation_id": "{{quest}}{{press}}"}""");

    async Task OpenPacks()
    {
        var packs = (await Client.Post("packs://pack_instances/find")).Data.GetProperty("pack_instances").EnumerateArray().Select(static pack => $"\"{pack.GetProperty("id")}\"");
        await Client.Post("packs://pack_instances/open", $$"""{"pack_instance_ids": [{{string.Join(',', packs)}}]}""");
    }

    [Fact]
    public async Task What_people_do_finishes_missions_which_are_paid_once_and_bring_levels()
    {
        await Client.BecomeGuest();
        await OpenPacks();
        var done = await Claimable();
        Assert.Equal(2, done.Count); // a pack today, and the first one of all

        foreach (var quest in done)
        {
            var paid = (await Claim(quest)).Data;
            Assert.Equal(40, paid.GetProperty("redemption_response").GetProperty("xp").GetInt32());
            // a lost answer is given again, another press is refused
            Assert.Equal(paid.GetRawText(), (await Claim(quest)).Data.GetRawText());
            Assert.Equal(13600, (await Claim(quest, "again")).Code);
        }
        await Backend.Controls.Grant(Client.Profile!, """{"xp": 140}""");

        var season = (await Client.Get(Seasons + "my_summary")).Data.GetProperty("progression_instance");
        Assert.Equal((1, 220, 1), (season.GetProperty("current_level").GetInt32(), season.GetProperty("accrued_value").GetInt32(), season.GetProperty("claimable_count").GetInt32()));
        var claim = $$"""{"progression_instance_id": "{{season.GetProperty("id")}}", "level_definition_id": "{{season.GetProperty("id")}}.0"}""";
        Assert.Equal(200, (await Client.Post(Seasons + "claim", claim)).Data.GetProperty("redemption_response").GetProperty("coins").GetInt32());
        Assert.Equal(10005, (await Client.Post(Seasons + "claim", claim)).Code);
    }

    [Fact]
    public async Task What_was_finished_before_midnight_can_be_fetched_after_it()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(2);
        await Client.BecomeGuest();
        await OpenPacks();
        var yesterday = await Claimable();
        Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(yesterday.Order(), (await Claimable()).Order());
        foreach (var quest in yesterday) Assert.Equal(0, (await Claim(quest)).Code);
        // three on one day are a mission, too
        await Backend.Controls.Grant(Client.Profile!, """{"packs": {"pack-pellan-daily": 1}}""");
        await OpenPacks();
        Assert.Equal(0, (await Claim(Assert.Single(await Claimable()))).Code);
        Assert.StartsWith("daily-missions", Assert.Single(await Claimable()), StringComparison.Ordinal);
    }

    [Fact]
    public async Task What_is_done_can_be_fetched_for_a_week_after_its_time_and_a_first_step_for_ever()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(100);
        await Client.BecomeGuest();
        await OpenPacks();
        Clock.Advance(TimeSpan.FromDays(6));
        Assert.Equal(2, (await Claimable()).Count);
        var until = (await Client.Post(Quests + "quests_for_profile")).Data.GetProperty("quest_instances").EnumerateArray()
            .Where(static quest => quest.TryGetProperty("claimable_until", out _)).Select(static quest => quest.GetProperty("claimable_until").GetDateTimeOffset());
        Assert.InRange(Assert.Single(until) - Clock.GetUtcNow(), TimeSpan.FromDays(1), TimeSpan.FromDays(2));
        Clock.Advance(TimeSpan.FromDays(60));
        Assert.Equal(0, (await Claim(Assert.Single(await Claimable()))).Code);
    }

    [Fact]
    public async Task Each_thing_is_asked_for_on_a_day_of_its_own_and_what_was_begun_stays()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(100);
        await Client.BecomeMember();
        var asked = new List<string>();
        for (var day = 0; day < 20; day++)
        {
            var today = await Daily();
            Assert.Equal(4, today.Count); // three in turn, and three in a day
            asked.AddRange(today);
            if (day == 2)
            {
                await OpenPacks();
                Assert.Equal(today, await Daily());
            }
            Clock.Advance(TimeSpan.FromDays(1));
        }
        var often = asked.CountBy(static quest => quest).ToDictionary();
        Assert.Equal(20, often["daily-missions"]);
        Assert.True(often.Values.Min() >= often.Where(static quest => quest.Key != "daily-missions").Max(static quest => quest.Value) - 1, string.Join(' ', often));

        async Task<List<string>> Daily() => [.. (await Client.Post(Quests + "quests_for_profile")).Data.GetProperty("quest_instances").EnumerateArray()
            .Select(static quest => quest.GetProperty("id").GetString()!.Split('.'))
            .Where(id => id[0].StartsWith("daily", StringComparison.Ordinal) && id[1] == $"{GameTime.DayOf(Clock.GetUtcNow())}").Select(static id => id[0])];
    }
}
