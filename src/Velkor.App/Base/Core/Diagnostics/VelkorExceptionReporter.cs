namespace Velkor;

/// <summary>Holds the place of a reporter of its own among the systems. Crashes are written down by whoever runs the app.</summary>
public sealed class VelkorExceptionReporter : ComponentSingleton<VelkorExceptionReporter>, IStartupSystemAsync
{
    public async Task<bool> StartupAsync()
    {
        await Wait.NextFrame(Alive);
        return true;
    }
}
