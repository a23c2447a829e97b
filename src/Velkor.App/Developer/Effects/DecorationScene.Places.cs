using System.Numerics;
using Material.Icons;
using Velkor.Art;
using Velkor.Audio;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>What fills a whole place with life.</summary>
public static partial class DecorationScene
{
    static Color[] Lit => [Theme.Current.Accent, Theme.Current.Warning, Theme.Current.Bad];

    static void FloatingLights(SceneObject place)
    {
        var lights = new RandomizedFloatingGraphicGroupController([.. Enumerable.Range(0, 12).Select(i =>
        {
            var light = place.New("Light").At(Point.Centre, 44, 44, 48 * (i % 6 - 2.5f), 48 * (i / 6 - 0.5f));
            light.Add(new Panel { Radius = 22, Color = Theme.Current.Accent });
            return light.Add(new RandomizedFloatingGraphic
            {
                StartAlpha = 0.3f, StartFadeTime = 0.5f, StartColor = Theme.Current.Accent, SpawnTimeMinMax = new(0, 2), BlinkTimeMinMax = new(0.6f, 2), HoldTimeMinMax = new(0, 0.5f),
                AlphaMaxes = [0.4f, 0.7f, 1], ScaleMinMax = new(0.3f, 1), Colors = Lit,
            });
        })]);
        var isOn = true;
        place.Pressable(() =>
        {
            isOn = !isOn;
            if (isOn) lights.Randomize();
            else lights.StopRandomize();
        }).Label = "Switch the lights";
    }

    static void Surfaces(SceneObject place)
    {
        var cards = new[] { -1, 1 }.Select(side =>
        {
            var card = place.New("Card").At(Point.Centre, 120, 168, 74 * side);
            card.Add(new SurfaceEffectsRandomizer
            {
                Surfaces = [.. Lit.Select(color =>
                {
                    var foil = new ShaderMaterial(Shaders.Get("Foil"));
                    foil.SetColor("_Light", color);
                    foil.SetColor("_Deep", Theme.Current.CardBack);
                    return card.New("Surface").Fill().Add(new Panel { Radius = Space.Half, Material = foil }).Owner;
                })],
            });
            return card;
        }).ToList();
        place.Pressable(() =>
        {
            foreach (var card in cards) card.SetActive(false);
            foreach (var card in cards) card.SetActive(true);
        }).Label = "Show the next";
    }

    static void Glass(SceneObject place)
    {
        var rocks = new MotionClip().Move("", MotionProperty.Turn, new Curve<Vector3>(new(0, 0, -35)).To(new(0, 0, 35), 1.6f, Easing.SineInOut).To(new(0, 0, -35), 3.2f, Easing.SineInOut));
        var glass = place.New("Glass").At(Point.Centre, 110, 170);
        glass.Add(new Animator { Graph = new AnimatorGraph().Add(new AnimatorState("rocks", rocks) { Loops = true }) });
        var inside = glass.New("Inside").Fill(Space.Half, Space.Half, Space.Half, Space.Half);
        inside.Add(new Mask { Radius = Space.SmallCorner });
        var liquid = inside.New("Liquid").Fill().Add(new Panel { Color = Theme.Current.Accent, Material = new ShaderMaterial(Shaders.Get("Liquid")) });
        var level = glass.New("Level").At(Point.Centre, 0, 0);
        level.Add<AlignRotationToWorld>();
        level.Add(new LiquidPlane { Renderer = liquid });
        glass.New("Rim").Fill().Add(new Panel { Color = Color.Clear, LineWidth = 4, LineColor = Theme.Current.Line, Radius = Space.Corner });
    }

    static void Ambience(SceneObject place)
    {
        var still = place.AddIcon(MaterialIconKind.FanOff, 120, Theme.Current.QuietText).Owner.At(Point.Centre, 120, 120);
        var fan = place.AddIcon(MaterialIconKind.Fan, 120, Theme.Current.Accent).Owner.At(Point.Centre, 120, 120);
        fan.SetActive(false);
        fan.Add(new RotationAnimation { Speed = 300 });
        // whole waves, so that it has no seam
        fan.Add(new AmbientSound { AudioClip = SoundClip.Make("Fan", 1, static at => 0.03 * Math.Sin(at * 110 * Math.Tau) * (1 + 0.4 * Math.Sin(at * 5 * Math.Tau))) });
        place.Pressable(() =>
        {
            still.SetActive(fan.ActiveSelf);
            fan.SetActive(!fan.ActiveSelf);
        }).Label = "Switch the fan";
    }

    static void BetweenEditions(SceneObject place)
    {
        var sheet = place.AddPaper().At(Point.Centre, 260, 140);
        sheet.Stacked(Axis.Vertical, 0, new Margins(Space.One)).Align = Point.Centre;
        var date = sheet.AddTitle("", align: TextAlign.Centre);
        sheet.Add(new Slanwick18Transition { DateText = date, UserNameText = sheet.AddText("", align: TextAlign.Centre).OneLine() });
        place.Pressable(() =>
        {
            sheet.SetActive(false);
            sheet.Transform.AnchoredPosition = new Vector2(0, -box.Y);
            sheet.SetActive(true);
            sheet.MoveTo(Vector2.Zero, 0.5f);
        }).Label = "Lay it down anew";
    }
}
