/*
 * Builds a developer page with six buttons and a masked stage on which the chosen celebration
 * plays. Fill puts six sequences into one place, all sharing one DirectorSetScene, and gives each
 * a map from keys to groups that ShowTemplates builds out of short timelines. A button resets the
 * show played before, remembers its own in the captured variable playing, hands it fresh data
 * through Init and starts it; a press on the stage then skips whatever playing holds. Group keys,
 * timeline keys and event names are plain strings, so the compiler notices no mismatch between a
 * template and the sequence that uses it.
 */
using System.Numerics;
using Velkor.Collectibles;
using Velkor.Customization;
using Velkor.Engine.Text;
using Velkor.Packs;
using Velkor.Redemption;
using Velkor.SetCollection;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>The celebrations that timelines play alone. A press on the stage is the person's press.</summary>
public static class ShowsScene
{
    /// <summary>
    /// Half of it, 490, has to hold what the templates place around the centre. The light in Ground
    /// is 900 high and so reaches 450 from there; the Mask on the stage cuts whatever goes further.
    /// </summary>
    const float StageHeight = 980;

    public static void Build(SceneObject root) => ContentArea.Page(root, static token => CardsScene.Fetch(0, token), Fill);

    static void Fill(SceneObject page, List<CollectibleModel> cards)
    {
        // their names find no room in one row
        var buttons = page.New("Shows").Asks(width: 0);
        buttons.Add(new GridGroup { Columns = 3, Cell = new(206, Space.Touch), Spacing = new(Space.One) });
        var stage = page.AddPanel("Stage", Color.Parse("#1A0A18")).Asks(height: StageHeight);
        stage.Add(new Mask { Radius = Space.Corner });
        // Scene, Show and Press are made in the order from back to front, so the backgrounds lie
        // behind the shows and the press area over both.
        var scene = stage.New("Scene").Fill().Add<DirectorSetScene>();
        scene.AddLayer("Back").Fill();
        var place = stage.New("Show").Fill();
        // Null until the first button is pressed, so an early press on the stage does nothing. The
        // press handler captures the variable and not its value, and therefore reaches the show
        // chosen last.
        DirectorSetSequence? playing = null;
        // above all, so that nothing shown takes a press for itself
        var press = stage.New("Press").Fill().Pressable(() => playing?.Skip());
        press.Label = "Press";
        // The words hang on the press area and not on the place of the shows, which keeps them
        // readable over a running show.
        var said = press.Owner.AddQuietText("Choose a show.", align: TextAlign.Centre);
        said.Owner.Bottom(44, Space.One);

        var theme = place.Add(new ThemeCelebrationSequence { Scene = scene, GroupMap = Map(("Theme_Campaign", ShowTemplates.Theme)) });
        var progress = place.Add(new CelebrationSummarySequence { Scene = scene, GroupMap = Map(("Scene", ShowTemplates.Ground), ("SetProgress", ShowTemplates.Progress)) });
        var trophies = place.Add(new TrophyCelebrationSequence { Scene = scene, GroupMap = Map(("Trophy", ShowTemplates.Trophy)) });
        var faces = place.Add(new CustomizationCelebrationSequence { Scene = scene, GroupMap = Map(("Avatar", ShowTemplates.Face)) });
        var packs = place.Add(new ContainerCelebrationSequence
        {
            Scene = scene, GroupMap = Map(("none", ShowTemplates.Pack), ("StatusFX", ShowTemplates.New), ("ParallelFX", ShowTemplates.Version), ("CollectibleFX", ShowTemplates.Burst)),
        });
        var money = place.Add(new CurrencyCelebrationSequence { Scene = scene, GroupMap = Map(("Coin", ShowTemplates.Coins), ("Gem", ShowTemplates.Gems)) });

        // Needs at least one card, since the plan reads cards[0] when the button is pressed. This
        // show starts with PlayTheme instead of Play, and EndTheme is chained in its callback so
        // that the end begins only once the theme has played.
        AddShow("Theme", theme, () => new ThemeCelebrationSequenceData(new CampaignThemeData("Campaign", URLs.GetSetCollectionImageUrl(cards[0].Set?.SetId), 3, IsFinal: true)),
            () => theme.PlayTheme(() => theme.EndTheme(() => { })));
        AddShow("Sets", progress, static () => new CelebrationSummaryData([Version("Sterling", 9), Version("Aurum", 14)], null));
        AddShow("Cups", trophies, static () => new TrophyCelebrationData([Cup("First set", "trophy-pe03"), Cup("Ten trades", "trophy-pe01")], null));
        AddShow("Faces", faces, static () => new CustomizationCelebrationData(new Dictionary<string, List<string>?> { ["avatar"] = Faces() }, null));
        // Cards 1 to 3 go into the first pack, 4 and 5 into the second. With fewer cards Take and
        // Skip just give shorter or empty packs. Three is also the number of places that
        // ShowTemplates.Pack makes.
        AddShow("Packs", packs, () => new ContainerCelebrationData([Pack(cards.Take(3)), Pack(cards.Skip(3).Take(2))], null));
        AddShow("Coins", money, static () => new CurrencyCelebrationData(1500, 25, null));

        // Builds each template under the scene's object and picks out the group that its builder
        // added, so every builder has to end by adding a DirectorSetSequenceGroup: the exclamation
        // mark only silences the compiler. Each key gets a list of one group, and two equal keys
        // in one call would make ToDictionary throw.
        IReadOnlyDictionary<string, IReadOnlyList<DirectorSetSequenceGroup>> Map(params (string Key, Action<SceneObject> Build)[] groups) =>
            groups.ToDictionary(static group => group.Key, group => (IReadOnlyList<DirectorSetSequenceGroup>)[scene.Owner.Template(group.Key, group.Build).Get<DirectorSetSequenceGroup>()!]);

        // The plan is a function so that each press makes new data, and play stands in for
        // show.Play where a show needs another start.
        void AddShow(string name, DirectorSetSequence show, Func<DirectorSetSequenceData> plan, Action? play = null) => buttons.AddButton(name, () =>
        {
            // The old show goes first, because all of them draw on the same scene and place.
            // Pressing the same button twice resets that show before it is set up again.
            playing?.Reset();
            playing = show;
            // Written before Init and the start, so that a show which ends at once still has the
            // last word with "over".
            said.Text = $"{name}: press the stage to go on.";
            show.Init(plan(), () => said.Text = $"{name}: over.", () => { });
            (play ?? show.Play)();
        }).Owner.Asks(0, flexibleWidth: 1);
    }

