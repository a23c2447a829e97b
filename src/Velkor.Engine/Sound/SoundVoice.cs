namespace Velkor.Engine;

/// <summary>One sound being played. The scene thread sets its wishes; the sound's thread follows them within one piece, gliding, so that nothing clicks.</summary>
sealed class SoundVoice(SoundClip clip)
{
    const int NoWish = -1;

    volatile float gain = 1, pan;
    volatile bool isPaused, isLooping, isStopped;
    int wishedFrame = NoWish;

    // the sound's thread alone
    int frame;
    float left = float.NaN, right;

    public float Gain { get => gain; set => gain = value; }
    /// <summary>From −1, left, to 1, right.</summary>
    public float Pan { get => pan; set => pan = value; }
    public bool IsPaused { get => isPaused; set => isPaused = value; }
    public bool IsLooping { get => isLooping; set => isLooping = value; }

    /// <summary>The sound has been heard to its end, or was stopped.</summary>
    public bool HasEnded { get; private set; }

    public void Stop() => isStopped = true;
    public void Seek(double seconds) => Interlocked.Exchange(ref wishedFrame, (int)(seconds * SoundClip.Rate));

    /// <summary>Adds this sound to a piece of interleaved stereo.</summary>
    public void AddTo(Span<float> piece)
    {
        var isSilent = isStopped || isPaused;
        var (towardsLeft, towardsRight) = isSilent ? (0, 0) : (gain * Math.Min(1, 1 - pan), gain * Math.Min(1, 1 + pan));
        if (Interlocked.Exchange(ref wishedFrame, NoWish) is var wished and not NoWish) frame = wished;
        // only its beginning may be heard at once
        if (float.IsNaN(left)) (left, right) = frame > 0 ? (0, 0) : (towardsLeft, towardsRight);
        if (!isSilent || left != 0 || right != 0) Mix(piece, towardsLeft, towardsRight);
        if (isStopped) HasEnded = true;
    }

    void Mix(Span<float> piece, float towardsLeft, float towardsRight)
    {
        var samples = clip.Samples;
        var stepLeft = (towardsLeft - left) * 2 / piece.Length;
        var stepRight = (towardsRight - right) * 2 / piece.Length;
        for (var i = 0; i + 1 < piece.Length; i += 2)
        {
            if (frame >= clip.FrameCount)
            {
                if (!isLooping || clip.FrameCount == 0)
                {
                    HasEnded = true;
                    return;
                }
                frame = 0;
            }
            piece[i] += samples[frame * 2] * (left += stepLeft);
            piece[i + 1] += samples[frame * 2 + 1] * (right += stepRight);
            frame++;
        }
        (left, right) = (towardsLeft, towardsRight);
    }
}
