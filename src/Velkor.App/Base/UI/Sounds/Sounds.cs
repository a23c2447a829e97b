using System.Collections.Concurrent;

namespace Velkor.UI;

/// <summary>
/// All sounds of the app, made by the program from a few things that are struck, rubbed and stroked. Say what happens at the moment when its
/// motion begins, and whether it is heard is decided here: never two at once, the rarer wins. No screen sets a volume of its own.
/// </summary>
public sealed class Sounds
{
    const double LeastBetweenTears = 1 / 80.0;

    static readonly RunSlot<Sounds> slot = new();

    readonly ConcurrentDictionary<(Sound, int Step, int Take), SoundClip> made = new();
    readonly Dictionary<Sound, int> takes = [];
    SoundSource? source;
    (Sound Sound, double Until) heard;
    double torn;

    static Sounds Current => slot.Get(static () => new Sounds());

    static bool AreHeard => SoundMixer.Current.HasOutput && SoundManager.IsSoundOn;

    /// <param name="step">How far it has risen, as <see cref="Sound"/> says. One that is too high counts as the highest.</param>
    public static void Play(Sound sound, int step = 0)
    {
        if (AreHeard) Current.Play(sound, step, 1);
    }

    /// <summary>The wrapper of a pack follows the hand: call this whenever it has been torn further.</summary>
    /// <param name="share">How much of it is torn, from 0 to 1. Less than before is a new wrapper.</param>
    public static void Tear(double share)
    {
        var sounds = Current;
        var way = share - sounds.torn;
        if (way is >= 0 and < LeastBetweenTears) return;
        sounds.torn = share;
        if (way > 0 && AreHeard) sounds.Play(Sound.Tear, (int)(share * 12), (float)Math.Min(1, Math.Sqrt(way * 20)));
    }

    /// <summary>Makes sounds before they are needed, so that none of them costs its frame the time.</summary>
    public static void Prepare(params IReadOnlyList<(Sound Sound, int Step)> sounds)
    {
        if (!AreHeard) return;
        var current = Current;
        AppRun.Current.Outside.Run(() =>
        {
            foreach (var (sound, step) in sounds)
                for (var take = 0; take < Recipe.Of(sound).Takes; take++) current.Get(sound, step, take);
        });
    }

    void Play(Sound sound, int step, float loudness)
    {
        var recipe = Recipe.Of(sound);
        var now = AppRun.Current.Stage.Time.UnscaledNow;
        // its own kind may lie over a sound, and anything over its fading half
        var isOther = sound != heard.Sound && now < heard.Until;
        if (isOther && recipe.Rank < Recipe.Of(heard.Sound).Rank) return;
        var take = takes[sound] = (takes.GetValueOrDefault(sound) + 1) % recipe.Takes;
        var clip = Get(sound, step, take);
        heard = (sound, now + clip.Length / 2);
        source ??= AppRun.Current.Stage.Root.New("Sounds").Add<SoundSource>();
        if (isOther) source.Stop();
        source.PlayOnce(clip, loudness);
    }

    SoundClip Get(Sound sound, int step, int take) => made.GetOrAdd((sound, Math.Clamp(step, 0, Recipe.Of(sound).Steps - 1), take), static of => Make(of.Item1, of.Step, of.Take));

    internal static SoundClip Make(Sound sound, int step, int take)
    {
        var recipe = Recipe.Of(sound);
        var tape = new Tape(step, (ulong)sound * 977 + (ulong)step * 31 + (ulong)take + 1);
        recipe.Play(tape);
        return SoundClip.Make(sound.ToString(), tape.Finish(recipe.Echo, Tape.Loudest + recipe.Volume + recipe.Growth * step));
    }
}