    /// <summary>
    /// The second argument is three less than what is owned: 9 gives 6, and 14 gives 11. Against
    /// the 14 there are to own, Sterling stays short and Aurum is full. Keep owned at 3 or more, or
    /// the earlier count falls below zero.
    /// </summary>
    static VariantProgressModel Version(string name, int owned) =>
        new(new VariantSummaryData { SetName = "Summer", SetImage = "set-pe27", WaveName = "Wave 1", VariantName = name, MaxCardCount = 14, OwnedCount = owned }, owned - 3);

    /// <summary>
    /// The image name serves as the Id too, so two cups in one show need different images to stay
    /// distinct.
    /// </summary>
    static TrophyModel Cup(string name, string image) => new(new TrophyDefinition { Id = image, DisplayName = name, Image = image });

    /// <summary>
    /// Gives at most two ids. Without Options the whole chain yields null, which becomes an empty
    /// list, so the plan for Faces never holds a null list.
    /// </summary>
    static List<string> Faces() => [.. CustomizationManager.Existing.Options?.GetAll<AvatarCustomizationDefinition>().Take(2).Select(static face => face.Id) ?? []];

    /// <summary>
    /// The spread runs the lazy Take or Skip query here, once. Both packs carry the same definition
    /// and differ only in their cards.
    /// </summary>
    static ContainerRedemptionSequenceData Pack(IEnumerable<CollectibleModel> cards) =>
        new([.. cards], ContainerRedemptionSequenceData.LooseCards) { Pack = new PackDefinitionModel { id = "pack", Name = "Pack", Image = "pack-pe311s" } };
}

