using System.Text.Json;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

/// <summary>Who is offered which walk through the app.</summary>
public sealed class GuideTests : BackendTest
{
    const string Guide = "campaigns://guide/";

    async Task<string[]> Offered() =>
        [.. (await Client.Get(Guide + "get_available_definitions")).Data.GetProperty("guide_definitions").EnumerateArray().Select(static guide => guide.GetProperty("guide_type").GetString()!)];

    async Task<string[]> Letters() =>
        [.. (await Client.Post("mail://mail_instances/find_available")).Data.GetProperty("mail_instances").EnumerateArray()
            .Select(static letter => letter.GetProperty("mail_definition").GetProperty("title").GetString()!)];

    Task<Reply> Report(int step, bool isLast) => Client.Post(
        Guide + "step_completed", $$"""{"guide_definition_id": "guide-ftue", "step_completed": {{step}}, "step_name": "packs", "completed": {{(isLast ? "true" : "false")}}}""");

    async Task OpenPacks()
    {
        var packs = (await Client.Post("packs://pack_instances/find")).Data.GetProperty("pack_instances").EnumerateArray().Select(static pack => pack.GetProperty("id").GetString());
        await Client.Post("packs://pack_instances/open", $$"""{"pack_instance_ids": {{JsonSerializer.Serialize(packs)}}}""");
    }

    [Fact]
    public async Task The_first_steps_are_offered_until_they_have_ended()
    {
        await Client.BecomeGuest();
        Assert.Equal(["FTUE"], await Offered());
        Assert.Equal(2, (await Report(2, isLast: false)).Data.GetProperty("last_step_completed").GetInt32());
        Assert.Equal(2, (await Report(1, isLast: false)).Data.GetProperty("last_step_completed").GetInt32());
        Assert.Equal(["FTUE"], await Offered());
        Assert.Empty(await Letters());

        await Report(4, isLast: true);
        await Client.Post(Guide + "skip", """{"guide_type": "FTUE"}""");
        Assert.Empty(await Offered());
        Assert.Equal(["Three good places"], await Letters());
    }

    [Fact]
    public async Task Whoever_closes_the_app_in_the_middle_is_not_led_on_and_gets_the_letter_later()
    {
        await Client.BecomeGuest();
        await OpenPacks();
        await Client.Get("users://profiles/active");
        Assert.Empty(await Offered());
        Assert.Empty(await Letters());

        Clock.Advance(TimeSpan.FromMinutes(12));
        await Client.Get("users://profiles/active");
        Assert.Equal(["Three good places"], await Letters());
    }

    [Fact]
    public async Task Trades_are_explained_to_those_who_can_trade_and_reminders_from_the_second_day_on()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(2);
        await Client.BecomeMember();
        await Client.Post(Guide + "skip", """{"guide_type": "FTUE"}""");
        Assert.Equal(["Trade"], await Offered());
        Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(["Trade", "Notification"], await Offered());
        Assert.True((await Client.Post(Guide + "skip", """{"guide_type": "nobody"}""")).Code != 0);
    }
}
