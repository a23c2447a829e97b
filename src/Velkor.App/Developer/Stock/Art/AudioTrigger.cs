namespace Velkor.Audio;

/// <summary>Plays a sound when its object is made or shown.</summary>
public sealed class AudioTrigger : Component
{
    public enum AutoPlay { None, OnCreated, OnEnabled }

    readonly List<SoundSource> sources = [];

    public required SoundClip AudioClip { get; init; }
    public AutoPlay Plays { get; init; }

    /// <summary>Lets the sound die away when the object is hidden. It is then heard also with sound effects switched off.</summary>
    public bool FadeOutOnDisable { get; init; }
    public float FadeDuration { get; init; } = 0.5f;
    public Func<float, float> Easing { get; init; } = Velkor.Engine.Easing.Linear;

    protected override void OnCreate()
    {
        if (Plays == AutoPlay.OnCreated) Play();
    }

    protected override void OnEnable()
    {
        if (Plays == AutoPlay.OnEnabled) Play();
    }

    public void Play()
    {
        if (!FadeOutOnDisable)
        {
            SoundManager.Instance?.Play(AudioClip);
            return;
        }
        // the sound outlives the object that is hidden, but not the scene that it belongs to
        var root = Owner;
        while (root.Parent is { } above && above != Stage.Root) root = above;
        var source = (root.Parent ?? root).New($"TempAudio_{Owner.Name}").Add(new SoundSource { Clip = AudioClip });
        source.Play();
        sources.Add(source);
        RoutineManager.Start(async token =>
        {
            await Wait.RealSeconds(AudioClip.Length, token);
            sources.Remove(source);
            source.Live()?.Owner.Destroy();
        });
    }

    protected override void OnDisable()
    {
        foreach (var source in sources) RoutineManager.Start(token => Fade(source, token));
        sources.Clear();
    }

    async Task Fade(SoundSource source, CancellationToken token)
    {
        var loudness = source.Volume;
        for (var elapsed = 0f; elapsed < FadeDuration && !source.IsDestroyed; elapsed += source.Stage.Time.UnscaledDelta)
        {
            source.Volume = loudness * (1 - Math.Clamp(Easing(elapsed / FadeDuration), 0, 1));
            await Wait.NextFrame(token);
        }
        source.Live()?.Owner.Destroy();
    }
}
