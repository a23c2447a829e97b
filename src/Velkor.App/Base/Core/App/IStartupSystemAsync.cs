namespace Velkor;

/// <summary>A manager with work to do before the app is usable. The start-up manager may call it again after a failure.</summary>
public interface IStartupSystemAsync
{
    /// <summary>False when the system is switched off for this run; no value means that it takes part.</summary>
    bool? Enabled => true;

    /// <summary>Ends with true when the system is ready.</summary>
    Task<bool> StartupAsync();
}
