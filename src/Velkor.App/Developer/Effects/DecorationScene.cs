using System.Numerics;
using Material.Icons;
using Velkor.Art;
using Velkor.Audio;
using Velkor.Core.Art;
using Velkor.Device;
using Velkor.Effects;
using Velkor.Engine.Text;
using Velkor.Pooling;
using Velkor.Timeline;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>The small things that make a place alive, each in a box of its own: copy from here what a screen needs.</summary>
public static partial class DecorationScene
{
    static readonly Vector2 box = new(327, 240);
    static readonly Color gold = Color.Parse("#FFD27A"), lime = Color.Parse("#C8F04B"), red = Color.Parse("#F2542D");

    public static void Build(SceneObject root)
    {
        var page = root.AddScrollingPage();
        page.AddTitle("Decoration", TypeSize.Headline);
        var grid = page.New("Boxes").Add(new GridGroup { Cell = box + new Vector2(0, 44), Spacing = new(Space.Two), Align = Point.Top, CentersLastRow = true }).Owner;
        Add(grid, "Glint on a frame", Glint);
        Add(grid, "Comet on a spline", Comet);
        Add(grid, "Bars", static place => place.Add(Bars()).Play());
        Add(grid, "Compass", Compass);
        Add(grid, "Lights in any order", Lights);
        Add(grid, "What it does next is chance", Moods);
        Add(grid, "Orbits", Orbits);
        Add(grid, "Typed name", TypedName);
        Add(grid, "Heading in four colours", Heading);
        Add(grid, "Slides in", static place => place.AddIcon(MaterialIconKind.CardsOutline, 120, gold).Owner.At(Point.Centre, 120, 120).Add(new SlideInAnimation { From = SlideInAnimation.Side.Bottom }));
        Add(grid, "Badge that keeps to a card", Badge);
        Add(grid, "Hold it", Held);
        Add(grid, "On one timeline: press", OnTimeline);
        Add(grid, "Heard when shown: press", HeardWhenShown);
        Add(grid, "Twinkles", static place => place.New("Stars").Fill().Add(new Particles
        {
            Area = box * 0.8f, Rate = 5, Speed = 0, Life = new(0.8f, 2), Size = new(14, 44), Blend = Blend.Add, Color = gold, Sizes = new Curve<float>(0).To(1, 0.5f, Easing.QuadraticOut).To(0, 1, Easing.QuadraticIn),
        }));
        Add(grid, "One colour after the other", Tints);
        Add(grid, "One of several, in turn", Rounds);
        Add(grid, "Seen while heard: press", Bell);
        Add(grid, "Hum that swells: press", Hum);
        Add(grid, "Coins that come back: press", Coins);
        Add(grid, "Lights anywhere: press", FloatingLights);
        Add(grid, "Surfaces in turn: press", Surfaces);
        Add(grid, "Level in its glass", Glass);
        Add(grid, "Heard while it is seen: press", Ambience);
        Add(grid, "Between two editions: press", BetweenEditions);
    }

    static void Add(SceneObject grid, string name, Action<SceneObject> build)
    {
        var cell = grid.New(name);
        cell.AddQuietText(name, align: TextAlign.Centre).Owner.Bottom(36);
        var place = cell.AddPanel("Place").Fill(0, 0, 0, 44);
        place.Add(new Mask { Radius = Space.Corner });
        build(place.New("Content").Fill());
    }

    static void Glint(SceneObject place)
    {
        place.New("Frame").Fill(40, 40, 40, 40).Add(new Panel { Color = Color.Clear, LineWidth = 4, LineColor = gold.WithAlpha(0.4f), Radius = 4 });
        var tracers = new List<PointTracerTransitionController>();
        var half = box / 2 - new Vector2(42);
        foreach (var (from, to) in new[] { (new Vector2(-1, -1), new Vector2(1, 1)), (new Vector2(1, 1), new Vector2(-1, -1)) })
        {
            var glint = place.New("Glint").At(Point.Centre, 6, 80);
            var shine = glint.Add(new Panel { Color = Color.White.WithAlpha(0), Radius = 3, Blend = Blend.Add });
            tracers.Add(glint.Add(new PointTracerTransitionController
            {
                Transition = new PointTracerTransition(glint, from * half, new Vector2(from.X, to.Y) * half, to * half) { Speed = 420, CornerAngleInfluence = 40, FillData = [new(1, 1, Easing.SineInOut)] },
                FloatTransitions = [new GraphicAlphaTransition(shine) { StartData = [new(0.2f, 1)], EndData = [new(0.2f, 0)] }],
                Vector2Transitions = [new RectScaleTransition(glint, new(1, 0.2f)) { StartData = [new(0.3f, Vector2.One)], EndData = [new(0.3f, new(1, 0.2f))] }],
            }));
        }
        place.Add(new RandomizedTransitionController { TransitionControllers = tracers, DisplayMinMax = new(0.4f, 2), DisplayImmediately = true });
    }

