using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collection;

/// <summary>The sets, their lists, and how far people are with them.</summary>
internal static class SetRoutes
{
    sealed record Entry(SetRecords Records, CardSet Set)
    {
        public int Owned { get; } = Records.Owned(Set);

        public double Share => (double)Owned / Math.Max(1, SetRecords.Total(Set));

        public string Progress => Owned == 0 ? "none" : Share >= 1 ? "complete" : "begun";
    }

    static readonly Fields<Entry> fields = new Fields<Entry>()
        .Add("id", static entry => entry.Set.Id)
        .Add("year", static entry => entry.Set.Year)
        .Add("name", static entry => entry.Set.Name)
        .Add("design", static entry => entry.Set.Design)
        .Add("released_at", static entry => SetRecords.ReleasedAt(entry.Records.World, entry.Set))
        .Add("progress", static entry => entry.Progress)
        .Add("share", static entry => entry.Share);

    public static void AddTo(RouteTable routes)
    {
        routes.Read("collections://sets/index", FindSets);
        routes.Read("collections://sets/context", static (call, _) => Context(WorldCatalogue.Of(call.App)), method: "GET");
        routes.Read("collections://variants/index", static (call, store) => Variants(call, store, "wave_id", static set => set.Waves.Select(static wave => (wave.Id, wave.Variants))));
        routes.Read("collections://variants/overall", static (call, store) => Variants(call, store, "set_id", static set => [(set.Id, [.. set.Variants])]));
        routes.Read("collections://variants/summary", static (call, store) =>
        {
            var asked = (call.Body.TextsOrNone("variant_ids") ?? throw Refusal.MissingField("variant_ids")).ToHashSet();
            var records = RecordsFor(call, store);
            return new { Summaries = records.World.Sets.SelectMany(static set => set.Variants).Where(variant => asked.Contains(variant.Id)).Select(records.Summarize) };
        });
    }

    static SetRecords RecordsFor(Call call, Store store) => new(store, WorldCatalogue.Of(call.App), call.Profile);

    static object FindSets(Call call, Store store)
    {
        var records = RecordsFor(call, store);
        var mode = call.Body.TextOrNone("mode") ?? "";
        if (mode is not ("" or "mine" or "all")) throw Refusal.WrongField("mode");
        var search = new SearchWords(call.Body.TextOrNone("search"));
        var sets = records.World.Sets.Select(set => new Entry(records, set))
            .Where(entry => (mode != "mine" || entry.Owned > 0) && search.AreIn(entry.Set.Name));
        return new { Sets = Query.Run(call.Body, sets, fields).Items.Select(entry => records.Of(entry.Set, call.Language)) };
    }

    static object Variants(Call call, Store store, string field, Func<CardSet, IEnumerable<(string Id, IReadOnlyList<Variant> Variants)>> divide)
    {
        var (records, id) = (RecordsFor(call, store), call.Body.Text(field));
        var found = records.World.Sets.SelectMany(divide).FirstOrDefault(part => part.Id == id).Variants
            ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such part of a set", id);
        return new { Variants = found.Select(records.Of) };
    }

    // The labels of sorts and filters are terms of the app, except for names and numbers.
    static object Context(World world) => new
    {
        Filters = new[]
        {
            Filter(1, "year", "Sets/YEAR", world.Sets.Select(static set => set.Year).Distinct().OrderDescending().Select(static year => ((object)year, $"{year}"))),
            Filter(2, "progress", "Sets/PROGRESS", [("begun", "Sets/BEGUN"), ("complete", "Sets/COMPLETE"), ("none", "Sets/NOT_BEGUN")]),
        },
        Sorts = new[]
        {
            Sort(1, "Sorting/NEWEST", ("released_at", false)),
            Sort(2, "Sets/NEARLY_COMPLETE", ("share", false), ("released_at", false)),
            Sort(3, "Sorting/NAME", ("name", true)),
        },
    };

    static object Filter(int place, string field, string label, IEnumerable<(object Value, string Label)> options) => new
    {
        Sort = place,
        Filter = field,
        FilterLabel = Label(label),
        FilterOptions = options.Select(static option => new { Option = option.Value, OptionLabel = Label(option.Label) }),
    };

    static object Sort(int place, string label, params (string Field, bool Rises)[] by) => new
    {
        Sort = place,
        Label = label,
        Sorts = by.Select(static entry => new Dictionary<string, bool> { [entry.Field] = entry.Rises }),
        ScreenTypes = new[] { "sets" },
    };

    static object Label(string text) => new { En = text, De = text, Es = text };
}
