namespace Velkor;

public enum PerformanceState { None = -1, Poor, Low, Medium, Good, Full }

/// <summary>
/// Watches how long drawing takes and moves the quality one level up when the machine keeps up, and one down when it falls far behind. Time in
/// which nothing is drawn says nothing and does not count.
/// </summary>
public sealed class PerformanceManager : ComponentSingleton<PerformanceManager>, ILateUpdated
{
    const double SettingsAge = 90;
    const int MostCaution = 64;

    /// <summary>After so many seconds of drawing a level was not too much: whatever is in its way then is something else, such as another app.</summary>
    const double Proven = 20;

    readonly FrameWindow raising = new(), lowering = new();
    Settings settings = null!;
    double settingsRead, drawnFor;
    bool isRunning, wasRaised;

    /// <summary>How many times longer than usual the machine has to keep up before a higher level is tried: each time that one was too much, twice as long.</summary>
    int caution = 1;

    sealed record Settings(float UpdateIntervalInc, float UpdateIntervalDec, float HighGate, float LowGate)
    {
        public static Settings Read() => new(Get("PerformanceUpdateIntervalInc", 1), Get("PerformanceUpdateIntervalDec", 2),
            Get("HighPerformanceGate", 0.9f), Get("LowPerformanceGate", 0.45f));

        static float Get(string key, float fallback) => ConfigManager.Get(ConfigSection.Performance, key, fallback);
    }

    public PerformanceState State { get; private set; } = PerformanceState.None;

    int RefreshRate => Math.Min(Stage.Host.RefreshRate, Stage.TargetFrameRate);

    /// <summary>Begins to watch, unless it does already or the settings forbid it.</summary>
    public void StartMonitor()
    {
        if (isRunning || !ConfigManager.Get(ConfigSection.Performance, "Enabled", true)) return;
        isRunning = true;
        State = (PerformanceState)(QualityManager.Instance?.CurrentProfile ?? (int)PerformanceState.None);
        ReadSettings();
        AppRun.Current.Log.Info("[PerformanceManager] Starting Service");
    }

    public void OnLateUpdate()
    {
        // layout and drawing follow: this is what the frame before has taken
        if (!isRunning || Stage.DrawSeconds <= 0 || RefreshRate <= 0) return;
        if (Stage.Time.UnscaledNow - settingsRead > SettingsAge) ReadSettings();
        // nobody sees more pictures than the monitor shows
        var seconds = Math.Max(Stage.DrawSeconds, 1f / RefreshRate);
        drawnFor += seconds;
        var watched = settings.UpdateIntervalInc * caution;
        raising.Add(seconds, watched);
        lowering.Add(seconds, settings.UpdateIntervalDec);
        if (raising.Seconds >= watched && raising.Rate >= settings.HighGate * RefreshRate) SwitchState(State + 1, raising.Rate);
        else if (lowering.Seconds >= settings.UpdateIntervalDec && lowering.Rate <= settings.LowGate * RefreshRate) SwitchState(State - 1, lowering.Rate);
    }

    void ReadSettings() => (settings, settingsRead) = (Settings.Read(), Stage.Time.UnscaledNow);

    void SwitchState(PerformanceState state, double rate)
    {
        if (state is < PerformanceState.Poor or > PerformanceState.Full) return;
        var isRaised = state > State;
        if (wasRaised) caution = isRaised || drawnFor > Proven ? 1 : Math.Min(caution * 2, MostCaution);
        (State, wasRaised, drawnFor) = (state, isRaised, 0);
        AppRun.Current.Log.Info(FormattableString.Invariant($"[PerformanceManager] Performance State Changed to {state}, AvgFPS={rate:0.#}"));
        QualityManager.Instance?.SetProfile((int)state);
        raising.Clear();
        lowering.Clear();
    }

    /// <summary>The newest pictures that together took as long as an interval.</summary>
    sealed class FrameWindow
    {
        readonly Queue<double> frames = [];

        public double Seconds { get; private set; }

        /// <summary>Pictures a second.</summary>
        public double Rate => frames.Count / Seconds;

        public void Add(double seconds, double interval)
        {
            while (frames.Count > 0 && Seconds - frames.Peek() + seconds > interval) Seconds -= frames.Dequeue();
            frames.Enqueue(seconds);
            Seconds += seconds;
        }

        public void Clear()
        {
            frames.Clear();
            Seconds = 0;
        }
    }
}