/// <summary>The timelines of the shows, and what they move.</summary>
static class ShowTemplates
{
    static readonly Color gold = Color.Parse("#FFD27A");

    /// <summary>
    /// Unlike the other templates, this one hands its object over in Layers and not in ViewObjects.
    /// The layer has the same name, Back, as the one Fill adds to the scene; keep the two alike.
    /// </summary>
    public static void Ground(SceneObject item)
    {
        var layer = item.Fill().New("Back").Fill();
        var light = Hidden(layer.New("Light").At(Point.Centre, 900, 900));
        light.AddGlow(gold.WithAlpha(0.5f), 900, 900, Point.Centre);
        var lines = item.Add<DirectorSetMap>();
        Add(lines, "BGOpen", 0.4, light, Fade(0, 1));
        Add(lines, "BGClose", 0.3, light, Fade(1, 0));
        item.Add(new DirectorSetSequenceGroup { DirectorSetMap = lines, Layers = [layer] });
    }

    public static void Theme(SceneObject item)
    {
        var view = Hidden(item.Fill().New("Journey").Fill());
        // The fetcher sits on the same object as the Image, and the view below is given the
        // fetcher, not the image.
        var picture = view.New("Picture").At(Point.Centre, 560, 350, 0, 120).Add(new Image { Radius = Space.Corner }).Owner.Add<TextureFetchAsync>();
        // Both labels are empty here. The view holds them as the earlier and the current tier, 130
        // to either side of the middle.
        var (from, to) = (AddNumber(view, -130), AddNumber(view, 130));
        view.AddTitle("Journey complete", TypeSize.Headline, TextAlign.Centre).Owner.At(Point.Centre, 600, 80, 0, -330);
        view.Add(new CampaignCelebrationView { PreviousTierText = from, CurrentTierText = to, TextureFetch = picture });
        var lines = item.Add<DirectorSetMap>();
        Add(lines, "Intro", 1.2, view, Fade(0, 1), Grow(0.7f, 1));
        // Starts at scale 1, where Intro ends, and grows on to 1.4 while it fades, so nothing
        // jumps between the two timelines.
        Add(lines, "Complete", 0.8, view, Fade(1, 0), Grow(1, 1.4f));
        item.Add(new DirectorSetSequenceGroup { DirectorSetMap = lines, ViewObjects = [view] });
    }

    static Label AddNumber(SceneObject view, float x)
    {
        var number = view.AddTitle("", 120, TextAlign.Centre);
        number.Owner.At(Point.Centre, 200, 150, x, -190);
        return number;
    }

    public static void Progress(SceneObject item)
    {
        var view = Hidden(item.Fill().New("Version").Fill());
        var lines = item.Add<DirectorSetMap>();
        Add(lines, "Show", 0.5, view, Fade(0, 1), Grow(0.8f, 1));
        // Has no tracks: it only takes up its time, during which the view stays as Show left it.
        Add(lines, "Increment", 1.2, view);
        // Sets in at 1.1 and settles at 1, which gives a small bump at the end of the count.
        Add(lines, "Complete", 0.6, view, Grow(1.1f, 1));
        item.Add(new DirectorSetSequenceGroup { DirectorSetMap = lines, ViewObjects = [view] });
    }

    public static void Trophy(SceneObject item) => OneByOne(item, "Trophy");
    public static void Face(SceneObject item) => OneByOne(item, "Customization");

