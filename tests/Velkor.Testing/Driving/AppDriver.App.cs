namespace Velkor.Testing;

public sealed partial class AppDriver
{
    /// <summary>Makes the run one of the app, as its start does: settings are read, and its scenes can be opened.</summary>
    public AppDriver PrepareApp(string edition = "Pellan")
    {
        using (Run.Enter()) AppSetup.Prepare(edition);
        return this;
    }
}
