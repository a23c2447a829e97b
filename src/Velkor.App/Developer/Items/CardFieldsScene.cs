/*
 * Shows how single properties of a card drive texts, pictures, toggles, motions, effects and
 * counters. The Add methods build one part each and mostly register their property fields in the
 * shared evaluator group, values; the look of a version comes from tables keyed by its name. Next
 * picks a card and gives it to whole, which feeds step: the fields get their values first, then
 * the count and the meter run. The theme behind the meter and the effects take no part in that
 * group, so Next sets them itself.
 */
using System.Numerics;
using SkiaSharp;
using Velkor.Collectibles;
using Velkor.Core.Art;
using Velkor.Core.PropertyField;
using Velkor.Engine.Text;
using Velkor.Redemption;
using Velkor.UI;
using static Velkor.Collectibles.CollectibleModel;

namespace Velkor.Developer;

/// <summary>The ways in which one value of a card steers a part of its look. A press shows how the next card has it.</summary>
public static class CardFieldsScene
{
    /// <summary>
    /// Half is the width of a text line. Less 64, it is also what the bar in AddMoved gains from
    /// empty to full.
    /// </summary>
    const float Height = 96, Half = 320;

    static readonly Color gold = Color.Parse("#FFD27A"), night = Color.Parse("#241A4A");

    public static void Build(SceneObject root) => ContentArea.Page(root, static token => CardsScene.Fetch(0, token), Fill);

    static void Fill(SceneObject page, List<CollectibleModel> all)
    {
        // One card for each version, and not always the first, so that the persons differ too: the
        // group with index 3 and 2 cards gives its card 3 % 2 = 1. The remainder keeps the index
        // inside small groups.
        var cards = all.GroupBy(static card => card.ParallelId).Select(static (same, index) => same.ElementAt(index % same.Count())).ToList();
        // The names become keys in the tables below, hence DistinctBy. A card without a version
        // counts under the empty name, in gold.
        var versions = cards.Select(static card => (Name: card.Parallel?.Name ?? "", Color: card.Parallel?.Color ?? gold)).DistinctBy(static version => version.Name).ToList();
        var values = page.Add<PropertyFieldEvaluatorGroup<Property>>();
        var steps = page.New("Steps").Asks(0, 0);
        var show = steps.Add<SequenceActionGroup>();
        // the values are there before anything moves
        var step = steps.Add(new SequenceActionPropertyFieldEvaluator<Property> { PropertyEvaluator = values, Action = show });
        // Takes a whole card as its value and passes it to step, so one SetValue reaches every
        // field registered in values.
        var whole = steps.Add(new SequenceActionEvaluatorPropertyField<Property> { SequenceActionPropertyFieldEvaluator = step });
        var next = 0;
        AddTexts(page, values, versions);
        AddPictures(page, values, versions);
        AddFlags(page, values);
        AddMoved(page, values, versions);
        var showEffects = AddEffects(page, versions);
        // The step above already holds show, but its actions exist only now, as AddCount and
        // AddMeter make them. They must be set before the first Next.
        show.SetActions(AddCount(page, values, steps), AddMeter(page, steps, out var theme));
        // Made after everything that Next uses, then moved, so its place on the page does not
        // follow the order of making.
        page.AddButton("Next card", Next, ButtonLook.Main).Owner.MoveToBack();
        Next();

        void Next()
        {
            // Stops the run of the card before, which could otherwise go on counting towards the
            // old values.
            step.Cancel();
            // Uses next before the line below raises it, so theme and card share one number: the
            // third of 8 cards gives 2 of 8. The remainder starts again after the last card and
            // needs at least one.
            _ = theme.SetValue(new CampaignThemeModel("", next % cards.Count, cards.Count));
            var card = cards[next++ % cards.Count];
            _ = whole.SetValue(card);
            _ = step.Execute();
            // The effects load on their own routine, so the texts and counters do not wait for
            // them.
            RoutineManager.Start(_ => showEffects(card));
        }
    }

    /// <summary>Two places beside each other.</summary>
    static (SceneObject Left, SceneObject Right) AddPlaces(SceneObject page, float height = Height)
    {
        var row = page.AddRow().Asks(height: height);
        return (row.AddPanel("Left").Asks(0, height, flexibleWidth: 1), row.AddPanel("Right").Asks(0, height, flexibleWidth: 1));
    }

    /// <summary>
    /// Lines are 44 high, so two of them at 22 and -22 touch without overlapping.
    /// </summary>
    static Label AddLine(SceneObject place, float above = 0)
    {
        var line = place.AddTitle("", align: TextAlign.Centre).OneLine();
        line.Owner.At(Point.Centre, Half, 44, 0, above);
        return line;
    }