    static void Comet(SceneObject place)
    {
        var head = place.New("Comet").At(Point.Centre, 20, 20);
        head.Add(new Panel { Color = Color.White, Radius = 10 });
        var tail = place.New("Tail").Fill().Add(new Particles { Emitter = head, Rate = 90, Blend = Blend.Add, Color = gold, Life = new(0.3f, 0.9f), Speed = new(0, 40), Size = new(10, 34) });
        var goal = place.New("Goal").At(Point.Centre, 0, 0).AddIcon(MaterialIconKind.Star, 56, gold).Owner;
        place.Add(new ParticleSplineFollower
        {
            Spline = new Spline([new(-130, -80), new(-60, 110), new(30, -110), new(110, 60)]), FollowObject = head, EndObject = goal.Parent, Easing = Easing.SineInOut,
            OnEndJourney = () => tail.Emit(40),
        });
    }

    static GraphRandomizer Bars() => new()
    {
        BarTemplate = static bar => bar.At(Point.Centre, 14, 90).Add(new Panel { Color = lime, Radius = 4 }).Transform.Pivot = Point.Bottom,
        Vertical = true, Count = 11, Spacing = 24, MinMaxValue = new(0.1f, 1), StartValue = 0.1f,
    };

    static void Compass(SceneObject place)
    {
        place.New("Dial").At(Point.Centre, 180, 180).Add(new Panel { Color = Color.Clear, LineWidth = 4, LineColor = gold, Radius = 90 });
        var needle = place.New("Needle").At(Point.Centre, 10, 150);
        needle.New("North").Top(75).Add(new Panel { Color = red, Radius = 5 });
        needle.New("South").Bottom(75).Add(new Panel { Color = Color.White, Radius = 5 });
        needle.Add<RectCompassRandomizer>();
    }

    static void Lights(SceneObject place)
    {
        var flash = new MotionClip().Move("", MotionProperty.Color, new Curve<Color>(gold.WithAlpha(0.15f)).To(gold, 0.1f).To(gold.WithAlpha(0.15f), 0.9f, Easing.QuadraticOut));
        var graph = new AnimatorGraph().Add(new AnimatorState("dark")).Add(new AnimatorState("flash", flash)).OnTrigger("flash", "flash");
        var row = place.New("Lights").Fill(24, 24, 24, 24).Add(new GridGroup { Cell = new(36, 36), Spacing = new(12), Align = Point.Centre, CentersLastRow = true }).Owner;
        var lights = new List<Animator>();
        for (var i = 0; i < 20; i++)
        {
            var light = row.New("Light");
            light.Add(new Panel { Color = gold.WithAlpha(0.15f), Radius = 18 });
            lights.Add(light.Add(new Animator { Graph = graph }));
        }
        place.Add(new RandomizedAnimatorGroup { Animators = lights, Trigger = "flash", TriggerTimeMinMax = new(0.02f, 0.2f), MinRepeatTime = 1 });
    }

    static void Moods(SceneObject place)
    {
        var chance = new TriggerRandomizer(TriggerRandomizer.Mode.DoNotRepeatLast, ("hop", 2), ("look", 1), ("roll", 1));
        var hop = new MotionClip().Move("", MotionProperty.Position, new Curve<Vector2>(Vector2.Zero).To(new(0, 50), 0.2f, Easing.QuadraticOut).To(Vector2.Zero, 0.3f, Easing.BounceOut));
        var look = new MotionClip().Move("", MotionProperty.Position, new Curve<Vector2>(Vector2.Zero).To(new(-40, 0), 0.4f).To(new(40, 0), 1.2f).To(Vector2.Zero, 1.6f));
        var roll = new MotionClip().Move("", MotionProperty.Turn, new Curve<Vector3>(Vector3.Zero).To(new(0, 0, 360), 0.9f, Easing.CubicInOut));
        var graph = new AnimatorGraph().Add(new AnimatorState("choose") { Entered = chance.Enter });
        foreach (var (name, clip) in new[] { ("hop", hop), ("look", look), ("roll", roll) }) graph.Add(new AnimatorState(name, clip) { Next = "choose" }).OnTrigger(name, name);
        place.AddIcon(MaterialIconKind.EmoticonHappyOutline, 110, lime).Owner.At(Point.Centre, 110, 110).Add(new Animator { Graph = graph });
    }

