using Velkor.Audio;
using Velkor.Effects;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class EffectTests : AppTest
{
    sealed class Tone(float? seconds = null) : Effect
    {
        public int Plays { get; private set; }
        public override float? Duration => seconds;

        protected override float? PlayEffect()
        {
            Plays++;
            return seconds;
        }
    }

    readonly SceneObject place;

    public EffectTests() => place = App.Open(static _ => { });

    Tone Add(float? seconds = null) => place.Add(new Tone(seconds));

    [Theory]
    [InlineData(Effect.PrevPlayChange.Interrupt, 3)]
    [InlineData(Effect.PrevPlayChange.Continue, 2)]
    [InlineData(Effect.PrevPlayChange.Repeat, 3)]
    public void A_play_meets_one_that_goes_on(Effect.PrevPlayChange change, int plays)
    {
        var tone = Add(1);
        tone.WhilePlaying = change;
        tone.Play();
        App.Wait(0.6);
        tone.Play();
        App.Wait(0.6);
        Assert.Equal(change != Effect.PrevPlayChange.Continue, tone.IsPlaying);
        App.Wait(0.6);
        Assert.False(tone.IsPlaying);
        tone.Play();
        Assert.Equal((plays, true), (tone.Plays, tone.IsPlaying));
        place.SetActive(false);
        tone.Play();
        Assert.Equal((plays, false), (tone.Plays, tone.IsPlaying));
    }

    [Fact]
    public void Effects_are_put_together()
    {
        var (one, three) = (Add(1), Add(3));
        var late = place.Add(new DelayedEffect { Effect = one, Delay = 0.5f });
        var all = place.Add(new CompositeEffect { Effects = [late, three, Add()] });
        Assert.Equal((1.5f, 3f), (late.Duration, all.Duration));
        all.Play();
        App.Wait(0.4);
        Assert.Equal((0, 1), (one.Plays, three.Plays));
        App.Wait(0.2);
        Assert.True(one.IsPlaying);
        all.Stop();
        Assert.False(all.IsPlaying || late.IsPlaying || one.IsPlaying || three.IsPlaying);

        var again = place.Add(new LoopedEffect { Effect = one, LoopDelay = 0.2f });
        again.Play();
        App.Wait(2.6);
        Assert.Equal((4, true), (one.Plays, again.IsPlaying));
        again.Stop();

        Tone[] several = [Add(1), Add(1), Add(1)];
        var any = place.Add(new RandomEffect { Effects = several, Nonrepeatable = true });
        for (var i = 0; i < 6; i++) any.Play();
        Assert.All(several, static tone => Assert.Equal(2, tone.Plays));
    }

    [Fact]
    public void Sounds_end_and_copies_go()
    {
        var clip = SoundClip.Make("tone", 1, static _ => 0);
        var (swelling, source) = (place.Add(new SoundFadeEffect { Clip = clip }), place.GetOrAdd<SoundSource>());
        source.Clip = clip;
        source.Play();
        source.Volume = 0;
        swelling.Play();
        App.Wait(0.25);
        Assert.InRange(source.Volume, 0.3f, 0.7f);
        App.Wait(0.3);
        Assert.Equal(1, source.Volume);
        swelling.Stop();
        App.Wait(0.6);
        Assert.False(source.IsPlaying);

        var template = place.Template("Flash", static item => item.Add(new Tone(2)));
        var copies = place.Add(new InstantiateEffect { ObjectToInstantiate = template });
        copies.Play();
        copies.Play();
        App.Wait(1.9);
        Assert.Single(place.Children, static child => child.ActiveSelf);
        App.Wait(0.2);
        Assert.DoesNotContain(place.Children, static child => child.ActiveSelf);
    }

    [Fact]
    public void All_that_was_started_dies_away_with_its_object()
    {
        App.Stage.Root.Add<RoutineManager>();
        var bell = place.New("Bell");
        var trigger = bell.Add(new AudioTrigger { AudioClip = SoundClip.Make("tone", 5, static _ => 0), FadeOutOnDisable = true });
        trigger.Play();
        App.Wait(1);
        trigger.Play();
        bell.SetActive(false);
        App.Wait(0.25);
        bell.SetActive(true);
        trigger.Play();
        Assert.Equal([true, true, false], Heard().Select(static source => source.Volume is > 0.3f and < 0.7f));
        bell.SetActive(false);
        App.Wait(0.3);
        Assert.InRange(Assert.Single(Heard()).Volume, 0.2f, 0.6f);
        App.Wait(0.3);
        Assert.Empty(Heard());

        List<SoundSource> Heard() => App.Stage.Root.GetAllBelow<SoundSource>().FindAll(static source => source.IsPlaying);
    }
}