    static void AddTexts(SceneObject page, PropertyFieldEvaluatorGroup<Property> values, List<(string Name, Color Color)> versions)
    {
        var (typed, cut) = AddPlaces(page);
        // All three lie in one panel: a short name uses the single line in the middle, a long one
        // the pair. SingleLineMaxCharacters decides between them, and the typer has each choice as
        // a group of its own.
        var (single, first, second) = (AddLine(typed), AddLine(typed, 22), AddLine(typed, -22));
        var typer = typed.Add(new TextTyper { TextFieldGroups = [[single], [first, second]], FixedTime = 0.6f, TypesWhenEnabled = true });
        values.Show(Property.Name_Full, typed.Add(new SplitLineTextPropertyField
        {
            SingleLineTextField = single, Line1TextField = first, Line2TextField = second, SingleLineMaxCharacters = 14, TextTyper = typer,
        }));
        values.Show(Property.Name_Full, cut.Add(new TextSplitterPropertyField { Delimeter = " ", TextFields = [AddLine(cut, 22), AddLine(cut, -22)] }));

        var (words, meant) = AddPlaces(page);
        var row = words.AddRow(Space.Half).Fill(Space.One, 0, Space.One);
        // The template makes a new label under the parent it is given, and the row lays the labels
        // out.
        values.Show(Property.Team_Name, row.Add(new TextTemplatePropertyField { Template = static parent => parent.AddText("", TypeSize.Small, gold) }));
        // Only the first version is in the table; the others fall back to DefaultValue. There must
        // be at least one version.
        var said = new KeyTable<string>().With(versions[0].Name, "Everybody has it");
        values.Show(Property.Parallel_Name, meant.Add(new TextStringMapPropertyField { Text = AddLine(meant), DefaultValue = "Few have it", Lookup = said }));
    }

    static void AddPictures(SceneObject page, PropertyFieldEvaluatorGroup<Property> values, List<(string Name, Color Color)> versions)
    {
        var (face, print) = AddPlaces(page, 260);
        var image = face.New("Face").Fill(Space.One, Space.One, Space.One, Space.One).Add(new Image { Mode = ImageMode.Fit });
        values.Show(Property.Image_FrontSmall, face.Add(new TextureFetchPropertyField { TextureSetters = [image] }));
        var sheet = print.New("Print").At(Point.Centre, 156, 228).Add(new Panel { Material = new ShaderMaterial(Shaders.Get("Print")) });
        // Here the picture goes into the shader's _Face and not into an Image. The fetcher
        // therefore sits on an object without size, as only the panel with the material shows the
        // result.
        values.Show(Property.Image_FrontNormal, print.Add(new MaterialTextureFetchPropertyField
        {
            Material = sheet.Material!, ShaderPropertyName = "_Face", TextureFetchAsync = print.New("Fetched").At(Point.Centre, 0, 0).Add<TextureFetchAsync>(),
        }));

        var (dots, foil) = AddPlaces(page);
        var (disc, strip) = (dots.New("Disc").At(Point.Left, 64, 64, Space.Two).Add<Image>(), dots.New("Strip").At(Point.Right, 180, 24, -Space.Two).Add(new Panel { Radius = 12 }));
        // Three tables with the same keys. The three fields at the end all listen to
        // Parallel_Name, so disc, strip and foil change together.
        var (pictures, colors, looks) = (new KeyTable<Picture>(), new KeyTable<Color>(), new KeyTable<ShaderMaterial>());
        foreach (var (name, color) in versions)
        {
            pictures.With(name, DrawDisc(color, isFull: true));
            colors.With(name, color);
            looks.With(name, MakeFoil(color));
        }
        values.Show(Property.Parallel_Name, dots.Add(new ImageSpriteMapPropertyField { Images = [disc], Lookup = pictures }));
        values.Show(Property.Parallel_Name, dots.Add(new GraphicColorMapPropertyField { Graphics = [strip], Lookup = colors }));
        values.Show(Property.Parallel_Name, foil.Add(new MaterialMapPropertyField { Graphics = [foil.New("Foil").Fill().Add(new Panel { Radius = Space.Corner })], Lookup = looks }));
    }

    /// <summary>
    /// Makes a new material at each call, so that a colour set on one version's foil does not reach
    /// the others.
    /// </summary>
    static ShaderMaterial MakeFoil(Color light)
    {
        var look = new ShaderMaterial(Shaders.Get("Foil"));
        look.SetVector("_Tilt", Vector2.Zero);
        look.SetColor("_Light", light);
        look.SetColor("_Deep", night);
        return look;
    }