    static void Orbits(SceneObject place)
    {
        place.New("Sun").At(Point.Centre, 44, 44).Add(new Panel { Color = gold, Radius = 22 });
        FollowOrbitDisplay.Make(place, 60, "", 1, lime, 80);
        FollowOrbitDisplay.Make(place, 100, "", 2, red, -35);
    }

    static void TypedName(SceneObject place)
    {
        var lines = new[] { 24f, -24f }.Select(y => place.New("Line").At(Point.Centre, box.X, 48, 0, y).Add(new Label { FontSize = TypeSize.Title, Align = TextAlign.Centre, Color = gold })).ToArray();
        var typer = place.Add(new TextTyper { TextFieldGroups = [[lines[0]], lines], AppendText = "▏", FixedTime = 1.6f, TypesWhenEnabled = true });
        typer.SetText("Celestine", "Valcin");
    }

    static void Heading(SceneObject place)
    {
        var title = place.AddTitle("Legends", TypeSize.Headline, TextAlign.Centre, Color.White);
        title.Owner.At(Point.Centre, 230, 72);
        title.Material = new GradientColor(gold, lime, red, gold).ToMaterial();
    }

    static void Held(SceneObject place)
    {
        var star = place.AddIcon(MaterialIconKind.Star, 110, gold).Owner.At(Point.Centre, 110, 110);
        var sparks = place.New("Sparks").At(Point.Centre, 0, 0).Add(new Particles { Duration = 0.4f, Rate = 200, Blend = Blend.Add, Color = gold, Life = new(0.3f, 0.9f), Speed = new(60, 260), Size = new(8, 26) });
        var swell = new AnimatorGraph().Add(new AnimatorState("swell", new MotionClip().Move("", MotionProperty.Scale, new Curve<float>(1).To(1.5f, 0.15f).To(1, 0.6f, Easing.BackOut))));
        var all = place.Add(new CompositeEffect
        {
            Effects = [place.Add(new ParticleEffect { Emitter = sparks }), star.Add(new AnimationEffect { AnimationToPlay = star.Add(new Animator { Graph = swell }) })],
        });
        place.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        place.Add(new PressedEffectTrigger { Effect = all, HoldTime = 0.3f });
    }

    static void OnTimeline(SceneObject place)
    {
        var star = place.AddIcon(MaterialIconKind.Star, 110, lime).Owner.At(Point.Centre, 110, 110);
        var graph = new AnimatorGraph().Add(new AnimatorState("rest"))
            .Add(new AnimatorState("jump", new MotionClip().Move("", MotionProperty.Scale, new Curve<float>(1).To(1.4f, 0.2f).To(1, 0.5f, Easing.BackOut)))).OnTrigger("jump", "jump");
        var sparks = new ParticleTrack("sparks") { Clips = { new TimelineClip(0.3, 0.5) } };
        var jumps = new AnimatorTrack("jumps") { Clips = { new ValueClip<NameId>(0, 0.7, "jump"), new ValueClip<NameId>(0.8, 0.7, "jump") } };
        var sound = new AudioTrack("sound") { Clips = { new TimelineClip(0, 1.5) { EaseOut = 0.3 } } };
        var player = place.Add(new TimelinePlayer()).Add(sparks).Add(jumps).Add(sound)
            .Add(new EventTrack().At(0.3, static () => VibrationManager.Instance?.Vibrate(1)));
        var spray = place.New("Sparks").At(Point.Centre, 0, 0).Add(new Particles { Rate = 160, Blend = Blend.Add, Color = lime, Life = new(0.3f, 0.8f), Speed = new(80, 240), Size = new(8, 24) });
        spray.Stop();
        player.Bind(sparks, spray);
        player.Bind(jumps, star.Add(new Animator { Graph = graph }));
        player.Bind(sound, place.New("Sound").Add(new SoundSource { Clip = Sounds.Make(Sound.Tear, 0, 0) }));
        place.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        place.Add(new PressedEffectTrigger { Effect = place.Add(new TimelinePlayerEffect { TimelinePlayer = player }) });
    }

    static void HeardWhenShown(SceneObject place)
    {
        var star = place.AddIcon(MaterialIconKind.Star, 110, red).Owner.At(Point.Centre, 110, 110);
        star.SetActive(false);
        star.Add(new AudioTrigger { AudioClip = Sounds.Make(Sound.Flip, 0, 0), Plays = AudioTrigger.AutoPlay.OnEnabled, FadeOutOnDisable = true });
        place.Pressable(() => star.SetActive(!star.ActiveSelf)).Label = "Show it";
    }