    /// <summary>
    /// The subject is the front part of the keys: "Trophy" gives TrophyShow, TrophyHide and the
    /// event TrophyShown, "Customization" the same three with its own name. InfoShow and InfoHide
    /// are shared. The info has its own hidden group because it comes and goes apart from the rig.
    /// </summary>
    static void OneByOne(SceneObject item, string subject)
    {
        var rig = Hidden(item.Fill().New("Rig").At(Point.Centre, 460, 460, 0, 100));
        rig.Add<CelebrationRig>();
        var info = Hidden(item.New("Info").At(Point.Centre, 600, 100, 0, -250));
        var title = info.AddTitle("", TypeSize.Headline, TextAlign.Centre);
        title.Owner.Fill();
        info.Add(new CelebrationInfoView { Title = title });
        var lines = item.Add<DirectorSetMap>();
        // The event comes at 1, after the fade (0.3) and the growth (0.5) are over, and before the
        // timeline ends at 1.5.
        Add(lines, subject + "Show", 1.5, rig, Fade(0, 1), Grow(0.4f, 1)).TimelineEvents = [new(subject + "Shown", 1)];
        Add(lines, subject + "Hide", 0.3, rig, Fade(1, 0));
        Add(lines, "InfoShow", 0.3, info, Fade(0, 1));
        Add(lines, "InfoHide", 0.3, info, Fade(1, 0));
        item.Add(new DirectorSetSequenceGroup { DirectorSetMap = lines, ViewObjects = [rig, info] });
    }

    public static void Pack(SceneObject item)
    {
        // The distance between two card places. Each is 380 wide, so 420 leaves a gap of 40, and
        // the three stand at 0, 420 and 840.
        const float Step = 420;
        var pack = Hidden(item.Fill().New("Pack").At(Point.Centre, 400, 600));
        pack.Add(new ContainerCelebrationModel { Wrapper = pack.AddPicture("Wrapper", 8, PictureCategory.Pack) });
        // Has no size of its own, so the places below count from the middle of the stage, and
        // moving the rig by one Step brings the next place there.
        var rig = Hidden(item.New("Cards").At(Point.Centre, 0, 0));
        rig.Add(new ContainerCelebrationRig { AttachPoints = [.. Enumerable.Range(0, 3).Select(i => rig.New("Place").At(Point.Centre, 380, 529, i * Step))] });
        var lines = item.Add<DirectorSetMap>();
        // The pack is fully seen at 0.3, held until 0.8 and gone at 1.1. The event at 0.9 falls
        // into its fading, so the first card is announced while the pack leaves.
        Add(lines, "ContainerOpen", 1.2, pack, new CurveTrack<SceneObject, float>("it", MotionProperty.Alpha, new Curve<float>(0).To(1, 0.3f).Hold(0.8f).To(0, 1.1f)), Grow(0.8f, 1.1f))
            .TimelineEvents = [new(ContainerCelebrationSequence.COLLECTIBLE_SHOWN_EVENT_KEY, 0.9)];
        // Slide(0, 0) looks idle but writes the position 0, which takes back the shift that an
        // earlier RigNext left behind.
        Add(lines, "RigShow", 0.4, rig, Fade(0, 1), Slide(0, 0));
        // The event comes at 0.4, just as the slide arrives.
        Add(lines, "RigNext", 0.5, rig, Slide(0, -Step)).TimelineEvents = [new(ContainerCelebrationSequence.COLLECTIBLE_SHOWN_EVENT_KEY, 0.4)];
        Add(lines, "RigHide", 0.3, rig, Fade(1, 0));
        item.Add(new DirectorSetSequenceGroup { DirectorSetMap = lines, ViewObjects = [pack, rig] });
    }

    public static void Coins(SceneObject item) => Amount(item, "coins-4");
    public static void Gems(SceneObject item) => Amount(item, "gems-4");

    /// <summary>
    /// The number is empty until the view writes the amount into it. The curves of Play are over by
    /// 0.5, and the rest of its 2.5 leaves time to read. BGClose is also a key in Ground, where it
    /// fades the light; here it fades the amount itself.
    /// </summary>
    static void Amount(SceneObject item, string picture)
    {
        var view = Hidden(item.Fill().New("Amount").Fill());
        view.AddThing(URLs.GetStoreProductImageUrl(picture), 460, 460, Point.Centre, 0, 100);
        var number = view.AddTitle("", 150, TextAlign.Centre);
        number.Owner.At(Point.Centre, 600, 170, 0, -250);
        view.Add(new CurrencyCelebrationView { AmountText = number });
        var lines = item.Add<DirectorSetMap>();
        Add(lines, "Play", 2.5, view, Fade(0, 1), Grow(0.6f, 1));
        Add(lines, "BGClose", 0.3, view, Fade(1, 0));
        item.Add(new DirectorSetSequenceGroup { DirectorSetMap = lines, ViewObjects = [view] });
    }

