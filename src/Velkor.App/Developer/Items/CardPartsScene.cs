/*
 * Shows the smaller helpers that give parts of cards and packs their look, one section after
 * another. Up to four cards of different versions feed the key tables and the variants; the
 * sections on packs, shaders and effects use fixed samples. Each section builds its own objects
 * and then applies values directly, by buttons and sliders, or in a routine when something has to
 * load first. No state passes between the sections.
 */
using System.Numerics;
using Velkor.Art;
using Velkor.Collectibles;
using Velkor.Core.PropertyField;
using Velkor.Engine.Text;
using Velkor.Packs;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>The smaller means by which a part of a card or pack gets its look: by a table, by variants, by a part of a picture, by a value of its shader.</summary>
public static class CardPartsScene
{
    const float Row = 72;

    static readonly Color gold = Color.Parse("#FFD27A"), red = Color.Parse("#F2542D"), night = Color.Parse("#241A4A");

    public static void Build(SceneObject root) => ContentArea.Page(root, static token => CardsScene.Fetch(0, token), Fill);

    static void Fill(SceneObject page, List<CollectibleModel> cards)
    {
        // The same few cards give both the rows and the entries of the tables, so every row finds
        // its own version in them.
        var some = cards.DistinctBy(static card => card.ParallelId).Take(4).ToList();
        page.AddTitle("By a table");
        foreach (var card in some) AddMapped(page, card, some);
        page.AddTitle("Variants");
        AddVariants(page, some);
        page.AddTitle("A part of a picture");
        AddPacks(page);
        page.AddTitle("A value of a shader");
        AddShaded(page);
        page.AddTitle("The options of an effect");
        AddEffect(page);
    }

    /// <summary>The version colours the strip, and the boost says which star stands beside it.</summary>
    static void AddMapped(SceneObject page, CollectibleModel card, List<CollectibleModel> all)
    {
        var row = page.AddPanel("Card").Asks(height: Row);
        // Takes 64 of the 72 off one side, which leaves a strip 8 high.
        var strip = row.New("Strip").Fill(0, 0, 0, Row - 8).Add<Panel>();
        var dot = row.New("Dot").At(Point.Left, 40, 40, Space.One).Add<Image>();
        row.AddText($"{card.FullName}, {card.Parallel?.Name}").Owner.Fill(Space.Two + 40, 0, 3 * Row);
        // Gives ×1.0, ×1.5 and ×2.0 on one spot. All are switched off below, so that only the one
        // the map picks is seen.
        var stars = Enumerable.Range(0, 3).Select(i => row.AddSticker($"×{1 + i * 0.5f:0.0}", 110, Point.Right, -Space.One)).ToList();
        foreach (var star in stars) star.SetActive(false);
        var (colors, dots) = (new KeyTable<Color>(), new KeyTable<Picture>());
        foreach (var one in all)
        {
            colors.With(one.ParallelId ?? "", one.Parallel?.Color ?? gold);
            // A full disc stands for a boost above 1, a ring for the rest.
            dots.With(one.ParallelId ?? "", CardFieldsScene.DrawDisc(one.Parallel?.Color ?? gold, isFull: one.CalculatedBoost > 1));
        }
        row.Add(new KeyColorMap { KeyMapped = KeyMapping.Parallel, Lookup = colors, TargetGraphics = [strip] }).Apply(card);
        row.Add(new KeySpriteMap { KeyMapped = KeyMapping.Parallel, Lookup = dots, TargetImages = [dot] }).Apply(card);
        // The keys are the boosts as text. One that is not listed, such as 1.2, falls to
        // DefaultObjects and so to the first star.
        row.Add(new KeySceneObjectMap
        {
            KeyMapped = KeyMapping.Boost, DefaultObjects = [stars[0]],
            Lookup = new KeyTable<IReadOnlyList<SceneObject>>().With("1", [stars[0]]).With("1.5", [stars[1]]).With("2", [stars[2]]),
        }).Apply(card);
    }

