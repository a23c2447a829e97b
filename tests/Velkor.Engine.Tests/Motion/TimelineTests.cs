/*
 * Tests a TimelinePlayer: what it shows at its end, what tracks and clips are told and in which
 * order, when events come, and when bound objects are active. Player makes one with the given
 * tracks. TellingTrack and TellingClip write each call into the shared list, which Take reads and
 * empties. Watcher notes what another component sees during its own update.
 */
namespace Velkor.Engine.Tests;

public sealed class TimelineTests : EngineTest
{
    readonly List<string> said = [];

    string Take()
    {
        var all = string.Join(", ", said);
        said.Clear();
        return all;
    }

    TimelinePlayer Player(params TimelineTrack[] tracks)
    {
        var player = Stage.Root.New("player").Add<TimelinePlayer>();
        foreach (var track in tracks) player.Add(track);
        return player;
    }

    /// <summary>Writes down what a kind of track of its own is told.</summary>
    sealed class TellingTrack(List<string> said) : TimelineTrack("telling")
    {
        public override TimelineMixer CreateMixer() => new Mixer(said);

        sealed class Mixer(List<string> said) : TimelineMixer
        {
            public override void OnTimelineStarted() => said.Add("started");
            public override void OnTimelineStopped() => said.Add("stopped");
            public override void OnPaused() => said.Add("paused");
            public override void OnDestroyed() => said.Add("destroyed");
            /// <summary>
            /// The weights of the clips in one frame, as "0.5/0.5"; the invariant form keeps the
            /// point in whatever language the machine uses.
            /// </summary>
            public override void OnFrame(float seconds) => said.Add(string.Join("/", Inputs.Select(input => FormattableString.Invariant($"{input.Weight:0.##}"))));
        }
    }

    sealed class TellingClip(List<string> said, string name, double start, double length) : TimelineClip(start, length)
    {
        public override ClipBehavior CreateBehavior() => new Behavior(said, name);

        sealed class Behavior(List<string> said, string name) : ClipBehavior
        {
            public override void OnPlayed() => said.Add($"{name} on");
            public override void OnPaused() => said.Add($"{name} off");
        }
    }

    sealed class Watcher : Component, IUpdated
    {
        /// <summary>
        /// Has to be set before the first frame, because OnUpdate reads it without asking.
        /// </summary>
        public TimelinePlayer Player = null!;
        public readonly List<(double Time, bool IsPlaying)> Seen = [];
        public void OnUpdate() => Seen.Add((Player.Time, Player.IsPlaying));
    }

    [Theory]
    [InlineData(TimelineEnd.Stop, false, 0)]
    [InlineData(TimelineEnd.Hold, true, 1)]
    [InlineData(TimelineEnd.Loop, true, 0.3)]
    public void The_end_is_shown_exactly_and_still_playing(TimelineEnd atEnd, bool playsOn, double then)
    {
        var item = Stage.Root.New("item");
        var player = Player(new CurveTrack<SceneObject, float>("item", MotionProperty.Scale, new Curve<float>(0).To(3, 1)));
        player.AtEnd = atEnd;
        player.Bind("item", item);
        var watcher = item.Add<Watcher>();
        watcher.Player = player;
        player.Play();
        Assert.Equal(0, item.Transform.Scale.X);
        // 1.2 seconds go past the length of 1, yet this frame must show exactly 1 and still count
        // as playing. What the end does comes in the next frame.
        Step(4, 0.3);
        Assert.Equal((1, true), watcher.Seen[^1]);
        Assert.Equal(3, item.Transform.Scale.X);
        Step(1, 0.3);
        Assert.Equal(playsOn, watcher.Seen[^1].IsPlaying);
        // A loop begins again at 0 and adds 0.3. The 0.2 by which the end was overshot is dropped,
        // or this would be 0.5.
        Assert.Equal(then, watcher.Seen[^1].Time, 3);
    }

    [Fact]
    public void A_track_hears_of_its_play_and_gets_the_weights_of_all_clips()
    {
        var track = new TellingTrack(said);
        // Added in the wrong order on purpose: inputs are sorted by start, so "first" comes first
        // in the weights.
        track.Clips.Add(new TellingClip(said, "second", 0.5, 1.5) { EaseOut = 0.5 });
        track.Clips.Add(new TellingClip(said, "first", 0, 1));
        var player = Player(track);
        player.Play();
        Assert.Equal("started, first on, 1/0", Take());
        Step(3, 0.25);
        // The clips overlap from 0.5 to 1. At 0.5 the second is on but weighs nothing, and at 0.75
        // both weigh half.
        Assert.Equal("1/0, second on, 1/0, 0.5/0.5", Take());
        Step(1, 0.25);
        Assert.Equal("first off, 0/1", Take());
        player.Pause();
        Step();
        // Clips hear of the pause before their track does.
        Assert.Equal("second off, paused", Take());
        player.Time = 1.75;
        player.Evaluate();
        // Easing out takes the last half second, from 1.5 to 2, so 1.75 is halfway. Evaluate shows
        // the new time without playing, so no clip is switched on.
        Assert.Equal("0/0.5", Take());
        player.Play();
        player.Stop();
        // Going on after a pause is no new start, so "started" is missing. Stop passes through the
        // pause first and then puts the time back to 0.
        Assert.Equal("second on, 0/0.5, second off, paused, stopped, destroyed", Take());
        Assert.Equal(0, player.Time);
    }

    [Fact]
    public void Events_come_once_in_order_and_not_when_jumped_over()
    {
        var events = new EventTrack().At(1, () => said.Add("end")).At(0, () => said.Add("begin")).At(0.5, () => said.Add("half"));
        var player = Player(events);
        player.AtEnd = TimelineEnd.Loop;
        player.Play();
        Assert.Equal("begin", Take());
        // An event exactly at the place jumped to still comes; those between the old and the new
        // place do not.
        player.Time = 0.5;
        Step(1, 0.1);
        Assert.Equal("half", Take());
        player.Time = 0.7;
        // The steps reach 1 and then wrap, so the end of one pass comes before the beginning of
        // the next.
        Step(4, 0.1);
        Assert.Equal("end, begin", Take());
        // The player is stopped from inside one of its own events, added while it plays. The event
        // at 0.5 lies after it and must not come.
        events.At(0.3, player.Stop);
        Step(5, 0.1);
        Assert.False(player.IsPlaying);
        Assert.Equal("", Take());
        player.Time = 0.5;
        player.Play();
        Assert.Equal("half", Take());
    }

    [Fact]
    public void Objects_are_active_during_their_clips()
    {
        var track = new ActivationTrack("trophy");
        track.Clips.Add(new TimelineClip(0.5, 0.5));
        var player = Player(track);
        var trophy = Stage.Root.New("trophy");
        player.Bind("trophy", trophy.Transform.Owner);
        player.AtEnd = TimelineEnd.Hold;
        player.Play();
        // Playing applies the track at once: time 0 is outside the clip, from 0.5 to 1.
        Assert.False(trophy.ActiveSelf);
        Step(2, 0.3);
        Assert.True(trophy.ActiveSelf);
        // Held at 1, the player stays on the end of the clip, which still counts as inside.
        Step(5, 0.3);
        Assert.True(trophy.ActiveSelf);
    }
}