    /// <summary>
    /// The ring's line is 6 wide around a radius of 27, so it reaches 30 and stays inside the 32 of
    /// the picture. Colour parts run from 0 to 1 and are cut, not rounded: 0.5 becomes 127.
    /// CardPartsScene draws with this as well.
    /// </summary>
    internal static Picture DrawDisc(Color color, bool isFull) => Picture.Draw(64, 64, canvas =>
    {
        var (r, g, b) = ((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255));
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(r, g, b), IsStroke = !isFull, StrokeWidth = 6 };
        canvas.DrawCircle(32, 32, 27, paint);
    });

    /// <summary>Whether the person on the card plays now, and how much the card helps.</summary>
    static void AddFlags(SceneObject page, PropertyFieldEvaluatorGroup<Property> values)
    {
        var (plays, helps) = AddPlaces(page);
        // Both lines lie on the same spot, and the toggle below shows one of them at a time.
        var (yes, no) = (AddLine(plays), AddLine(plays));
        (yes.Text, no.Text) = ("Plays this season", "Rests this season");
        values.Show(Property.Scoring_Active, plays.Add(new ObjectTogglePropertyField { ShowIfTrue = [yes.Owner], ShowIfFalse = [no.Owner] }));
        values.Show(Property.Scoring_Active, plays.Add(new TextMaterialTogglePropertyField { TextMaterialToggles = [new(yes, MakeFoil(gold), null)] }));
        var lamp = helps.New("Lamp").At(Point.Left, 64, 64, Space.Two).Add<Image>();
        values.Show(Property.Scoring_Active, helps.Add(new SpriteTogglePropertyField { ImageToggles = [new(lamp, DrawDisc(gold, isFull: true), DrawDisc(gold, isFull: false))] }));
        // A boost of exactly 1 shows no sticker; 1.5 does.
        values.Show(Property.Scoring_Boost, helps.Add(new NumericObjectTogglePropertyField
        {
            Evaluation = new(ComparisonType.GreaterThan, 1), ToggleObjects = [helps.AddSticker("Boosts", 110, Point.Right, -Space.Two)],
        }));
    }

    /// <summary>The rarer the version, the longer the bar; and each version moves in its own way, at once and when it is pressed.</summary>
    static void AddMoved(SceneObject page, PropertyFieldEvaluatorGroup<Property> values, List<(string Name, Color Color)> versions)
    {
        var (bar, star) = AddPlaces(page);
        var line = bar.New("Line").At(Point.Left, 0, 24, Space.Two);
        line.Add(new Panel { Color = gold, Radius = 12 });
        var level = bar.Add<Enhanceable>();
        // A share of 0 leaves a bar 24 wide, 0.5 gives 152 and 1 gives 280. The 24 keeps the
        // rounded ends whole even at zero.
        level.OnEnhance.Add(share => line.Transform.SetWidth(24 + share * (Half - 64)));
        // Both clips end where they look as they began, this one at scale 1 and the next after a
        // full turn, so they can be played again and again.
        var swell = new MotionClip().Move("", MotionProperty.Scale, new Curve<float>(1).To(1.5f, 0.15f).To(1, 0.5f, Easing.BackOut));
        var spin = new MotionClip().Move("", MotionProperty.Turn, new Curve<Vector3>(Vector3.Zero).To(new Vector3(0, 0, 360), 0.7f, Easing.CubicOut));
        var graph = new AnimatorGraph().Add(new AnimatorState("rest")).Add(new AnimatorState("swell", swell)).Add(new AnimatorState("spin", spin)).OnTrigger("swell", "swell").OnTrigger("spin", "spin");
        var animator = star.AddSticker("★", 80, Point.Centre).Add(new Animator { Graph = graph });
        var pressed = new AnimatorTriggerGroup(animator);
        var (levels, triggers, later) = (new KeyTable<float>(), new KeyTable<string>(), new KeyTable<IReadOnlyList<NameId>>());
        foreach (var (index, (name, _)) in versions.Index())
        {
            // Spreads the versions evenly from 0 to 1: four give 0, 0.33, 0.67 and 1. Max keeps a
            // single version from dividing by zero, and its 1f keeps the division from being one
            // of whole numbers.
            levels.With(name, index / Math.Max(1f, versions.Count - 1));
            triggers.With(name, index % 2 == 0 ? "swell" : "spin");
            // The opposite of the line above: a version that swells when it is set spins when
            // pressed. Each list has one entry, which Play(0) below asks for.
            later.With(name, [index % 2 == 0 ? "spin" : "swell"]);
        }
        values.Show(Property.Parallel_Name, bar.Add(new EnhanceableValueMapPropertyField { Enhanceable = level, Lookup = levels }));
        values.Show(Property.Parallel_Name, star.Add(new AnimatorTriggerPropertyField { Animator = animator, Lookup = triggers }));
        values.Show(Property.Parallel_Name, star.Add(new AnimatorTriggerGroupMapPropertyField { AnimatorTriggerGroup = pressed, Lookup = later }));
        star.Pressable(() => pressed.Play(0)).Label = "Move it";
    }

    /// <summary>The version says which effect lies on the picture, and the picture where it can be seen.</summary>
    static Func<CollectibleModel, Task> AddEffects(SceneObject page, List<(string Name, Color Color)> versions)
    {
        var place = page.New("Effects").Asks(height: 260).AddPanel("Face", night).At(Point.Centre, 186, 260);
        // The two fields below both change this one object: the first its data, the second its
        // picture. The returned function reads the result from brought.Data.
        var brought = place.Add(new EmbeddedVfx { EmbeddedVfxData = Effect("foil", gold) });
        var effects = new KeyTable<VfxDataModelInitializer>();
        foreach (var (index, (name, color)) in versions.Index()) effects.With(name, Effect(index % 2 == 0 ? "foil" : "sticker", color));
        var chosen = place.Add(new EmbeddedVfxMapPropertyField { EmbeddedVfx = brought, Lookup = effects });
        var masked = place.Add(new EmbeddedVfxPicturePropertyField { EmbeddedVfxList = [brought] });
        var (controller, views) = (new VfxController(), new VfxViewData(new VfxViewData.VfxViewDetails(VfxViewData.Front, VfxView.Over(place, VfxPlaces.UIFront))));
        return async card =>
        {
            // Takes the last card's effect away first, so that nothing old lies on the new face
            // while the picture loads.
            controller.Cleanup();
            // the mask belongs to the effect that was chosen before
            await chosen.SetValue(card.Parallel?.Name);
            // Without a picture there is no effect for this card. The place may also have gone
            // during the waiting, and then nothing may be added to it.
            if (!(await masked.SetValue(card.GetPropertyFieldValue(Property.Image_FrontSmall))).Success || place.Live() is null) return;
            await controller.AddEmbedded(views, card, brought.Data!);
            controller.SetActive(VfxViewData.Front, true);
        };

        static VfxDataModelInitializer Effect(string id, Color color) =>
            new([VfxViewData.Front], [VfxPlaces.UIFront], [id]) { Colors = new Dictionary<VfxColorDataKey, Color> { [VfxColorDataKey.Primary] = color } };
    }

    /// <summary>Counts the points of those who play.</summary>
    static SequenceActionToggle AddCount(SceneObject page, PropertyFieldEvaluatorGroup<Property> values, SceneObject steps)
    {
        var points = page.AddTitle("", TypeSize.Headline, TextAlign.Centre);
        var count = steps.Add(new SequenceActionIncrementCountTransition { TextField = points, Duration = 1, DecimalCount = 1 });
        var ifPlaying = steps.Add(new SequenceActionToggle { Action = count });
        // Sets what the count goes to, while the field below decides whether it runs at all. The
        // caller gets the toggle and not the count, so the count can only run through it.
        values.Show(Property.Scoring_SeasonPoints, page.Add(new SequenceActionIncrementCountPropertyField { ActionTransition = count }));
        values.Show(Property.Scoring_Active, page.Add(new SequenceActionTogglePropertyField { ActionToggle = ifPlaying }));
        return ifPlaying;
    }

    /// <summary>Fills as far as one has come, which another model knows.</summary>
    static SequenceActionMeterProgress AddMeter(SceneObject page, SceneObject steps, out PropertyField theme)
    {
        var progress = steps.Add(new SequenceActionMeterProgress { Meter = ComplexMeter.Make(page), Duration = 0.6 });
        // This group is typed by the theme's properties and cannot join the one for cards. The
        // wrapper below makes it a single field, which Next feeds with a theme.
        var values = steps.Add<PropertyFieldEvaluatorGroup<CampaignThemeModel.Property>>()
            .Show(CampaignThemeModel.Property.Progress_OverTime, steps.Add(new MeterProgressPropertyField { MeterProgressAction = progress }));
        theme = steps.Add(new EvaluatorGroupWrapperPropertyField<CampaignThemeModel.Property> { PropertyEvaluator = values });
        return progress;
    }
}