    /// <summary>One place looks otherwise for each version.</summary>
    static void AddVariants(SceneObject page, List<CollectibleModel> cards)
    {
        var place = page.AddPanel("Variant").Asks(height: 2 * Row);
        var text = place.AddTitle("", align: TextAlign.Centre);
        text.Owner.Fill();
        var (round, slanted) = (place.New("Round").At(Point.Left, 60, 60, Space.Two), place.New("Slanted").At(Point.Left, 60, 60, Space.Two));
        round.Add(new Panel { Radius = 30, Color = gold });
        // The turn is on a tile inside the holder, so the holder itself stays straight. A square
        // of 44 measures about 62 from corner to corner, close to the 60 of its place.
        slanted.New("Tile").At(Point.Centre, 44, 44).Add(new Panel { Color = red }).Owner.Transform.EulerDegrees = new Vector3(0, 0, 45);
        // One set of views serves all variants. A variant brings its own text and colour, but
        // writes them into these same objects.
        var (words, tint) = (place.Add(new CollectibleVariantViewText { TextFields = [text] }), place.Add(new CollectibleVariantViewGraphicColor { Graphics = [text] }));
        var signs = new[] { round, slanted }.Select(sign => place.Add(new CollectibleVariantViewObjectToggle { Objects = [sign] })).ToArray();
        var hop = new MotionClip().Move("", MotionProperty.Scale, new Curve<float>(1).To(1.2f, 0.15f).To(1, 0.4f, Easing.BackOut));
        var graph = new AnimatorGraph().Add(new AnimatorState("still")).Add(new AnimatorState("hop", hop)).OnTrigger("still", "still").OnTrigger("hop", "hop");
        var moved = place.Add(new CollectibleVariantViewAnimator { Animator = text.Owner.Add(new Animator { Graph = graph }) });
        var controller = place.Add<CollectibleVariantController>();
        place.Pressable(controller.Activate).Label = "Let it hop";
        // Each variant is listed under its version's name, the value that Show passes in. The sign
        // alternates: variants 0 and 2 get the round one, 1 and 3 the slanted one.
        var field = place.Add(new CollectibleVariantControllerPropertyField
        {
            Controller = controller,
            Variants = [.. cards.Select((card, i) => (card.Parallel?.Name ?? "", new CollectibleVariantSettings(
                new() { Text = [$"Variant {card.Parallel?.Name}"], Colors = [card.Parallel?.Color ?? gold], AnimationTriggers = ["still", "hop"] }, words, tint, moved, signs[i % 2])))],
        });
        var next = 0;
        Show();
        page.AddButton("Next variant", Show);

        // Goes round: with four cards the fifth call shows the first again.
        void Show() => _ = field.SetValue(cards[next++ % cards.Count].GetPropertyFieldValue(CollectibleModel.Property.Parallel_Name));
    }

    static void AddPacks(SceneObject page)
    {
        var row = page.AddRow().Asks(height: 280);
        var address = URLs.GetFullSizePackImageUrl("pack-pe311s")!;
        // The same pack twice, once as a whole by its address and once as a part. The type of the
        // entry also picks the checker below.
        foreach (var shown in new object[] { address, new PicturePart(address, 0.25f, 0.5f, 0.5f, 0.4f) })
        {
            var place = row.New("Pack").Asks(200, 280);
            var image = place.Add(new Image { Mode = ImageMode.Fit });
            var (field, print) = (place.Add(new PackImagePropertyField { Pack = place.Add<TextureFetchAsync>() }), new ShaderMaterial(Shaders.Get("Print")));
            // the same picture, once as it is seen and once as a shader has it
            AlphaChecker checker = shown is string ? place.Add(new MaskableGraphicAlphaChecker { Graphics = [image] }) : place.Add(new MaterialAlphaChecker { Materials = [print], Property = "_Face" });
            var said = row.AddQuietText("");
            RoutineManager.Start(async _ =>
            {
                await field.SetValue(shown);
                // The row may have been taken down while the picture loaded.
                if (place.Live() is null) return;
                // The material must have the picture before Check, as MaterialAlphaChecker looks
                // at _Face. The setting is disposed only at the end of the block, after the check.
                using var seen = new TextureShaderSetting("_Face", image.Picture);
                seen.SetValue(print);
                said.Live()?.Text = checker.Check() ? "One sees through it somewhere" : "One sees through it nowhere";
            });
        }
    }