    public static void New(SceneObject item) => Sign(item, "New", static sign => sign.AddSticker("New", 180, Point.Centre, -170, 260));

    public static void Burst(SceneObject item) => Sign(item, "gold-burst", static sign => sign.AddGlow(gold, 700, 700, Point.Centre).Blend = Blend.Add);

    public static void Version(SceneObject item)
    {
        var band = Hidden(item.Fill().New("Version").At(Point.Centre, 420, 24, 0, -330));
        band.Add(new ContainerCollectibleFx { TintGroup = [band.Add(new Panel { Radius = 12 })] });
        var lines = item.Add<DirectorSetMap>();
        // One timeline for each version known while the page is built, under the version's name,
        // so every version needs one. All of them show the same band. Without a manager the loop
        // runs over nothing and the group has no timelines.
        foreach (var version in CollectibleManager.Instance?.Parallels?.Values ?? []) Add(lines, version.Name!, 0.6, band, Fade(0, 1));
        item.Add(new DirectorSetSequenceGroup { DirectorSetMap = lines, ViewObjects = [band] });
    }

    /// <summary>
    /// The key names both the object and its only timeline. That timeline also hides the sign again
    /// (in by 0.15, held to 0.7, gone at 1), so no second one is needed for the end.
    /// </summary>
    static void Sign(SceneObject item, string key, Action<SceneObject> build)
    {
        var sign = Hidden(item.Fill().New(key).Fill());
        build(sign);
        var lines = item.Add<DirectorSetMap>();
        Add(lines, key, 1, sign, new CurveTrack<SceneObject, float>("it", MotionProperty.Alpha, new Curve<float>(0).To(1, 0.15f).Hold(0.7f).To(0, 1)), Grow(1.6f, 1));
        item.Add(new DirectorSetSequenceGroup { DirectorSetMap = lines, ViewObjects = [sign] });
    }

    /// <summary>
    /// Every part that a timeline shows starts at alpha 0, or it would be seen before its turn.
    /// Gives the item back so that the call can wrap the line that makes it.
    /// </summary>
    static SceneObject Hidden(SceneObject item)
    {
        item.Add<Group>().Alpha = 0;
        return item;
    }

    /// <summary>
    /// Each track names its target "it", and Bind ties that name to the given object; a track with
    /// another name would stay unbound. The set is stored under the key, replacing an earlier one
    /// with the same key, and returned so that the caller can add events.
    /// </summary>
    static DirectorSet Add(DirectorSetMap lines, string key, double length, SceneObject target, params ReadOnlySpan<TimelineTrack> tracks)
    {
        var player = lines.Owner.New(key).Add(new TimelinePlayer { Duration = length });
        foreach (var track in tracks) player.Add(track);
        player.Bind("it", target);
        return lines.DirectorSets[key] = player.Owner.Add(new DirectorSet { Director = player });
    }

    /// <summary>
    /// Fade takes 0.3, Slide 0.4 and Grow 0.5. A timeline that uses one must last at least as long,
    /// or it stops before the end value; BGClose, with 0.3 for a Fade, has nothing to spare.
    /// </summary>
    static CurveTrack<SceneObject, float> Fade(float from, float to) => new("it", MotionProperty.Alpha, new Curve<float>(from).To(to, 0.3f));
    static CurveTrack<SceneObject, float> Grow(float from, float to) => new("it", MotionProperty.Scale, new Curve<float>(from).To(to, 0.5f, Easing.CubicOut));
    static CurveTrack<SceneObject, Vector2> Slide(float from, float to) => new("it", MotionProperty.Position, new Curve<Vector2>(new(from, 0)).To(new(to, 0), 0.4f, Easing.CubicOut));
}
