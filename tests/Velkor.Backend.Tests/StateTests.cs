using System.Text;
using Velkor.Backend.Core;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Tests;

public sealed class StateTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("velkor-state-").FullName;
    readonly List<string> log = [];
    readonly State state;

    public StateTests()
    {
        state = new State(Path.Combine(folder, "state.db"));
        state.SetUp(store => Migrations.Run(store, new CoreBackend()));
        state.SetUp(store => store.Run("CREATE TABLE things (name TEXT)"));
    }

    public void Dispose()
    {
        state.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task A_change_that_fails_takes_no_other_along()
    {
        var changes = Enumerable.Range(0, 200).Select(number => state.Change(Nothing, store =>
        {
            Add(store, $"{number}");
            return number % 3 == 0 ? throw new InvalidOperationException() : number;
        })).ToArray();
        foreach (var (number, change) in changes.Index())
        {
            if (number % 3 == 0) await Assert.ThrowsAsync<InvalidOperationException>(() => change);
            else Assert.Equal(number, await change);
        }

        Assert.Equal(Enumerable.Range(0, 200).Where(number => number % 3 != 0).Select(number => $"{number}").Order(), Things());
    }

    [Theory]
    [InlineData("before")]
    [InlineData("work")]
    public async Task A_full_disk_leaves_what_was_answered_and_nothing_else(string tooLarge)
    {
        state.SetUp(store => store.Run($"PRAGMA max_page_count = {store.First("PRAGMA page_count", static row => row.Number(0)) + 20}"));

        var changes = Enumerable.Range(0, 60).Select(number => state.Change(
            store => Write(store, number, "before"), store => Write(store, number, "work"))).ToArray();
        await Task.WhenAll(changes.Select(change => change.ContinueWith(static _ => { })));

        var kept = changes.Index().Where(change => change.Item.IsCompletedSuccessfully).SelectMany(change => new[] { $"{change.Index} before", $"{change.Index} work" });
        Assert.Equal(kept.Order(), Things());

        int Write(Store store, int number, string step) => Add(store, $"{number} {step}{(number == 30 && step == tooLarge ? new string('x', 200_000) : "")}");
    }

    [Fact]
    public async Task On_a_full_disk_people_go_on_reading()
    {
        var now = DateTimeOffset.UnixEpoch.AddYears(50);
        var agenda = new Agenda(log.Add);
        new CoreBackend().AddDueWork(agenda);
        agenda.Register("fill", (store, _) => Add(store, new string('x', 200_000)));
        await state.Change(Nothing, store =>
        {
            agenda.Add(store, "fill", now);
            return store.Run($"PRAGMA max_page_count = {store.First("PRAGMA page_count", static row => row.Number(0)) + 20}");
        });
        var requests = new RequestState(state, agenda, log.Add);

        for (var number = 0; number < 3; number++)
        {
            var call = new Call("things://find", plain: true) { Now = now };
            await requests.Read(call, static (_, store) => store.Any("SELECT 1 FROM things"));
            Assert.Equal("false", Encoding.UTF8.GetString(call.Answer));
        }

        Assert.Contains("due", Assert.Single(log));
    }

    [Fact]
    public void Reading_can_change_nothing() =>
        Assert.Throws<Microsoft.Data.Sqlite.SqliteException>(() => state.Read(store => Add(store, "x")));

    [Fact]
    public async Task Only_what_is_kept_is_told()
    {
        var heard = new List<string>();
        state.SetUp(store => store.Listener = news => heard.Add($"{news.Profile}: {Encoding.UTF8.GetString(news.Message)}"));

        var kept = state.Change(store => store.Tell(null, "before"), store => Tell(store, "kept"));
        var undone = state.Change(Nothing, store => Tell(store, "undone") ? throw new InvalidOperationException() : true);

        await kept;
        await Assert.ThrowsAsync<InvalidOperationException>(() => undone);
        Assert.Equal([": \"before\"", "ann: \"kept\""], heard);

        static bool Tell(Store store, string news)
        {
            store.Tell("ann", news);
            return true;
        }
    }

    [Fact]
    public async Task A_time_comes_back_as_it_was_given()
    {
        var time = new DateTimeOffset(2026, 3, 1, 12, 0, 0, 5, TimeSpan.Zero);
        Assert.Equal(time, await state.Change(Nothing, store => store.First("SELECT ?1", static row => row.Time(0), time)));
    }

    [Fact]
    public async Task Due_work_that_the_rules_refuse_is_no_fault()
    {
        var now = DateTimeOffset.UnixEpoch.AddYears(50);
        var agenda = new Agenda(log.Add);
        new CoreBackend().AddDueWork(agenda);
        agenda.Register("once", Refuse);
        agenda.Register("daily", Refuse, static now => now.AddDays(1));
        await state.Change(Nothing, store =>
        {
            agenda.Add(store, "once", now);
            agenda.Add(store, "daily", now);
            return true;
        });

        await state.Change(store => agenda.CatchUp(store, now), static _ => true);

        Assert.Empty(log);
        Assert.Empty(Things());
        Assert.Equal(["core.forget-nonces", "daily"], state.Read(store => store.All("SELECT kind FROM core_agenda ORDER BY kind", static row => row.Text(0))));

        static void Refuse(Store store, Due due)
        {
            Add(store, "half");
            throw new Refusal(ErrorCode.Forbidden, "No room left");
        }
    }

    [Fact]
    public async Task Due_work_is_done_in_its_order_however_late()
    {
        var start = DateTimeOffset.UnixEpoch.AddYears(50);
        var agenda = new Agenda(log.Add);
        new CoreBackend().AddDueWork(agenda);
        agenda.Register("add", (store, due) =>
        {
            Add(store, $"{(due.At - start).TotalHours} {due.Subject}");
            if (due.Subject == "again") agenda.Add(store, "add", due.At.AddHours(2), "after");
        });
        agenda.Register("fail", (store, _) =>
        {
            Add(store, "made up for");
            if (log.Count == 0) throw new InvalidOperationException();
        });
        await state.Change(Nothing, store =>
        {
            agenda.Add(store, "add", start.AddHours(4), "last");
            agenda.Add(store, "fail", start.AddHours(2));
            agenda.Add(store, "add", start.AddHours(1), "again");
            agenda.Add(store, "add", start.AddHours(9), "not yet");
            return true;
        });

        await state.Change(store => agenda.CatchUp(store, start.AddHours(8)), static _ => true);

        Assert.Equal(["1 again", "3 after", "4 last"], Things());
        Assert.Single(log);
        Assert.False(agenda.IsDue(start.AddHours(8)));
        Assert.True(agenda.IsDue(start.AddHours(9)));

        // What failed is tried again.
        await state.Change(store => agenda.CatchUp(store, start.AddHours(9)), static _ => true);
        Assert.Contains("made up for", Things());
        Assert.Single(log);
    }

    [Theory]
    [InlineData(1970)]
    [InlineData(2001)]
    [InlineData(2038)]
    public async Task What_a_wrong_clock_has_put_off_is_as_far_away_once_it_is_right(int year)
    {
        var (wrong, right) = (new DateTimeOffset(year, 1, 1, 0, 0, 0, default), new DateTimeOffset(2026, 3, 1, 0, 0, 0, default));
        var agenda = new Agenda(log.Add, builtAt: right.AddDays(-1));
        agenda.Register("core.forget-nonces", static (_, _) => { });
        agenda.Register("add", static (store, due) => Add(store, due.Subject));
        Task CatchUp(DateTimeOffset now, Action<Store>? add = null) => state.Change(store => agenda.CatchUp(store, now), store =>
        {
            add?.Invoke(store);
            return true;
        });

        await CatchUp(wrong, store => agenda.Add(store, "add", wrong.AddHours(2), "after"));
        if (year < 2026) Assert.False(agenda.IsDue(wrong.AddHours(3)));
        agenda.LookAgain(); // as after a restart

        await CatchUp(right);
        Assert.False(agenda.IsDue(right.AddHours(1)));
        await CatchUp(right.AddHours(2));
        Assert.Equal(["after"], Things());
    }

    [Fact]
    public async Task Work_that_a_newer_version_has_left_waits_for_it()
    {
        var now = DateTimeOffset.UnixEpoch.AddYears(50);
        Agenda Version(bool isNewer)
        {
            var agenda = new Agenda(log.Add);
            agenda.Register("core.forget-nonces", static (_, _) => { });
            if (isNewer) agenda.Register("new", static (store, _) => Add(store, "done"));
            return agenda;
        }
        await state.Change(Nothing, store =>
        {
            Version(isNewer: true).Add(store, "new", now);
            return true;
        });

        var older = Version(isNewer: false);
        for (var hour = 0; hour < 3; hour++) await state.Change(store => older.CatchUp(store, now.AddHours(hour)), static _ => true);
        Assert.Single(log);

        await state.Change(store => Version(isNewer: true).CatchUp(store, now.AddHours(4)), static _ => true);
        Assert.Equal(["done"], Things());
    }

    [Fact]
    public async Task What_goes_on_by_itself_begins_with_the_first_person_or_with_the_update_that_brings_it()
    {
        var now = DateTimeOffset.UnixEpoch.AddYears(50);
        Agenda Version(params string[] kinds)
        {
            var agenda = new Agenda(log.Add);
            agenda.Register("core.forget-nonces", static (_, _) => { });
            foreach (var kind in kinds) agenda.Register(kind, (store, due) => Add(store, $"{kind} in {due.Subject}"), static now => now.AddDays(1), begins: TimeSpan.FromHours(1));
            return agenda;
        }
        await state.Change(Nothing, store =>
        {
            Version("old").Wake(store, "pellan", now);
            return true;
        });

        var newer = Version("old", "new");
        for (var hour = 0; hour < 4; hour++) await state.Change(store => newer.CatchUp(store, now.AddHours(hour)), static _ => true);
        Assert.Equal(["new in pellan", "old in pellan"], Things());
    }

    static void Nothing(Store store)
    {
    }

    static int Add(Store store, string name) => store.Run("INSERT INTO things VALUES (?1)", name);

    List<string> Things() => state.Read(store => store.All("SELECT name FROM things ORDER BY name", static row => row.Text(0)));
}
