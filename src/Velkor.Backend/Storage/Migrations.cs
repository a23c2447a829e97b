namespace Velkor.Backend.Storage;

/// <summary>
/// Brings the tables of each feature up to date. A feature's scripts are numbered by their place in its list: a script that
/// has been released is never changed, a new one is added at the end. So state written by any earlier version opens.
/// </summary>
internal static class Migrations
{
    /// <param name="copies">Where the state is kept as it is now, before anything changes in it.</param>
    public static void Run(Store store, IFeature feature, Copies? copies = null)
    {
        store.Run("CREATE TABLE IF NOT EXISTS migrations (feature TEXT PRIMARY KEY, done INTEGER NOT NULL) WITHOUT ROWID");
        if (CountDone(store, feature) == feature.Migrations.Count) return;
        copies?.MakeForUpdate();
        // One transaction for all of them: whoever is second waits here, and then finds nothing left to do.
        store.Begin();
        try
        {
            var done = CountDone(store, feature);
            if (done > feature.Migrations.Count)
                throw new StateException(StateFault.Newer, $"The state was written by a newer version: {feature.Name} stands at {done}.");
            foreach (var script in feature.Migrations.Skip(done)) store.RunScript(script);
            store.Run("INSERT INTO migrations VALUES (?1, ?2) ON CONFLICT DO UPDATE SET done = ?2", feature.Name, feature.Migrations.Count);
            store.Commit();
        }
        catch
        {
            store.RollBack();
            throw;
        }
    }

    /// <summary>Refuses state in which a feature has tables that this version does not know: it would change things behind that feature's back.</summary>
    public static void CheckNames(Store store, IEnumerable<string> features)
    {
        var foreign = store.All("SELECT feature FROM migrations", static row => row.Text(0)).Except(features).ToList();
        if (foreign.Count > 0) throw new StateException(StateFault.Newer, $"The state was written by a newer version: it has {string.Join(", ", foreign)}.");
    }

    static int CountDone(Store store, IFeature feature) =>
        (int)store.First("SELECT done FROM migrations WHERE feature = ?1", static row => row.Number(0), feature.Name);
}
