/*
 * Tests components that give a place some life: blinking lights, surfaces that take turns, a level
 * liquid and a background sound. Each test builds a small tree of objects on the stage, steps time
 * by hand and compares what the components did with values worked out beforehand. Switching
 * objects off and on is part of most tests, because several of these components act when they
 * become active.
 */
using System.Numerics;
using Velkor.Art;
using Velkor.Audio;
using Velkor.Engine;
using Velkor.UI;

namespace Velkor.App.Tests.Developer;

public sealed class LivelyPlaceTests : AppRunTest
{
    /// <summary>
    /// With linear easing, half of a fade is half of the brightness. The samples can then be given
    /// as plain fractions and compared exactly.
    /// </summary>
    static readonly Func<float, float> steady = Easing.Linear;

    /// <summary>How bright a light is at each quarter of a second.</summary>
    public static TheoryData<string, RandomizedFloatingGraphic, float[]> Lights => new()
    {
        { "it waits longer at first", new() { StartDelayTime = 0.5f, SpawnTimeMinMax = 0.25f, HoldTimeMinMax = 0.25f, FadeInEase = steady, FadeOutEase = steady }, [0, 0, 0, 0, 0.5f, 1, 1, 0.5f, 0, 0, 0.5f] },
        { "it goes out at once without a rest", new() { SpawnTimeMinMax = 0.25f, AlphaMin = 0.5f, FadeInEase = steady, FadeOutEase = steady }, [0.5f, 0.5f, 0.75f, 1, 0.75f, 0.5f, 0.5f, 0.75f] },
        { "it goes out before it begins", new() { StartFadeTime = 0.5f, StartFadeOutEase = steady, SpawnTimeMinMax = 0.25f, BlinkTimeMinMax = 0, HoldTimeMinMax = 0.25f }, [1, 0.5f, 0, 1, 0, 1] },
        { "nothing takes any time", new() { SpawnTimeMinMax = 0, BlinkTimeMinMax = 0, AlphaMin = 0.25f }, [0.25f, 0.25f, 0.25f] },
    };

    /// <summary>
    /// In the first row, 0.5 seconds of delay and 0.25 of spawn time keep the light dark up to
    /// 0.75, which is sample 3. It rises through 0.5 to 1 at sample 5, holds for one quarter, is
    /// dark again at sample 8, waits 0.25 and is half bright at sample 10.
    /// </summary>
    [Theory, MemberData(nameof(Lights), DisableDiscoveryEnumeration = true)]
    public void A_light_keeps_to_its_times_and_to_its_place(string why, RandomizedFloatingGraphic blinking, float[] brightness)
    {
        var place = Stage.Root.New("place").At(Point.BottomLeft, 300, 200);
        var light = place.New("light").At(Point.Left, 40, 40);
        var look = light.Add(new Panel());
        light.Add(blinking);
        var seen = new List<float>();
        foreach (var _ in brightness)
        {
            // The sample is taken before the step, so the first value belongs to time zero and
            // value i to i quarters of a second.
            seen.Add(look.Color.A);
            Step(1, 0.25);
            // The light is 40 wide and high in a place of 300 by 200. Its position is the middle
            // of its left edge, so X may reach 300 - 40 = 260 and Y runs from 20 to 180.
            Assert.InRange(light.Transform.Position.X, 0, 260);
            Assert.InRange(light.Transform.Position.Y, 20, 180);
        }
        Assert.True(brightness.SequenceEqual(seen), $"{why}: {string.Join(' ', seen)}");

        // Once stopped, the light must not begin again when it is switched on; a second later it
        // is still at full brightness.
        blinking.StopRandomize();
        light.SetActive(false);
        light.SetActive(true);
        Step(4, 0.25);
        Assert.Equal(1, look.Color.A);
    }

    [Fact]
    public void Surfaces_take_turns_wherever_they_are()
    {
        var (first, second, shorter, none) = (Make(3), Make(3), Make(2), Make(0));
        // The turn is shared between the items: the two with three surfaces continue each other as
        // 0, 1, 2, 0. The empty item gives -1, since nothing is found, and the one with two
        // surfaces goes on at 1 and wraps to 0.
        Assert.Equal([0, 1, 2, 0, -1, 1, 0], new[] { first, second, first, second, none, shorter, shorter }.Select(Show));

        SceneObject Make(int count)
        {
            var item = Stage.Root.New("surfaces");
            // Switched off before the randomizer is added, so that no turn is used up until Show
            // makes the item active.
            item.SetActive(false);
            item.Add(new SurfaceEffectsRandomizer { Surfaces = [.. Enumerable.Range(0, count).Select(i => item.New($"{i}"))] });
            return item;
        }

        static int Show(SceneObject item)
        {
            item.SetActive(true);
            var shown = item.Children.ToList().FindIndex(static surface => surface.ActiveSelf);
            item.SetActive(false);
            // Going inactive must hide the surfaces again, otherwise one from an earlier turn
            // could be found first the next time.
            Assert.DoesNotContain(item.Children, static surface => surface.ActiveSelf);
            return shown;
        }
    }

    [Theory, InlineData(0), InlineData(60), InlineData(200)]
    public void A_liquid_is_level_however_its_glass_is_turned(float degrees)
    {
        var glass = Stage.Root.New("glass").At(Point.Centre, 100, 200);
        glass.Transform.EulerDegrees = new(0, 0, degrees);
        var liquid = glass.New("liquid").Fill().Add(new Panel { Material = new ShaderMaterial(Shaders.Get("Liquid")) });
        var level = glass.New("level").At(Point.Centre, 0, 0, 0, 30);
        level.Add<AlignRotationToWorld>();
        level.Add(new LiquidPlane { Renderer = liquid });
        Step();
        var plane = liquid.Material!.GetVector("_Plane");
        foreach (var point in new Vector2[] { new(0, 0), new(100, 0), new(30, 170) })
        {
            // The points count from the top left corner with Y downwards, while the object counts
            // from its centre with Y upwards. In a glass of 100 by 200 the point (0, 0) is
            // therefore (-50, 100).
            var seen = liquid.Transform.ToWorld(new(point.X - 50, 100 - point.Y, 0));
            // Put into the plane, a point must give its height in the world above the level.
            // Points on the surface give 0 at every angle of the glass.
            Assert.Equal(seen.Y - level.Transform.Position.Y, plane.X * point.X + plane.Y * point.Y + plane.W, 0.01f);
        }
    }

    [Fact]
    public void What_is_heard_in_a_place_follows_the_setting_whenever_it_is_seen()
    {
        var place = Stage.Root.New("place");
        place.Add(new AmbientSound { AudioClip = SoundClip.Make("hum", 1, static _ => 0) });
        var heard = new List<bool>();
        foreach (var isOn in new[] { true, false, true, true })
        {
            // The setting is changed while the place is hidden, so the sound has to look at it
            // when it is shown again. The row ends with two times true to cover a return without
            // any change.
            place.SetActive(false);
            Assert.False(place.Get<SoundSource>()!.IsPlaying);
            SoundManager.SetSoundOn(isOn);
            place.SetActive(true);
            Step(90);
            heard.Add(place.Get<SoundSource>()!.IsPlaying);
        }
        Assert.Equal([true, false, true, true], heard);
    }
}
