using Velkor.Engine;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class SoundsTests : AppRunTest
{
    const float HighestSample = 0.36f; // 9 dB below full scale

    readonly SilentOutput output = new();

    public SoundsTests() => SoundMixer.Current.Connect(output);

    float Heard(double seconds = 0.1) => output.Listen(seconds).Max(MathF.Abs);

    [Fact]
    public void Each_sound_is_heard_and_none_hurts()
    {
        foreach (var (sound, step) in Enum.GetValues<Sound>().SelectMany(_ => new[] { 0, 99 }, (sound, step) => (sound, step)))
        {
            Sounds.Play(sound, step);
            var loudest = Heard(3);
            Assert.True(loudest is > 0.005f and < HighestSample, $"{sound} {step}: {loudest}");
            Step(frames: 1, seconds: 4);
        }
    }

    [Fact]
    public void The_rarer_sound_wins_and_what_is_plain_stays_silent()
    {
        Sounds.Play(Sound.Trophy);
        Heard(0.5);
        var alone = output.Listen(0.2);
        Heard(4);
        Step(seconds: 4);

        Sounds.Play(Sound.Press);
        Sounds.Play(Sound.Trophy);
        Heard(0.5);
        Sounds.Play(Sound.Press);
        Assert.Equal(alone, output.Listen(0.2));
    }

    [Fact]
    public void A_pack_is_heard_only_while_the_hand_moves_on()
    {
        Sounds.Tear(0.001);
        Assert.Equal(0, Heard());
        Sounds.Tear(0.1);
        Assert.NotEqual(0, Heard(1));
        Sounds.Tear(0.1);
        Assert.Equal(0, Heard());
    }

    [Fact]
    public void Nothing_is_heard_once_sounds_are_switched_off()
    {
        SoundManager.SetSoundOn(false);
        Sounds.Play(Sound.Complete);
        Assert.Equal(0, Heard());
    }
}
