namespace Velkor.Collectibles;

/// <summary>Stirs the effect when the app is shaken: as long as that goes on, and some seconds longer.</summary>
public sealed class VfxAttributeGyroShake : CollectibleVfxAttribute
{
    CollectibleVfx? vfx;
    Routine? shake;
    float shakeTimer;

    public float ShakeDuration { get; init; } = 2;
    public Action? OnShakeStart { get; init; }

    /// <summary>Told in every frame, with the seconds since the last one.</summary>
    public Action<float>? DuringShake { get; init; }
    public Action? OnShakeEnd { get; init; }

    public override Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token)
    {
        if (GyroscopeManager.Instance?.Register(GyroShake) == true) vfx = groupData.Vfx;
        return Done;
    }

    void GyroShake(GyroscopeData data)
    {
        if (!data.isShaking || vfx is not { IsRunning: true }) return;
        shakeTimer = 0;
        if (shake is not { IsRunning: true }) shake = vfx.Start(Shake);
    }

    async Task Shake(CancellationToken token)
    {
        OnShakeStart?.Invoke();
        try
        {
            while (shakeTimer < ShakeDuration)
            {
                await Wait.NextFrame(token);
                var seconds = vfx!.Stage.Time.Delta;
                shakeTimer += seconds;
                DuringShake?.Invoke(seconds);
            }
        }
        finally
        {
            // also when the card is hidden or given back meanwhile
            OnShakeEnd?.Invoke();
        }
    }

    public override void Cleanup()
    {
        if (vfx is not null) GyroscopeManager.Instance?.Deregister(GyroShake);
        shake?.Stop();
        vfx = null;
    }
}