    static void AddShaded(SceneObject page)
    {
        // All buttons and sliders of this section write to this one material, so their changes add
        // up until another control overwrites the same value.
        var look = new ShaderMaterial(Shaders.Get("Foil"));
        look.SetVector("_Tilt", Vector2.Zero);
        look.SetColor("_Light", gold);
        look.SetColor("_Deep", night);
        var place = page.New("Foil").Asks(height: 400);
        place.Add(new Panel { Radius = 24, Material = look });
        var redder = new ColorShaderSetting("_Light", red);
        var deeper = new ColorAdjustableShaderSetting("_Deep", night, gold);
        var moved = place.Add(new AnimateMaterialProperty { Property = "_Light", Graphics = [place.Get<Panel>()!], ColorValue = gold });
        var buttons = page.AddRow();
        AddButton("Red", () => Write(putBack: false));
        AddButton("Back", () => Write(putBack: true));
        AddButton("Glow", () =>
        {
            // Goes back to white first, so that each press glows from white to gold and does not
            // start where the last one ended.
            moved.ColorValue = Color.White;
            place.GetOrAdd<Motions>().Start(moved, AnimateMaterialProperty.Tint, gold, 1.5f);
        });
        // Reads the present value at each press, so it counts on from wherever the Cut slider or
        // Plain has left it.
        AddButton("Facets", () => new FloatShaderSetting("_Seed", look.GetFloat("_Seed") + 1).SetValue(look));
        // Resets the cut and the tilt only; the colours stay as they are.
        AddButton("Plain", () =>
        {
            new IntShaderSetting("_Seed", 0).SetValue(look);
            new VectorShaderSetting("_Tilt", Vector4.Zero).SetValue(look);
        });
        // The slider's 0 to 1 runs between the two ends: a cut of 0.5 gives 3, and a lean of 0.5,
        // the middle of the easing, gives (0, 0.2).
        var (leans, turns) = (new VectorAdjustableShaderSetting("_Tilt", new(-1, 0, 0, 0), new(1, 0.4f, 0, 0)) { Easing = Easing.SineInOut }, new FloatAdjustableShaderSetting("_Seed", 0, 6));
        page.AddSlider("Depth", 0, value => deeper.SetValue(look, value));
        page.AddSlider("Lean", 0.5f, value => leans.SetValue(look, value));
        page.AddSlider("Cut", 0, value => turns.SetValue(look, value));

        void AddButton(string name, Action pressed) => buttons.AddButton(name, pressed).Owner.Asks(0, flexibleWidth: 1);

        void Write(bool putBack)
        {
            // Red keeps the colour it finds and then writes its own; Back writes the kept one and
            // keeps nothing new. That is why both use the same setting object.
            redder.InitializeSetting(useOriginalValue: putBack, cacheOriginalValueOnSet: !putBack);
            redder.SetValue(look);
        }
    }

    /// <summary>What the data of an effect says chooses what its template does.</summary>
    static void AddEffect(SceneObject page)
    {
        var place = page.New("Effect").Asks(height: 300);
        var (view, foil) = (VfxView.Over(place, VfxPlaces.UIFront), place.New("Foil").Fill());
        // The options are matched by AttributeKey. "mood" steers two things: warm gives the seed 3
        // and a red light, cold the seed 7 and, having no entry in SetterList, the default gold.
        // "day" passes only for a true bool, so a missing value gives night.
        var effect = foil.Add(new CollectibleVfx
        {
            AttributesSequence =
            [
                new VfxAttributeShaderControl(CollectibleVfx.MaterialOptions.SurfaceMaterial,
                [
                    new ShaderGroupSetter(new ShaderVectorSetter("_Tilt") { Value = Vector4.Zero, AttributeKey = "tilt" },
                        new ShaderStringSelectionFloatSetter("_Seed") { Value = 0, AttributeKey = "mood", FloatList = new Dictionary<string, float> { ["warm"] = 3, ["cold"] = 7 } }),
                    new ShaderStringSelectionSetter("mood")
                    {
                        SetterList = new Dictionary<string, BaseShaderSetter> { ["warm"] = new ShaderColorSetter("_Light") { Value = red } }, DefaultSetter = new ShaderColorSetter("_Light") { Value = gold },
                    },
                    new ShaderPassFailSetter("day", static value => value is true) { SuccessSetter = new ShaderColorSetter("_Deep") { Value = gold }, FailSetter = new ShaderColorSetter("_Deep") { Value = night } },
                ]),
            ],
        }).Cover(CollectibleVfx.MaterialOptions.SurfaceMaterial, new ShaderMaterial(Shaders.Get("Foil")), foil.Add(new Panel { Radius = 24 }));
        var row = page.AddRow();
        // The tilt is given as text, two numbers with a comma, for the vector setter above.
        AddButton("Warm", new() { ["mood"] = "warm", ["tilt"] = "0.4,0.3" });
        AddButton("By day", new() { ["mood"] = "cold", ["day"] = true });
        AddButton("Plain", []);
        Show([]);

        void AddButton(string name, Dictionary<string, object?> options) => row.AddButton(name, () => Show(options)).Owner.Asks(0, flexibleWidth: 1);

        // Every press sets the same effect up again with other options. SetActive waits for
        // Initialize, so the effect is not switched on before its options are in.
        void Show(Dictionary<string, object?> options) => RoutineManager.Start(async token =>
        {
            await effect.Initialize(view, null, new VfxDataModel(VfxViewData.Front, new CollectibleVfxDefinitionModel("foil", 1, attributeValues: options)), token);
            effect.SetActive(VfxViewData.Front, true);
        });
    }
}
