using System.Numerics;

namespace Velkor.Collectibles;

/// <summary>Throws sparks where a card is touched, and may let a light follow the finger.</summary>
public sealed class TouchSpawnView : Component, ITouchView
{
    [Flags]
    public enum SpawnOption { SpawnOnTouchStart = 1, SpawnOnTouchEnd = 2, SpawnDuringDrag = 4 }

    const float FadeSeconds = 0.3f;

    Vector2? spawnedAt;
    Vector2 finger;
    Routine? following;

    public required Particles Sparks { get; init; }
    public SpawnOption Spawns { get; init; } = SpawnOption.SpawnOnTouchStart;

    /// <summary>How many fly at once from a touch; a drag throws a quarter of them each time.</summary>
    public int Count { get; init; } = 24;

    /// <summary>How far a finger is drawn from one burst to the next, in units of the face.</summary>
    public float DragThreshold { get; init; } = 60;

    /// <summary>Seen while the card is touched.</summary>
    public Graphic? Light { get; init; }

    /// <summary>How fast the light follows: after 1/FollowSpeed seconds a third of the way is left.</summary>
    public float FollowSpeed { get; init; } = 10;

    protected override void OnCreate()
    {
        if (Light is not null) Light.Tint = Color.Clear;
    }

    public void OnBeginTouch(TouchPoint point)
    {
        spawnedAt = finger = point.FromMiddle;
        Spawn(SpawnOption.SpawnOnTouchStart, point, Count);
        if (Light is null) return;
        Light.Transform.AnchoredPosition = finger;
        Light.FadeTint(Color.White, FadeSeconds / 2);
        RestartWhileActive(ref following, Follow);
    }

    public void OnMovedTouch(TouchPoint point)
    {
        finger = point.FromMiddle;
        if (spawnedAt is { } last && Vector2.Distance(last, finger) < DragThreshold) return;
        spawnedAt = finger;
        Spawn(SpawnOption.SpawnDuringDrag, point, Math.Max(1, Count / 4));
    }

    public void OnEndTouch(TouchPoint point)
    {
        Spawn(SpawnOption.SpawnOnTouchEnd, point, Count);
        following?.Stop();
        Light?.FadeTint(Color.Clear, FadeSeconds);
    }

    void Spawn(SpawnOption when, TouchPoint point, int count)
    {
        if (Spawns.HasFlag(when)) Sparks.Emit(count, point.FromMiddle);
    }

    async Task Follow(CancellationToken token)
    {
        while (true)
        {
            await Wait.NextFrame(token);
            var place = Light!.Transform;
            place.AnchoredPosition = Vector2.Lerp(place.AnchoredPosition, finger, 1 - MathF.Exp(-FollowSpeed * Stage.Time.Delta));
        }
    }
}
