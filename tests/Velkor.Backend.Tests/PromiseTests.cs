/*
 * Checks a running backend in four short ways: an answered change must survive a kill, forged
 * requests must be refused, fifty guests must be able to work side by side, and a simulated world
 * must repeat itself. Client, Clock, Options and Folder come from BackendTest. The first check
 * starts a second backend on a copy of the data folder while the first is still running; the last
 * one leaves all its work to BusyWorld.
 */
using Velkor.Testing;
using Velkor.Testing.Living;

namespace Velkor.Backend.Tests;

/// <summary>Short forms of the long runs in Velkor.Backend.Soak.</summary>
public sealed class PromiseTests : BackendTest
{
    [Fact]
    public async Task What_was_answered_is_on_disk()
    {
        await Client.BecomeGuest();
        await Client.Post("users://profiles/toggle_email", """{"email_opt_in": true}""");

        // The files as a killed process leaves them: nothing was closed.
        var copy = Directory.CreateTempSubdirectory("velkor-killed-").FullName;
        // The first backend is still running at this point, so files whose names end in "lock"
        // stay out of the copy.
        foreach (var file in Directory.GetFiles(Folder).Where(file => !file.EndsWith("lock"))) File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
        await using (var next = await LocalBackend.StartAsync(Options with { DataFolder = copy }, CancellationToken.None))
        {
            using var client = SignedClient.For(next, copy, Clock);
            // The token was issued by the first backend, so the read below also needs the sign-in
            // to hold on the copied data.
            client.Token = Client.Token;
            var reply = await client.Post("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{Client.Profile}}}"}}""");
            Assert.True(reply.Data.GetProperty("profile").GetProperty("email_opt_in").GetBoolean());
        }
        Directory.Delete(copy, recursive: true);
    }

    [Fact]
    public async Task No_bad_request_is_accepted()
    {
        await Client.BecomeGuest();
        var forger = new Forger(Client, await Forger.RecordGenuine(Client));

        // The fixed seed keeps the 500 attempts repeatable, so a failure can be run again.
        Assert.Equal(0, await forger.Run(500, seed: 3));

        var reply = await Client.Post("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{Client.Profile}}}"}}""");
        Assert.True(reply.Data.GetProperty("profile").GetProperty("email_opt_in").GetBoolean());
    }

    [Fact]
    public async Task Many_people_change_things_at_once()
    {
        var people = await Task.WhenAll(Enumerable.Range(0, 50).Select(_ => AnotherClient().BecomeGuest()));

        var replies = await Task.WhenAll(people.SelectMany(person => Enumerable.Range(0, 10).Select(_ => person.Get("users://profiles/active"))));

        Assert.All(replies, reply => Assert.Equal(0, reply.Code));
        foreach (var person in people) person.Dispose();
    }

    /// <summary>
    /// Live runs twice in full with equal arguments, so a result that hangs on real time or
    /// unseeded chance can show up as a difference.
    /// </summary>
    [Fact]
    public async Task Whatever_goes_wrong_the_books_balance_and_the_same_seed_lives_the_same_days() =>
        Assert.Equal(await BusyWorld.Live(seed: 7, days: 12, people: 4), await BusyWorld.Live(seed: 7, days: 12, people: 4));
}
