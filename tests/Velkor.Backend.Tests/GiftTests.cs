using System.Text.Json;
using Velkor.Backend.Gifts;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Tests;

public sealed class GiftTests : BackendTest
{
    const string Timed = "minigames://timed_claimables/", Box = "dispensary://mystery_box_instances/", Bonus = "giveaways://";

    Task<Testing.Reply> Claim(string gift, string press) => Client.Post(Timed + "claim", $$"""{"timed_claimable_id": "{{gift}}", "operation_id": "{{press}}"}""");

    // clients go by the same table
    [Theory]
    [InlineData("day", "2024-01-31T23:59:59Z", "2024-02-01T00:00:00Z", true)]
    [InlineData("day", "2024-01-31T00:00:00Z", "2024-01-31T23:59:59Z", false)]
    [InlineData("4xday", "2024-01-31T05:59:59Z", "2024-01-31T06:00:00Z", true)]
    [InlineData("4xday", "2024-01-31T06:00:00Z", "2024-01-31T11:59:59Z", false)]
    [InlineData("week", "2024-02-03T23:00:00Z", "2024-02-04T00:00:00Z", true)] // Sunday
    [InlineData("week", "2024-01-29T12:00:00Z", "2024-02-01T00:00:00Z", true)] // another month
    [InlineData("week", "2024-02-04T00:00:00Z", "2024-02-10T23:59:59Z", false)]
    public void A_period_ends_for_the_server_when_it_does_for_the_app(string period, string before, string after, bool isAnother) =>
        Assert.Equal(isAnother, Slot.At(period, DateTimeOffset.Parse(before)).Number < Slot.At(period, DateTimeOffset.Parse(after)).Number);

    [Fact]
    public async Task What_time_gives_comes_once_in_each_period_whatever_the_clock_said_before()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(40);
        await Client.BecomeGuest();

        var paid = await Claim("coin-purse", "one");
        Assert.Equal(120, paid.Data.GetProperty("redemption_response").GetProperty("coins").GetInt32());
        Assert.Equal(paid.Data.GetRawText(), (await Claim("coin-purse", "one")).Data.GetRawText());
        Assert.Equal(13301, (await Claim("coin-purse", "two")).Code);

        Clock.Advance(TimeSpan.FromDays(30));
        Assert.Equal(0, (await Claim("coin-purse", "in a month")).Code);
        Clock.Advance(TimeSpan.FromDays(-30));
        Assert.Equal(13301, (await Claim("coin-purse", "three")).Code);
        var found = (await Client.Post(Timed + "find_available")).Data;
        // the app decides by this time, so it is the one of today
        Assert.Equal(Clock.GetUtcNow(), found.GetProperty("timed_claims_dict").GetProperty("coin-purse").GetProperty("last_claimed").GetDateTimeOffset());
        Clock.Advance(TimeSpan.FromHours(6));
        Assert.Equal(0, (await Claim("coin-purse", "four")).Code);

        Assert.Equal(403, (await Client.Post(Timed + "find_available", """{"profile_id": "c0113c70-0000-4000-8000-000100000000"}""")).Code);
    }

    [Fact]
    public async Task Who_found_the_pack_of_the_day_before_the_update_gets_neither_two_nor_none()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(3);
        await Client.BecomeGuest();
        await Restart(() =>
        {
            using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
            store.RunScript("DROP TABLE gifts_taken; DELETE FROM migrations WHERE feature = 'gifts'");
            store.Run("INSERT INTO packs_days VALUES (?1, ?2)", Client.Profile, Velkor.Backend.Economy.GameTime.DayOf(Clock.GetUtcNow()));
            return Task.CompletedTask;
        });
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(3);
        Assert.Equal(13301, (await Claim("pack-of-the-day", "today")).Code);
        Clock.Advance(TimeSpan.FromDays(1));
        Assert.Single((await Claim("pack-of-the-day", "tomorrow")).Data.GetProperty("redemption_response").GetProperty("pack_instance_ids").EnumerateObject());

    }

    [Fact]
    public async Task A_box_whose_answer_was_lost_is_given_again_until_it_is_opened_and_the_next_comes_after_20_hours()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(3);
        await Client.BecomeGuest();
        var details = (await Client.Get("dispensary://mystery_box_definitions/get_details")).Data.GetProperty("summaries");
        Assert.Equal(2, details.GetArrayLength());

        var box = (await Client.Get(Box + "claim")).Data;
        Assert.Equal(box.GetRawText(), (await Client.Get(Box + "claim")).Data.GetRawText());
        // also when its answer is forgotten there is no second one
        using (var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false)) store.Run("DELETE FROM core_answers");
        Assert.Equal(13400, (await Client.Get(Box + "claim")).Code);
        var pack = box.GetProperty("redemption_response").GetProperty("pack_instance_ids").EnumerateObject().Single().Name;
        var opened = (await Client.Post("packs://pack_instances/open", $$"""{"pack_instance_ids": ["{{pack}}"]}""")).Data.GetProperty("instance_data")[0];
        Assert.InRange(opened.GetProperty("collectible_instances").GetArrayLength(), 2, 5);
        Assert.Equal(13400, (await Client.Get(Box + "claim")).Code);

        var next = (await Client.Get(Box + "info")).Data.GetProperty("next_claimable_time").GetDateTimeOffset();
        Assert.Equal(Clock.GetUtcNow() + TimeSpan.FromHours(20), next);
        Clock.Advance(TimeSpan.FromHours(20));
        Assert.Equal(0, (await Client.Get(Box + "claim")).Code);
    }

    [Fact]
    public async Task Signing_up_brings_the_first_cards_once_more_and_the_face_that_was_shown()
    {
        await Client.BecomeGuest();
        Assert.Empty(await Gifts());
        Assert.NotEqual(0, (await Claim()).Code);

        await Client.BecomeMember();
        var gift = Assert.Single(await Gifts());
        var shown = gift.GetProperty("bonus_definition").GetProperty("redeemable");
        var paid = (await Claim()).Data.GetProperty("redemption_response");
        Assert.Equal(shown.GetProperty("customization_unlocks").GetRawText(), paid.GetProperty("customization_unlocks").GetRawText());
        var cards = paid.GetProperty("collectible_instances").EnumerateArray().Select(static card => card.GetProperty("collectible_definition").GetProperty("owned_count").GetInt32());
        Assert.Equal([2, 2, 2, 2, 2], cards);
        Assert.Empty(await Gifts());
        Assert.Equal(13304, (await Claim()).Code);

        async Task<List<JsonElement>> Gifts() => [.. (await Client.Post(Bonus + "giveaways/find_all")).Data.GetProperty("bonus_instances").EnumerateArray()];
        Task<Testing.Reply> Claim() => Client.Post(Bonus + "bonus_instances/claim", """{"bonus_instance_id": "welcome-gift"}""");
    }
}
