using Velkor.Settings;

namespace Velkor;

/// <summary>Plays sound effects, unless the person has switched them off.</summary>
public sealed class SoundManager : ComponentSingleton<SoundManager>
{
    public static bool IsSoundOn => AppSettings.GetValueForSetting<bool>(AppSettings.SOUND_EFFECT_ENABLED);

    public static void SetSoundOn(bool soundOn) => AppSettings.SetValueForSetting(AppSettings.SOUND_EFFECT_ENABLED, soundOn);

    /// <summary>Plays a sound once, over whatever plays already.</summary>
    public void Play(SoundClip? audioClip)
    {
        if (audioClip is null) WarnOfNothing();
        else if (IsSoundOn) Owner.GetOrAdd<SoundSource>().PlayOnce(audioClip);
    }

    /// <summary>Starts a source of the caller's own.</summary>
    public void Play(SoundSource? source)
    {
        if (source.Live() is not { } living) WarnOfNothing();
        else if (IsSoundOn) living.Play();
    }

    static void WarnOfNothing() => AppRun.Current.Log.Warning("Audio clip is null, and cannot be played.");
}
