/*
 * Tests the parts from which the look of a card is put together: variants, tables that map a card
 * to a colour, shader settings, an animated material value and a check for transparency. Each test
 * builds only the objects it needs and reads the result from labels, panels or materials. Several
 * of them set a value twice or in a certain order, because these parts remember what they found or
 * wrote before.
 */
using System.Numerics;
using SkiaSharp;
using Velkor.Art;
using Velkor.Collectibles;
using Velkor.Core.PropertyField;
using Velkor.Engine;

namespace Velkor.App.Tests.DisplayableItems;

public sealed class CardPartTests : AppRunTest
{
    static readonly Color red = new(1, 0, 0), blue = new(0, 0, 1);

    static CollectibleModel Card(double boost) => new(new UnopenableCollectibleDefinitionDTO { CalculatedBoost = boost }, "me");

    [Fact]
    public void One_variant_is_seen_at_a_time_and_a_hidden_one_moves_once_it_is_seen()
    {
        var place = Stage.Root.New("place");
        var text = place.New("text").Add<Label>();
        var (first, second) = (place.New("first"), place.New("second"));
        // The jump sets the scale to a constant 2 on the animator's own object, so a scale of 2
        // proves that this state was played.
        var graph = new AnimatorGraph().Add(new AnimatorState("rest")).Add(new AnimatorState("jump", new MotionClip().Move("", MotionProperty.Scale, new Curve<float>(2)))).OnTrigger("jump", "jump").OnTrigger("rest", "rest");
        var animator = second.Add(new Animator { Graph = graph });
        // This text view is shared by both variants, while each has its own toggle. That is why
        // the last text stays when no variant is chosen.
        var words = place.Add(new CollectibleVariantViewText { TextFields = [text] });
        var controller = place.Add<CollectibleVariantController>();
        var field = place.Add(new CollectibleVariantControllerPropertyField
        {
            Controller = controller,
            Variants =
            [
                ("A", new(new() { Text = ["one"] }, words, place.Add(new CollectibleVariantViewObjectToggle { Objects = [first] }))),
                ("B", new(new() { Text = ["two"], AnimationTriggers = ["rest", "jump"] }, words, place.Add(new CollectibleVariantViewObjectToggle { Objects = [second] }),
                    second.Add(new CollectibleVariantViewAnimator { Animator = animator }))),
            ],
        });
        (string, bool, bool) Show(string? key)
        {
            Assert.True(field.SetValue(key).IsCompletedSuccessfully);
            return (text.Text, first.ActiveSelf, second.ActiveSelf);
        }

        Assert.Equal(("one", true, false), Show("A"));
        Assert.Equal(("two", false, true), Show("B"));
        // Activating while the second object is hidden leaves its animator nothing to play on. The
        // triggers have to wait until the object is seen, and two steps later the scale is 2.
        second.SetActive(false);
        controller.Activate();
        second.SetActive(true);
        Step(2);
        Assert.Equal(2, second.Transform.Scale.X);
        Assert.Equal(("two", false, false), Show(null));
        // Shows B once more, so that the unknown key has something to hide and is not judged by
        // what null left behind.
        Assert.Equal(("two", false, true), Show("B"));
        Assert.Equal(("two", false, false), Show("unknown"));
    }

    /// <summary>
    /// 30 lies 5 from 25 and 20 from 50, so 25 is chosen. 37.5 is exactly between them and goes to
    /// the lower key, and 90 lies beyond the table and takes its last key, 50.
    /// </summary>
    [Theory]
    [InlineData(30, "25")]
    [InlineData(37.5, "25")]
    [InlineData(90, "50")]
    public void A_boost_chooses_what_lies_next_to_it(double boost, string expected)
    {
        var panel = Stage.Root.New("panel").Add<Panel>();
        // 0 and 50 share a colour, so only the key tells them apart; the colour tells whether 25
        // was applied.
        var map = panel.Owner.Add(new KeyColorMap { KeyMapped = KeyMapping.Boost, TargetGraphics = [panel], Lookup = new KeyTable<Color>().With("0", red).With("25", blue).With("50", red) });
        Assert.Equal(expected, map.GetKey(Card(boost)));
        map.Apply(Card(boost));
        Assert.Equal(expected == "25" ? blue : red, panel.Color);
    }

