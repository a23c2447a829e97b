namespace Velkor;

public static partial class UIUtility
{
    /// <summary>
    /// Counts from one number to another in real time, once a frame, and ends with exactly the last number:
    /// <c>Run(token => UIUtility.CountOverTime(0, coins, 1, Show, token))</c>.
    /// </summary>
    public static async Task CountOverTime(float start, float end, float seconds, Action<float> show, CancellationToken token)
    {
        var begun = ExtendedTime.realtimeSinceStartup;
        for (var part = 0f; part < 1;)
        {
            part = seconds > 0 ? Math.Min(1, (float)(ExtendedTime.realtimeSinceStartup - begun) / seconds) : 1;
            show(start + part * (end - start));
            await Wait.NextFrame(token);
        }
        show(end);
    }
}
