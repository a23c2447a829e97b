namespace Velkor;

/// <summary>
/// Shows developers what the stage holds and what has come to stay: take a snapshot, use the app, and see what is new. F12 opens and closes
/// it, in debug mode only.
/// </summary>
public sealed class InGameDebugger : ComponentSingleton<InGameDebugger>, IUpdated
{
    DebuggerPanel? panel;

    /// <summary>What is compared with. It stays while the panel is closed.</summary>
    public MemorySnapshot? Snapshot { get; private set; }

    public static void Setup()
    {
        if (Instance is null) AppRun.Current.Stage.Root.New("Debugger").Fill().Add<InGameDebugger>();
    }

    public void OnUpdate()
    {
        if (!Stage.Input.Keyboard.WentDown(Key.F12)) return;
        if (panel.Live() is { } open) open.Close();
        else if (DebugManager.IsDebugMode) panel = DebuggerPanel.Open(this);
    }

    /// <summary>Everything on the stage but the debugger itself.</summary>
    public MemorySnapshot TakeSnapshot() => new(Stage.Root, except: Owner);

    public void GenerateSnapshot() => Snapshot = TakeSnapshot();

    /// <summary>What has come since the snapshot; nothing without one.</summary>
    public List<MemorySnapshot.Entry> GenerateDiff() => Snapshot is { } earlier ? TakeSnapshot().Since(earlier) : [];

    /// <summary>Frees what nobody holds any more, and tells how many bytes are in use then.</summary>
    public static Task<long> ForceGC() => AppRun.Current.Outside.Run(static () => GC.GetTotalMemory(forceFullCollection: true));
}
