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
    [InlineData("gone", true)]
    public async Task A_damaged_database_gives_way_to_its_copy_and_people_stay(string damage, bool isMember = false)
    {
        await Client.BecomeGuest();
        if (isMember)
            Client.Keep(await Client.Post("auth://auth/register_user", $$"""{"profile_id": "{{Client.Profile}}", "auth_type": "qurel", "user_name": "ALICE99", "access": "Abcdefg1", "email": "alice@example.org", "age_verification": true}"""));
        await WaitForCopy(TimeSpan.FromMinutes(1));
        // tokens that the copy does not know
        for (var time = 0; time < 3; time++)
        {
            Clock.Advance(TimeSpan.FromMinutes(15));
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

        var (_, refresh) = (await Backend.Readmit(guest, token))!.Value;
        var reply = await Client.Post("auth://auth/refresh_jwt", $$"""{"refresh_token": "{{refresh}}"}""");
        Assert.Equal(guest, reply.Data.GetProperty("profile_id").GetString());
        Assert.Null(await Backend.Readmit(guest, refresh));
        Assert.Null(await Backend.Readmit("c0113c70-0000-4000-8000-000100000003", "another token"));
        Assert.Equal(damage != "gone", File.Exists(Database + ".damaged"));
    }

    [Fact]
    public async Task One_copy_of_each_of_the_last_days_is_kept()
    {
        await WaitForCopy(TimeSpan.FromMinutes(1));
        for (var hour = 0; hour < 5 * 24; hour += 3) await WaitForCopy(TimeSpan.FromHours(3));
        var ages = new DirectoryInfo(Path.Combine(Folder, "copies")).GetFiles().Select(file => (Clock.GetUtcNow() - file.LastWriteTimeUtc).TotalHours).Order().ToList();
        Assert.Equal((4, 0), (ages.Count, ages[0]));
        Assert.All(ages.Zip(ages.Skip(1)).Skip(1), pair => Assert.InRange(pair.Second - pair.First, 18, 24));
    }

    async Task WaitForCopy(TimeSpan later)
    {
        Clock.Advance(later);
        var latest = Path.Combine(Folder, "copies", "latest.db");
        for (var tries = 0; File.GetLastWriteTimeUtc(latest) != Clock.GetUtcNow(); tries++)
        {
            Assert.True(tries < 1000);
            // copies follow changes, and a copy that is still on its way hears of none
            await Backend.Controls.Configure("UI", "Tries", $"{tries}");
            await Task.Delay(5);
        }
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

    [Theory]
    [InlineData("UPDATE migrations SET done = done + 1 WHERE feature = 'accounts'", "UPDATE migrations SET done = done - 1 WHERE feature = 'accounts'")]
    [InlineData("INSERT INTO migrations VALUES ('later', 1)", "DELETE FROM migrations WHERE feature = 'later'")]
    public async Task State_of_a_newer_version_is_left_alone(string later, string now) => await Restart(async () =>
    {
        Run(later);
        var before = File.ReadAllBytes(Database);
        Assert.Equal(StateFault.Newer, (await Refused()).Fault);
        Assert.Equal(before, File.ReadAllBytes(Database));
        Run(now);
    });

    void Run(string sql)
    {
        using var store = new Store(Database, readOnly: false);
        store.Run(sql);
    }

    Task<StateException> Refused() => Assert.ThrowsAsync<StateException>(() => LocalBackend.StartAsync(Options, default));
}
