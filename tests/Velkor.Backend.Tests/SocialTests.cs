/*
 * Checks what two people see of each other: following and ignoring, paged lists, online status and
 * private details. InitializeAsync signs in two guests before each check, Client as the one who
 * looks and other as the one looked at. Follow and List work for either side, while SeeOther
 * fetches the profile of other through the eyes of Client.
 */
using System.Text.Json;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

public sealed class SocialTests : BackendTest
{
    /// <summary>
    /// Set in InitializeAsync, which xUnit awaits before each test method.
    /// </summary>
    SignedClient other = null!;

    public override async Task InitializeAsync()
    {
        // The base has to be ready first, because the next lines already use Client.
        await base.InitializeAsync();
        await Client.BecomeGuest();
        other = await AnotherClient().BecomeGuest();
    }

    [Fact]
    public async Task Following_shows_on_both_sides_and_ends_when_one_ignores_the_other()
    {
        await Follow(Client, other);
        // Following twice must succeed without a second entry in either list.
        await Follow(Client, other);
        Assert.Equal([other.Profile], await List(Client, "following"));
        Assert.Equal([Client.Profile], await List(other, "followers"));

        Assert.Equal(0, (await other.Post("users://social/ignore", $$"""{"target_id": "{{Client.Profile}}", "ignore": true}""")).Code);

        // Ignoring somebody also removes the follow that person had made, and a new attempt is
        // refused.
        Assert.Empty(await List(Client, "following"));
        Assert.Equal([Client.Profile], await List(other, "ignored"));
        Assert.Equal(403, (await Follow(Client, other)).Code);
    }

    [Fact]
    public async Task Whom_somebody_ignores_is_nobody_elses_business()
    {
        await other.Post("users://social/ignore", $$"""{"target_id": "{{Client.Profile}}", "ignore": true}""");

        var seen = await Client.Post("users://social/get_social", $$"""{"id": "{{other.Profile}}", "ignored": true}""");

        // The member has to be missing altogether: even an empty list would tell the asker
        // something.
        Assert.False(seen.Data.TryGetProperty("ignored", out _));
    }

    [Fact]
    public async Task Lists_come_in_pages_without_repeats()
    {
        for (var number = 0; number < 12; number++)
        {
            // Gives each follower a different time, so the order of the list doesn't depend on
            // ties.
            Clock.Advance(TimeSpan.FromSeconds(1));
            using var follower = await AnotherClient().BecomeGuest();
            await Follow(follower, Client);
        }

        var pages = new List<string>();
        // Twelve followers in pages of five make 5, 5, 2 and 0, so the fourth page also covers
        // asking beyond the end.
        for (var page = 1; page <= 4; page++) pages.AddRange(await List(Client, "followers", $", \"page\": {page}, \"page_count\": 5"));

        // The distinct count notices a follower who was left out; the plain count below notices
        // one who came twice.
        Assert.Equal(12, pages.Distinct().Count());
        Assert.Equal(12, pages.Count);
    }

    /// <summary>
    /// With the normal preference the status follows the time since the last activity: online at
    /// once, away after 10 minutes, offline after 40. The other preferences override this even at 0
    /// minutes.
    /// </summary>
    [Theory]
    [InlineData("normal", 0, "online")]
    [InlineData("normal", 10, "away")]
    [InlineData("normal", 40, "offline")]
    [InlineData("away_always", 0, "away")]
    [InlineData("offline_always", 0, "offline")]
    [InlineData("friends_only", 0, "offline")]
    public async Task Others_see_the_status_that_a_person_wishes(string preference, int minutes, string status)
    {
        // Marks other as active now, so the minutes below are counted from here.
        await other.Get("users://profiles/active");
        await other.Post("users://profiles/set_online_status", $$"""{"online_status_preference": "{{preference}}"}""");
        Clock.Advance(TimeSpan.FromMinutes(minutes));

        Assert.Equal(status, (await SeeOther()).GetProperty("status").GetString());

        if (preference != "friends_only") return;
        // The direction matters: other follows Client, and that makes Client one of those who may
        // see the status.
        await Follow(other, Client);
        Assert.Equal("online", (await SeeOther()).GetProperty("status").GetString());
    }

    [Fact]
    public async Task Only_their_owner_sees_an_address()
    {
        // The reply is kept so that other.Profile and its token are those of the registered
        // account in what follows.
        other.Keep(await other.Post(
            "auth://auth/register_user",
            """{"auth_type": "qurel", "user_name": "Bobby77", "access": "Abcdefg1", "email": "bob@example.org", "age_verification": true}"""));

        Assert.False((await SeeOther()).GetProperty("user").TryGetProperty("email", out _));
        // Part of the name in another case is enough: "BOBB" has to find Bobby77, and nobody else.
        var found = await Client.Post("users://profiles/search_by_username", """{"user_name": "BOBB", "page_count": 75}""");
        Assert.Equal((1, other.Profile), (found.Data.GetProperty("count").GetInt32(), found.Data.GetProperty("profiles")[0].GetProperty("id").GetString()));
    }

    async Task<JsonElement> SeeOther()
    {
        var reply = await Client.Post(
            "users://profiles/find_one_with_options",
            $$$"""{"filter_fields": {"id": "{{{other.Profile}}}"}, "relationships": ["following"], "with_social": true, "with_online_status": true}""");
        return reply.Data.GetProperty("profile");
    }

    static Task<Reply> Follow(SignedClient who, SignedClient whom) =>
        who.Post("users://social/follow", $$"""{"target_id": "{{whom.Profile}}", "follow": true}""");

    /// <summary>
    /// The text in more is put into the JSON just before the closing brace, so it must be empty or
    /// begin with a comma. The reply holds an object keyed by profile id, and the member names are
    /// therefore the ids.
    /// </summary>
    static async Task<IEnumerable<string>> List(SignedClient who, string list, string more = "")
    {
        var reply = await who.Post("users://social/get_social", $$"""{"id": "{{who.Profile}}", "{{list}}": true{{more}}}""");
        return reply.Data.GetProperty(list).EnumerateObject().Select(member => member.Name);
    }
}
