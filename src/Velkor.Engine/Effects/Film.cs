namespace Velkor.Engine;

/// <summary>
/// Plays an animated picture, with a sound beside it if it has one, on an <see cref="Image"/>. Both follow the frame's clock, whatever the time scale.
/// Frames are decoded off the scene thread, only while somebody sees them, and only the last one is kept; a slow machine leaves some out. It stands
/// still while it is switched off, and goes on after that.
/// </summary>
public sealed class Film : Component, IAnimated
{
    AnimatedPicture? frames;
    SoundSource? sound;
    double offset, offsetSetAt;
    int shown = -1, loads;
    bool isPlaying, isLooping, isMuted, isDecoding, isSoundBehind;

    /// <summary>Where it is seen: the image of its own object, which is made when there is none, or any other.</summary>
    public Image Screen { get => field ??= Owner.GetOrAdd<Image>(); set; }

    public bool IsLoaded => frames is not null;
    public int Width => frames?.Width ?? 0;
    public int Height => frames?.Height ?? 0;


    /// <summary>Seconds; zero while nothing is loaded.</summary>
    public double Length => frames?.Length ?? 0;

    /// <summary>Seconds from the beginning. Setting it shows that moment, also in a film that stands still.</summary>
    public double Position
    {
        get => Math.Min(Length, isPlaying && IsRunning ? offset + Stage.Time.UnscaledNow - offsetSetAt : offset);
        set => Begin(Math.Clamp(value, 0, Length), isPlaying);
    }

    public bool IsPlaying => isPlaying;
    public bool IsLooping { get => isLooping; set => isLooping = value; }

    public bool IsMuted
    {
        get => isMuted;
        set
        {
            isMuted = value;
            if (sound is not null) sound.IsMuted = value;
        }
    }

    /// <summary>The film was seen to its end, where it stays. One that loops has none.</summary>
    public Signal Ended { get; } = new();

    /// <summary>The film turned out to be damaged while it played, and stands still. What was wrong is told.</summary>
    public Signal<string> Failed { get; } = new();

    /// <summary>
    /// Takes a film in place of the present one and shows its first frame. Fails with <see cref="InvalidDataException"/> when the content is no picture or no
    /// sound, and is cancelled by a later call.
    /// </summary>
    /// <param name="picture">The content of an animated WebP or GIF file.</param>
    /// <param name="track">The content of a WAV or Ogg Vorbis file.</param>
    public async Task Load(byte[] picture, byte[]? track = null, CancellationToken token = default)
    {
        Unload();
        var load = loads;
        var opened = await Stage.Run.Outside.Run(() => new AnimatedPicture(picture), token);
        try
        {
            using var first = await Stage.Run.Outside.Run(() => opened.Frame(0), token);
            var clip = track is null ? null : await SoundClip.Load("film", track);
            if (load != loads || IsDestroyed) throw new OperationCanceledException("Another film was loaded, or none is wanted any more.");
            (frames, shown) = (opened, 0);
            Screen.Picture = first.Share();
            if (clip is null) return;
            sound = Owner.Add<SoundSource>();
            (sound.Clip, sound.IsMuted) = (clip, isMuted);
            isSoundBehind = true;
        }
        finally
        {
            if (frames != opened) opened.Dispose();
        }
    }

    /// <summary>Lets go of the film; the screen is empty.</summary>
    public void Unload()
    {
        loads++;
        frames?.Dispose();
        sound?.Destroy();
        if (frames is not null) Screen.Picture = null;
        (frames, sound, shown, isPlaying, offset) = (null, null, -1, false, 0);
    }

    /// <summary>Plays on, or from the beginning after the end.</summary>
    public void Play()
    {
        if (!isPlaying && IsLoaded) Begin(offset >= Length ? 0 : offset, play: true);
    }

    public void Pause() => Begin(Position, play: false);

    void Begin(double position, bool play)
    {
        (offset, offsetSetAt, isPlaying, isSoundBehind) = (position, Stage.Time.UnscaledNow, play, true);
    }

    public void Animate(float seconds)
    {
        if (frames is null) return;
        if (isPlaying && Position >= Length)
        {
            Begin(isLooping ? 0 : Length, play: isLooping);
            if (!isLooping) Ended.Invoke();
        }
        if (isSoundBehind) FollowWithSound();
        if (frames is null || isDecoding || !Screen.IsInSight) return;
        var wanted = frames.IndexAt(Position);
        if (wanted != shown) Begin(frames, wanted);
    }

    void Begin(AnimatedPicture from, int index) => Run(token => Show(from, index, token));

    void FollowWithSound()
    {
        isSoundBehind = false;
        if (sound is null) return;
        sound.Stop();
        if (!isPlaying || Position >= sound.Length) return;
        sound.Play();
        sound.Position = Position;
    }

    async Task Show(AnimatedPicture from, int index, CancellationToken token)
    {
        isDecoding = true;
        try
        {
            var frame = await Stage.Run.Outside.Run(() => from.Frame(index), token);
            if (from == frames) (Screen.Picture, shown) = (frame, index);
            else frame.Dispose();
        }
        catch (ObjectDisposedException) when (from != frames)
        {
            // unloaded meanwhile
        }
        catch (InvalidDataException exception)
        {
            Stage.Run.Log.Exception(exception, $"{this} cannot play on.");
            shown = index;
            Pause();
            Failed.Invoke(exception.Message);
        }
        finally
        {
            isDecoding = false;
        }
    }

    protected internal override void OnEnable() => Begin(offset, isPlaying);

    // the film does not run any more, so the position would not move: what has passed counts
    protected internal override void OnDisable() => offset = Math.Min(Length, isPlaying ? offset + Stage.Time.UnscaledNow - offsetSetAt : offset);

    protected internal override void OnDestroy()
    {
        loads++;
        frames?.Dispose();
        frames = null;
    }
}
