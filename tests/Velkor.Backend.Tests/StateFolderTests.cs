using Velkor.Backend.Storage;

namespace Velkor.Backend.Tests;

/// <summary>What can happen to the folder of somebody who has collected in it for years.</summary>
public sealed class StateFolderTests : BackendTest
{
    string Database => Path.Combine(Folder, "state.db");

    [Fact]
    public async Task Nobody_else_opens_the_same_files()
    {
        Assert.Equal(StateFault.InUse, (await Refused()).Fault);
        await Client.BecomeGuest();
    }

    [Theory]
    [InlineData("garbage")]
    [InlineData("a page in the middle")]
    [InlineData("empty")]
    [InlineData("gone")]
    public async Task A_damaged_database_gives_way_to_the_copy_of_the_day_and_guests_stay(string damage)
    {
        await Client.BecomeGuest();
        await MakeDailyCopy();
        // tokens that the copy does not know
        for (var hour = 0; hour < 3; hour++)
        {
            Clock.Advance(TimeSpan.FromHours(1));
            Client.Keep(await Client.Post("auth://auth/refresh_jwt", $$"""{"refresh_token": "{{Client.RefreshToken}}"}"""));
        }
        var (guest, token) = (Client.Profile!, Client.RefreshToken!);

        await Restart(async () =>
        {
            Spoil(damage);
            var refused = await Refused();
            Assert.Equal((StateFault.Damaged, new DateTimeOffset(2026, 3, 1, 12, 1, 0, default)), (refused.Fault, refused.Copy?.MadeAt));
            refused.Copy!.PutBack();
        });

        var (_, refresh) = (await Backend.ReadmitGuest(guest, token))!.Value;
        var reply = await Client.Post("auth://auth/refresh_jwt", $$"""{"refresh_token": "{{refresh}}"}""");
        Assert.Equal(guest, reply.Data.GetProperty("profile_id").GetString());
        Assert.Null(await Backend.ReadmitGuest(guest, refresh));
        Assert.Null(await Backend.ReadmitGuest("c0113c70-0000-4000-8000-000100000003", "no guest"));
        Assert.Equal(damage != "gone", File.Exists(Database + ".damaged"));
    }

    async Task MakeDailyCopy()
    {
        Clock.Advance(TimeSpan.FromMinutes(1));
        for (var tries = 0; tries < 500 && !File.Exists(Path.Combine(Folder, "copies", "day-1.db")); tries++) await Task.Delay(10);
    }

    void Spoil(string damage)
    {
        if (damage == "gone") File.Delete(Database);
        else if (damage == "empty") File.WriteAllBytes(Database, []);
        else
        {
            using var file = File.OpenWrite(Database);
            file.Position = damage == "garbage" ? 0 : file.Length / 2;
            file.Write(new byte[30_000]);
            // as after a power cut
            if (damage != "garbage") File.WriteAllBytes(Database + "-wal", []);
        }
    }

    [Fact]
    public async Task State_of_a_newer_version_is_left_alone()
    {
        await Restart(async () =>
        {
            SetVersion(1000);
            var before = File.ReadAllBytes(Database);
            Assert.Equal(StateFault.Newer, (await Refused()).Fault);
            Assert.Equal(before, File.ReadAllBytes(Database));
            SetVersion(3);
        });
    }

    void SetVersion(int done)
    {
        using var store = new Store(Database, readOnly: false);
        store.Run("UPDATE migrations SET done = ?1 WHERE feature = 'accounts'", done);
    }

    Task<StateException> Refused() => Assert.ThrowsAsync<StateException>(() => LocalBackend.StartAsync(Options, default));
}