    [Fact]
    public void A_card_that_a_table_does_not_know_keeps_its_look()
    {
        var panel = Stage.Root.New("panel").Add(new Panel { Color = blue });
        // The card was made without a league, and the table knows only "A", so no colour is
        // applied.
        panel.Owner.Add(new KeyColorMap { KeyMapped = KeyMapping.League, TargetGraphics = [panel], Lookup = new KeyTable<Color>().With("A", red) }).Apply(Card(0));
        Assert.Equal(blue, panel.Color);
    }

    [Fact]
    public void A_setting_puts_back_what_it_found_and_an_adjustable_one_follows_its_curve()
    {
        var material = new ShaderMaterial(new Shader("white", "half4 main(float2 p) { return half4(1); }"));
        material.SetColor("_Light", blue);
        var setting = new ColorShaderSetting("_Light", red);
        // The first call to SetValue remembers the blue it finds. The second finds red and must
        // not take that for the original, or blue could not be put back below.
        setting.InitializeSetting(useOriginalValue: false, cacheOriginalValueOnSet: true);
        setting.SetValue(material);
        setting.SetValue(material);
        Assert.Equal(red, material.GetColor("_Light"));
        setting.InitializeSetting(useOriginalValue: true, cacheOriginalValueOnSet: false);
        setting.SetValue(material);
        Assert.Equal(blue, material.GetColor("_Light"));

        new FloatAdjustableShaderSetting("_Scale", 0, 1) { Easing = Easing.BackOut }.SetValue(material, 0.5f);
        // BackOut overshoots: halfway it stands at about 1.09, which is beyond the end of the
        // range from 0 to 1 and must not be cut off.
        Assert.Equal(1.09f, material.GetFloat("_Scale"), 0.01f);
        // Without an easing a quarter of the way from 0 to 4 is 1 in each component.
        new VectorAdjustableShaderSetting("_Place", Vector4.Zero, new(4)).SetValue(material, 0.25f);
        Assert.Equal(Vector4.One, material.GetVector("_Place"));
    }

    [Fact]
    public void A_moved_value_is_written_only_when_it_changes()
    {
        var material = new ShaderMaterial(new Shader("white", "half4 main(float2 p) { return half4(1); }"));
        var moved = Stage.Root.New("moved").Add(new AnimateMaterialProperty { Property = "_Scale", Materials = [material] });
        moved.FloatValue = 3;
        // The material is changed behind the component's back. Setting 3 again leaves this 1 in
        // place, which shows that an equal value is not written.
        material.SetFloat("_Scale", 1);
        moved.FloatValue = 3;
        Assert.Equal(1, material.GetFloat("_Scale"));
        moved.FloatValue = 4;
        Assert.Equal(4, material.GetFloat("_Scale"));
    }

    [Fact]
    public void A_picture_that_can_be_seen_through_is_remembered_until_the_check_is_reset()
    {
        var image = Stage.Root.New("image").Add(new Image { Picture = Picture.Draw(2, 2, static canvas => canvas.Clear(SKColors.Red)) });
        var checker = image.Owner.Add(new MaskableGraphicAlphaChecker { Graphics = [image] });
        Assert.False(checker.Check());
        image.Picture = Picture.Draw(2, 2, static canvas => canvas.Clear(SKColors.Transparent));
        Assert.True(checker.Check());
        // Only the transparent picture is remembered; the opaque red one checked before it is not.
        Assert.Single(checker.GetTextures());
        image.Picture = null;
        // The image has no picture now, so this answer comes from what was remembered. After the
        // reset the same image gives false.
        Assert.True(checker.Check());
        checker.ResetCheck();
        Assert.False(checker.Check());
    }
}
