using Velkor.Backend.Campaigns;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

public sealed class CampaignTests : BackendTest
{
    string me = "";

    string Id => Campaign.At(Clock.GetUtcNow()).Id;

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(60);
        // the first day of a campaign
        Clock.Advance(Campaign.At(Clock.GetUtcNow()).Ends - Clock.GetUtcNow() + TimeSpan.FromHours(1));
        me = (await Client.BecomeMember("Sailor")).Profile!;
    }

    Task<Reply> Post(string route, string more = "") => Client.Post($"campaigns://journeys/{route}", $$"""{"campaign_id": "{{Id}}", "journey_id": "{{Id}}"{{more}}}""");

    Task<Reply> Claim(string task, string press = "press") => Post("claim_tier", $$""", "objective_instance_id": "{{task}}", "operation_id": "{{press}}" """);

    async Task<string> Status()
    {
        var journey = (await Post("my_journey")).Data.GetProperty("my_journey");
        return $"{journey.GetProperty("status").GetString()} {journey.GetProperty("completed_tier_count").GetInt32()}";
    }

    void Do(DeedKind kind, params string[] subjects)
    {
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        store.Begin();
        CampaignRun.Hear(store, new Deed(me, kind, subjects, Clock.GetUtcNow()));
        store.Commit();
    }

    static string[] Many(int count) => [.. Enumerable.Range(0, count).Select(static number => $"{number}")];

    [Fact]
    public async Task A_journey_is_counted_paid_and_leads_on()
    {
        Assert.Equal(0, (await Post("join")).Code);
        Do(DeedKind.OpenedPack, Many(4));
        Assert.Equal((int)ErrorCode.NotFoundInDatabase, (await Claim("packs")).Code);
        Do(DeedKind.OpenedPack, Many(4));
        var first = await Claim("packs", "one");
        Assert.Equal(300, first.Data.GetProperty("redemption_response").GetProperty("coins").GetInt32());
        Assert.Equal(first.Data.ToString(), (await Claim("packs", "one")).Data.ToString());
        Do(DeedKind.GotCard, Many(31));
        Assert.Equal(10, (await Claim("cards", "two")).Data.GetProperty("redemption_response").GetProperty("gems").GetInt32());
        Do(DeedKind.AgreedOnTrade, Many(3));
        await Claim("trades", "three");
        Assert.Equal("complete 3", await Status());
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task A_card_ends_the_run_and_what_was_paid_is_not_paid_again()
    {
        await Post("join");
        Do(DeedKind.SpunWheel, Many(6));
        await Claim("wheel", "one");
        Do(DeedKind.GotCard, Many(30));
        await Claim("cards", "two");
        Do(DeedKind.TradedCard, Campaign.At(Clock.GetUtcNow()).CardIn(WorldCatalogue.Of("pellan")).Id);
        Assert.Equal("failed 2", await Status());
        Do(DeedKind.AgreedOnTrade, Many(3));
        Assert.NotEqual(0, (await Claim("trades")).Code);

        Assert.Equal(0, (await Post("restart")).Code);
        Assert.Equal("in_progress 0", await Status());
        Assert.NotEqual(0, (await Post("restart")).Code);
        Do(DeedKind.OpenedPack, Many(5));
        Assert.Equal(0, (await Claim("packs", "again")).Data.GetProperty("redemption_response").GetProperty("coins").GetInt32());
        Assert.Equal("in_progress 1", await Status());
    }

    [Fact]
    public async Task A_title_that_was_won_does_not_become_another_one_on_the_map()
    {
        async Task<string> Promised() => (await Post("my_journey")).Data.GetProperty("my_journey").GetProperty("journey").GetProperty("tiers")[2]
            .GetProperty("objectives")[0].GetProperty("requirements")[0].GetProperty("reward").ToString();
        await Post("join");
        Assert.Contains("user_title", await Promised());
        Do(DeedKind.OpenedPack, Many(5));
        await Claim("packs", "one");
        Do(DeedKind.GotCard, Many(30));
        await Claim("cards", "two");
        Do(DeedKind.AgreedOnTrade, Many(3));
        await Claim("trades", "three");
        Assert.DoesNotContain("user_title", await Promised());
    }

    [Fact]
    public async Task What_was_reached_in_time_can_be_claimed_after_the_end()
    {
        var id = Id;
        await Post("join");
        Do(DeedKind.OpenedPack, Many(5));
        Clock.Advance(TimeSpan.FromDays(16));
        var claimed = await Client.Post("campaigns://journeys/claim_tier", $$"""{"journey_id": "{{id}}", "objective_instance_id": "packs"}""");
        Assert.Equal(300, claimed.Data.GetProperty("redemption_response").GetProperty("coins").GetInt32());
        var hub = (await Client.Get("campaigns://campaigns/my_hub")).Data.GetProperty("my_hub").EnumerateArray().ToDictionary(static one => one.GetProperty("id").GetString()!, static one => one);
        Assert.Equal("incomplete", hub[id].GetProperty("joined_journey").GetProperty("status").GetString());
        Assert.Equal("live", hub[Id].GetProperty("status").GetString());
    }

    [Fact]
    public async Task Guests_are_told_that_they_need_an_account()
    {
        using var guest = await AnotherClient().BecomeGuest();
        Assert.Equal((int)ErrorCode.CampaignForMembers, (await guest.Post("campaigns://journeys/join", $$"""{"campaign_id": "{{Id}}"}""")).Code);
    }

    [Fact]
    public async Task What_a_task_offers_is_sold_while_its_tier_runs()
    {
        await Post("join");
        var product = (await Post("my_journey")).Data.GetProperty("my_journey").GetProperty("journey").GetProperty("tiers")[0].GetProperty("objectives")[0].GetProperty("links").GetProperty("products")[0].GetString();
        Task<Reply> Buy() => Post("tier_purchase", $$""", "objective_id": "packs", "store_item_id": "{{product}}" """);
        Assert.Equal(0, (await Buy()).Code);
        Do(DeedKind.OpenedPack, Many(5));
        await Claim("packs");
        Assert.Equal((int)ErrorCode.NotFoundInDatabase, (await Buy()).Code);
    }
}