    static void Tints(SceneObject place)
    {
        var tints = new MotionClip().Move("", MotionProperty.Color, new Curve<Color>(gold).To(red, 1).To(lime, 2).To(gold, 3));
        var disc = place.New("Disc").At(Point.Centre, 120, 120);
        disc.Add(new Panel { Color = gold, Radius = 60 });
        disc.Add(new Animator { Graph = new AnimatorGraph().Add(new AnimatorState("tints", tints) { Loops = true }) });
    }

    /// <summary>Stars that come for a moment, each at its turn and never two of one colour in a row. A press rings, now high and now low.</summary>
    static void Rounds(SceneObject place)
    {
        var stars = new[] { gold, lime, red }.Select((color, index) => place.Add(new InstantiateObjectEffect
        {
            ObjectToInstantiate = place.Template($"Star {index}", star => star.AddIcon(MaterialIconKind.Star, 80, color).Owner.At(Point.Centre, 80, 80, 90 * (index - 1))), Parent = place, LifeTime = 0.6f,
        })).ToList();
        var turns = place.Add(new RandomEffect { Effects = stars, Nonrepeatable = true });
        place.Add(new LoopedEffect { Effect = place.Add(new DelayedEffect { Effect = turns, Delay = 0.2f }), LoopDelay = 0.3f, PlayOnCreate = true });
        place.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        place.Add(new PressedEffectTrigger { Effect = place.Add(new RandomSoundEffect { RandomClips = [Sounds.Make(Sound.Slot, 0, 0), Sounds.Make(Sound.Slot, 4, 0)], Nonrepeatable = true }) });
    }

    static void Bell(SceneObject place)
    {
        var bell = place.Template("Bell", static bell =>
        {
            bell.AddIcon(MaterialIconKind.Bell, 120, gold).Owner.At(Point.Centre, 120, 120);
            bell.Add(new SoundEffect { Clip = Sounds.Make(Sound.Till, -7, 0) });
        });
        place.Add(new Panel { Color = gold.WithAlpha(0.06f), CatchesPointer = true });
        place.Add(new PressedEffectTrigger { Effect = place.Add(new InstantiateEffect { ObjectToInstantiate = bell, Parent = place }) });
    }

    /// <summary>Only while the configuration allows it.</summary>
    static void Hum(SceneObject place)
    {
        var hum = place.Add(new SoundFadeEffect { Clip = Sounds.Make(Sound.Till, -7, 0), FadeOutDuration = 0.3f });
        var allowed = place.Add(new EffectInterrupter { Effect = hum, PrimaryKey = ConfigSection.Celebrations, SecondaryKey = "hums", DefaultValue = true });
        place.Add(new Panel { Color = lime.WithAlpha(0.06f) });
        place.AddIcon(MaterialIconKind.VolumeHigh, 110, lime).Owner.At(Point.Centre, 110, 110);
        place.Pressable(() =>
        {
            if (hum.IsPlaying) allowed.Stop();
            else allowed.Play();
        }).Label = "Hum";
    }

    /// <summary>No more coins are made than fall at once.</summary>
    static void Coins(SceneObject place)
    {
        var store = place.New("Idle").Fill();
        store.SetActive(false);
        var coin = place.Template("Coin", static coin => coin.At(Point.Top, 40, 40).Add(new Panel { Color = gold, Radius = 20 }));
        var pool = place.Add(new SceneObjectPool { Storage = store, Template = coin, MaxPoolCount = 6 });
        place.Add(new Panel { Color = gold.WithAlpha(0.06f) });
        place.Pressable(() => RoutineManager.Start(async token =>
        {
            var falling = pool.GetSceneObject(place);
            falling.At(Point.Top, 40, 40, AppRun.Current.NextRandom(-120, 120));
            await Tween.Run(0.9, Easing.BounceOut, way => falling.Transform.AnchoredPosition = falling.Transform.AnchoredPosition with { Y = -way * (box.Y - 40) }, token);
            pool.Live()?.ReturnToPool(falling);
        })).Label = "Drop a coin";
    }

    static void Badge(SceneObject place)
    {
        place.Transform.Perspective = 700;
        var card = place.New("Card").At(Point.Centre, 120, 168);
        card.Add(new Panel { Color = gold, Radius = 8 });
        card.Add<GyroRotation>();
        var badge = place.New("Badge").At(Point.Centre, 40, 40);
        badge.Add(new Panel { Color = red, Radius = 20 });
        place.Add(new MeshTracker { Tracked = card, Marker = badge, Anchor = Point.TopRight, ClampX = true });
    }
}
