/*
 * Checks how people get and keep an account: guest sign-in, refresh of tokens, registration,
 * passwords, sign-in vouched for by another service, confirming an address and one profile per
 * edition. A reply that carries tokens changes the client only when it is passed to Client.Keep,
 * and several checks leave that out on purpose to go on with the old tokens. Time is moved by
 * Clock, and faults and expiry are set through Backend.Controls. Most refusals are told apart by
 * their exact code.
 */
using System.Text.RegularExpressions;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

public sealed class SignInTests : BackendTest
{
    /// <summary>
    /// The checks derive their variants from this text with Replace. It must keep exactly one
    /// opening brace, because a profile_id is inserted by replacing that brace, and each piece
    /// named in the rows of bad registrations has to occur here word for word.
    /// </summary>
    const string Register =
        """{"auth_type": "qurel", "user_name": "ALICE99", "access": "Abcdefg1", "email": "alice@example.org", "age_verification": true}""";

    [Fact]
    public async Task A_guest_comes_back_with_the_stored_tokens_after_a_restart()
    {
        await Client.BecomeGuest();
        var profile = Client.Profile;
        await Restart();

        // The client still holds the refresh token it got before the restart, so the new process
        // must recognise it from stored data.
        var reply = await Refresh(Client);

        Assert.Equal(profile, reply.Data.GetProperty("profile_id").GetString());
        Client.Keep(reply);
        var found = await Client.Post("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{profile}}}"}}""");
        Assert.Equal("anonymous", found.Data.GetProperty("profile").GetProperty("user").GetProperty("auth_type").GetString());
    }

    [Fact]
    public async Task An_expired_token_is_refused_until_it_is_exchanged()
    {
        await Client.BecomeGuest();
        // Two hours outlast the access token but not the refresh token, which is why the exchange
        // below still works.
        Clock.Advance(TimeSpan.FromHours(2));
        Assert.Equal(10004, (await Client.Get("users://profiles/active")).Code);

        Client.Keep(await Refresh(Client));

        Assert.Equal(0, (await Client.Get("users://profiles/active")).Code);
    }

    [Fact]
    public async Task A_lost_answer_to_a_refresh_ends_no_session()
    {
        await Client.BecomeGuest();
        Backend.Controls.Fail("auth://auth/refresh_jwt", new() { LosesAnswer = true, Times = 1 });
        // The client sees only a broken connection and keeps its old refresh token, as an app
        // would that never received the new pair.
        await Assert.ThrowsAsync<HttpRequestException>(() => Refresh(Client));

        // Neither reply is kept, so the same old token is sent both times. The texts must be
        // equal: repeating an exchange hands out the same pair again instead of starting another
        // one.
        var second = await Refresh(Client);
        var third = await Refresh(Client);

        Assert.Equal(second.Text, third.Text);
        // Also long afterwards, as long as nobody has used the new pair.
        Clock.Advance(TimeSpan.FromDays(3));
        Assert.Equal(0, (await Refresh(Client)).Code);
    }

    [Fact]
    public async Task An_exchanged_refresh_token_ends_when_its_successor_is_in_use()
    {
        await Client.BecomeGuest();
        var stolen = Client.RefreshToken;
        // The first exchange yields the successor and the second one uses it. That use, followed
        // by the eleven minutes, is what ends the first token.
        Client.Keep(await Refresh(Client));
        Client.Keep(await Refresh(Client));
        Clock.Advance(TimeSpan.FromMinutes(11));

        Client.RefreshToken = stolen;
        Assert.Equal(10006, (await Refresh(Client)).Code);
        // A token that has ended and one that never existed get the same code.
        Client.RefreshToken = "unknown";
        Assert.Equal(10006, (await Refresh(Client)).Code);
    }

    [Fact]
    public async Task A_guest_who_registers_keeps_the_profile_and_can_sign_in_anywhere()
    {
        await Client.BecomeGuest();
        var profile = Client.Profile;

        // The opening brace is replaced by one followed by the guest's profile_id, which asks for
        // this profile to be turned into the registered account.
        Client.Keep(await Client.Post("auth://auth/register_user", Register.Replace("{", $$"""{"profile_id": "{{profile}}", """)));
        Assert.Equal(profile, Client.Profile);

        using var elsewhere = AnotherClient();
        // The account was registered as ALICE99 with a lower-case address, so both the name and
        // the address must be found whatever their case.
        foreach (var name in new[] { "alice99", "Alice@Example.org" })
        {
            elsewhere.Keep(await SignIn(elsewhere, "qurel", name, "Abcdefg1"));
            Assert.Equal(profile, elsewhere.Profile);
        }
    }

    [Fact]
    public async Task Nobody_takes_over_a_profile_by_naming_it()
    {
        await Client.BecomeGuest();
        using var thief = await AnotherClient().BecomeGuest();

        // The thief sends the profile id of somebody else together with a token of its own. The
        // registration must not be tied to the named profile.
        thief.Keep(await thief.Post("auth://auth/register_user", Register.Replace("{", $$"""{"profile_id": "{{Client.Profile}}", """)));

        Assert.NotEqual(Client.Profile, thief.Profile);
    }

    [Fact]
    public async Task A_guest_whose_token_has_run_out_is_not_left_behind_when_registering()
    {
        await Client.BecomeGuest();
        Backend.Controls.ExpireAccessTokens();

        // The profile named here is the client's own, but its token no longer proves that. Code
        // 10004 is the one for an expired token, so the client can refresh and try again instead
        // of ending up with a new, empty profile.
        var reply = await Client.Post("auth://auth/register_user", Register.Replace("{", $$"""{"profile_id": "{{Client.Profile}}", """));

        Assert.Equal(10004, reply.Code);
    }

    /// <summary>
    /// Each row swaps one piece of a valid registration for a bad one. For the passwords these are
    /// a space, no digit, no lower-case letter, no upper-case letter and only seven characters.
    /// Names and addresses already taken are found in another case too: "carol99" collides with
    /// Carol99.
    /// </summary>
    [Theory]
    [InlineData("\"access\": \"Abcdefg1\"", "\"access\": \"Abc defg1\"", 13909)]
    [InlineData("\"access\": \"Abcdefg1\"", "\"access\": \"Abcdefgh\"", 13910)]
    [InlineData("\"access\": \"Abcdefg1\"", "\"access\": \"ABCDEFG1\"", 13911)]
    [InlineData("\"access\": \"Abcdefg1\"", "\"access\": \"abcdefg1\"", 13912)]
    [InlineData("\"access\": \"Abcdefg1\"", "\"access\": \"Abcdef1\"", 13913)]
    [InlineData("true", "false", 13903)]
    [InlineData("ALICE99", "xQuReL99", 13906)]
    [InlineData("ALICE99", "bob smith", 13906)]
    [InlineData("ALICE99", "alice99\u3164", 13906)]
    [InlineData("ALICE99", "FuckYou1", 13907)]
    [InlineData("ALICE99", "carol99", 13905)]
    [InlineData("alice@example.org", "alice@", 13908)]
    [InlineData("alice@example.org", "Carol@Example.org", 13904)]
    [InlineData("\"qurel\"", "\"pigeon\"", 13900)]
    [InlineData("\"qurel\"", "\"google\"", 13916)]
    public async Task A_bad_registration_names_its_fault_and_changes_nothing(string good, string bad, int code)
    {
        // Carol has to exist first, since two of the rows run into her name and her address.
        await Client.Post("auth://auth/register_user", Register.Replace("ALICE99", "Carol99").Replace("alice@", "carol@"));

        Assert.Equal(code, (await Client.Post("auth://auth/register_user", Register.Replace(good, bad))).Code);

        // The unchanged registration must still succeed, which shows that the refused one has
        // reserved neither the name nor the address.
        Assert.Equal(0, (await Client.Post("auth://auth/register_user", Register)).Code);
    }

    [Fact]
    public async Task Whoever_guesses_passwords_is_slowed_down()
    {
        await Client.Post("auth://auth/register_user", Register);
        // Nine wrong guesses stay just below the limit of ten, so the right password still works
        // and clears the count. Without that clearing, only one of the guesses that follow would
        // be let through instead of ten.
        for (var attempt = 0; attempt < 9; attempt++) await SignIn(Client, "qurel", "alice99", "Wrong123");
        Assert.Equal(0, (await SignIn(Client, "qurel", "alice99", "Abcdefg1")).Code);
        // The guesses are sent together so that none slips past the count: exactly ten are judged
        // as wrong passwords and five are turned away.
        var guesses = await Task.WhenAll(Enumerable.Range(0, 15).Select(_ => SignIn(Client, "qurel", "alice99", "Wrong123")));
        Assert.Equal((10, 5), (guesses.Count(reply => reply.Code == 13915), guesses.Count(reply => reply.Code == 429)));

        // Even the right password is refused while the limit holds; otherwise a guesser could
        // learn it from the different answer. Six minutes later it works again.
        var refused = await SignIn(Client, "qurel", "alice99", "Abcdefg1");
        Assert.Equal(429, refused.Root.GetProperty("error").GetProperty("status_code").GetProperty("code").GetInt32());

        Clock.Advance(TimeSpan.FromMinutes(6));
        Assert.Equal(0, (await SignIn(Client, "qurel", "alice99", "Abcdefg1")).Code);
    }

    [Fact]
    public async Task One_guess_at_each_of_many_accounts_is_slowed_down_too()
    {
        // None of these names is registered, and they get the same code as a wrong password. Each
        // is tried once, so a limit per account would not be reached; the refusal of the 101st has
        // to come from a count across accounts.
        for (var account = 0; account < 100; account++) Assert.Equal(13915, (await SignIn(Client, "qurel", $"person{account}", "Abcdefg1")).Code);

        Assert.Equal(429, (await SignIn(Client, "qurel", "person100", "Abcdefg1")).Code);
    }

    [Fact]
    public async Task Another_service_must_vouch_for_its_people()
    {
        var token = Client.ProviderToken("google", "g-1");
        var register = $$"""{"auth_type": "google", "user_name": "Gerda77", "access": "g-1", "access_token": "{{token}}", "age_verification": true}""";
        // The token is genuine, but nobody has registered with this identity yet, which has a code
        // of its own.
        Assert.Equal(13914, (await SignIn(Client, "google", "g-1", token)).Code);
        Client.Keep(await Client.Post("auth://auth/register_user", register));

        Assert.Equal(Client.Profile, (await SignIn(Client, "google", "g-1", token)).Data.GetProperty("profile_id").GetString());
        // A token for g-2 is valid in itself but doesn't prove g-1, so the two have to be
        // compared.
        Assert.Equal(13916, (await SignIn(Client, "google", "g-1", Client.ProviderToken("google", "g-2"))).Code);
        var exists = await Client.Post("auth://auth/exists", """{"auth_type": "google", "identifier": "g-1"}""");
        Assert.Equal("Gerda77", exists.Data.GetProperty("user_name").GetString());
    }

    [Fact]
    public async Task The_link_in_the_mail_confirms_the_address()
    {
        Client.Keep(await Client.Post("auth://auth/register_user", Register));
        Assert.False(await IsVerified());
        await Client.Get("auth://auth/send_email_verification");
        // The newest mail is the last in the outbox.
        var mail = Backend.Controls.Outbox[^1];
        Assert.Equal("alice@example.org", mail.To);

        // Takes the first link up to the next white space. The message is built without
        // Client.Request, much as a browser would open the link.
        using var open = new HttpRequestMessage(HttpMethod.Get, Regex.Match(mail.Text, "https://\\S+").Value);
        Assert.Contains("is confirmed", (await Client.Send(open)).Text);

        Assert.True(await IsVerified());
        // and a letter thanks for it at once
        Assert.Equal(1, (await Client.Get("mail://mail_instances/available_count")).Data.GetProperty("count").GetInt32());

        // Naming the same address again changes nothing; another one has to be confirmed anew.
        await UpdateEmail("Alice@example.org");
        // The address differs from the registered one only in its capital A, which doesn't make it
        // another address.
        Assert.True(await IsVerified());
        await UpdateEmail("alice@example.com");
        Assert.False(await IsVerified());
    }

    [Fact]
    public async Task Whom_another_service_vouches_for_may_change_their_address_and_go_on()
    {
        await Client.BecomeMember();
        await UpdateEmail("matilda@example.org");
        // Unlike the password account above, this one stays verified after its address has
        // changed.
        Assert.True(await IsVerified());
    }

    [Fact]
    public async Task The_edition_is_that_of_the_profile_whatever_a_client_says()
    {
        await Client.BecomeGuest();
        // The guest belongs to pellan. The client now claims another edition, and the search for
        // pellan profiles must still find some.
        Client.App = "zorbick";
        Assert.NotEqual(0, (await Client.Post("users://profiles/find", """{"filter_fields": {"app": "pellan"}}""")).Data.GetProperty("count").GetInt32());
    }

    [Fact]
    public async Task Each_edition_has_a_profile_of_its_own()
    {
        await Client.BecomeGuest();

        // The reply holds tokens for a second profile of the same person. It isn't kept, so Client
        // goes on with its first profile.
        var companion = await Client.Get("auth://auth/brimet_app_jwt");

        Assert.NotEqual(Client.Profile, companion.Data.GetProperty("profile_id").GetString());
        var associated = (await Client.Post("users://profiles/associated_profiles", """{"apps": null}""")).Data;
        Assert.Equal(["brimet", "pellan"], associated.EnumerateObject().Select(member => member.Name));

        // the companion opens every edition
        using var there = AnotherClient();
        // With the companion's tokens the same route leads back to the existing profile instead of
        // making a third.
        there.Keep(companion);
        there.App = "pellan";
        Assert.Equal(Client.Profile, (await there.Get("auth://auth/brimet_app_jwt")).Data.GetProperty("profile_id").GetString());
    }

    /// <summary>
    /// Only sends the exchange and leaves the client's tokens as they are; the caller decides
    /// whether to keep the reply.
    /// </summary>
    static Task<Reply> Refresh(SignedClient client) =>
        client.Post("auth://auth/refresh_jwt", $$"""{"refresh_token": "{{client.RefreshToken}}"}""");

    static Task<Reply> SignIn(SignedClient client, string type, string name, string access) =>
        client.Post("auth://auth/signin", $$"""{"auth_type": "{{type}}", "identifier": "{{name}}", "access": "{{access}}"}""");

    Task<Reply> UpdateEmail(string email) => Client.Post("apigateway://auth/fan/update_email", $$"""{"email": "{{email}}"}""");

    /// <summary>
    /// Reads the flag from the profile each time, so it shows the stored state and not what an
    /// earlier reply said.
    /// </summary>
    async Task<bool> IsVerified()
    {
        var reply = await Client.Post("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{Client.Profile}}}"}}""");
        return reply.Data.GetProperty("profile").GetProperty("user").GetProperty("verified").GetBoolean();
    }
}
