namespace Velkor.Audio;

/// <summary>What is heard for as long as its object is seen, over and over, unless the person has switched sounds off.</summary>
public sealed class AmbientSound : Component
{
    SoundSource source = null!;

    public required SoundClip AudioClip { get; init; }

    protected override void OnCreate() => source = Owner.Add(new SoundSource { Clip = AudioClip, IsLooping = true, PlaysWhenEnabled = true, Enabled = false });

    protected override void OnEnable() => source.Enabled = SoundManager.IsSoundOn;
}
