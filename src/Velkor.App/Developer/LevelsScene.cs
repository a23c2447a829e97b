/*
 * Builds a page on which one leading level drives several small demonstrations. The slider sets
 * the level at once, while the two buttons send it to its ends over the transition time. Each
 * demonstration makes its own panel, creates followers for the things in it and registers them
 * with the leader through AddSynchrony, after which the leader alone moves them. The leader must
 * therefore exist before any panel is built, and a follower that is not registered, directly or
 * through a junction, stays still.
 */
using System.Numerics;
using Material.Icons;
using Velkor.Art;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>One level that sizes, colours, words and motions follow. The slider leads it, the buttons bring it to either end.</summary>
public static class LevelsScene
{
    static readonly Color gold = Color.Parse("#FFD27A"), red = Color.Parse("#F2542D");

    public static void Build(SceneObject root)
    {
        var page = root.AddScrollingPage(Space.Two);
        page.AddTitle("Levels", TypeSize.Headline);
        // The leader shows nothing itself, so it asks for no room in the page's layout.
        var lead = page.New("Lead").Asks(0, 0).Add(new TransitionEnhanceable { TransitionTime = 0.6 });
        // Immediate, because the slider already gives each step in between; a transition of 0.6
        // seconds would lag behind the finger.
        page.AddSlider("Level", 0, level => lead.Enhance(level, immediate: true));
        var ends = page.AddRow();
        AddButton(ends, "Small", () => lead.Minimize());
        AddButton(ends, "Large", () => lead.Maximize());
        AddLooks(page, lead);
        AddMotion(page, lead);
        AddWays(page, lead);
        AddCovered(page, lead);
    }

    /// <summary>
    /// All ask for width 0 and the same flexible share, so the buttons of a row come out equally
    /// wide whatever their words.
    /// </summary>
    static void AddButton(SceneObject row, string name, Action pressed) => row.AddButton(name, pressed).Owner.Asks(0, flexibleWidth: 1);

    static void AddLooks(SceneObject page, Enhanceable lead)
    {
        var panel = page.AddPanel("Looks");
        panel.Stacked(Axis.Vertical, Space.One, new Margins(Space.Two));
        var words = panel.AddTitle("", align: TextAlign.Centre);
        lead.AddSynchrony(panel.Add(new TextEnhanceable { Label = words, MinTerm = "Common/No", MaxTerm = "Common/Yes" }));
        var row = panel.AddRow().Asks(height: 96);
        var spread = row.Add(new LayoutGroupEnhanceable { Group = row.Get<StackGroup>()! });
        // The tiles have flexible widths, so a wider gap makes them narrower while the row keeps
        // its width.
        spread.AddInput(GroupProperty.Spacing, 0, Space.Four);
        lead.AddSynchrony(spread);
        for (var i = 0; i < 3; i++) row.AddPanel($"Tile {i}", gold).Asks(0, 96, flexibleWidth: 1);
        // Tiles are found by their place in the row, so this must come after the loop that makes
        // them: the first changes colour, the third fades from 1 to 0.2.
        lead.AddSynchrony(panel.Add(new ColorEnhanceable { Target = row.Children[0].Get<Panel>()!, MinColor = gold, MaxColor = red }));
        lead.AddSynchrony(panel.Add(new AlphaEnhanceable { Target = row.Children[2], Value = new(1, 0.2f) }));
    }

    /// <summary>The level is how far the star has come; at its end the wheel begins to turn.</summary>
    static void AddMotion(SceneObject page, Enhanceable lead)
    {
        var place = page.AddPanel("Motion").Asks(height: 160);
        // The curve's time runs from 0 to 1 like the level. At 0.5 the star is at (0, 40), the top
        // of its arc; at either end it is at height -30.
        var path = new MotionClip().Move("", MotionProperty.Position, new Curve<Vector2>(new(-220, -30)).To(new(0, 40), 0.5f, Easing.SineInOut).To(new(220, -30), 1, Easing.SineInOut));
        // The state takes its progress from the float of the same name, so the clip is placed by
        // that value and not by the clock. Both spellings must agree.
        var graph = new AnimatorGraph().AddFloat("progress").Add(new AnimatorState("path", path) { Progress = "progress" });
        var star = place.AddIcon(MaterialIconKind.Star, 70, gold).Owner.At(Point.Centre, 70, 70);
        lead.AddSynchrony(place.Add(new AnimationEnhanceable { Animator = star.Add(new Animator { Graph = graph }) }));
        var wheel = place.AddIcon(MaterialIconKind.Cog, 70).Owner.At(Point.TopRight, 70, 70, -Space.One, -Space.One).Add(new RotationAnimation());
        lead.AddSynchrony(place.Add(new EnableToggleEnhanceable { Component = wheel, EnabledAtExactValue = true }));
    }

    /// <summary>The same level leads to one of two movements.</summary>
    static void AddWays(SceneObject page, Enhanceable lead)
    {
        var place = page.AddPanel("Ways").Asks(height: 160);
        var tile = place.New("Tile").At(Point.Centre, 80, 80);
        tile.Add(new Panel { Color = gold, Radius = 8 });
        // Both write to the same rectangle, so neither is registered with the leader itself; only
        // the junction is, and it passes the level on to one of them.
        var (grows, turns) = (place.Add(new RectTransformEnhanceable { Rect = tile.Transform }), place.Add(new RectTransformEnhanceable { Rect = tile.Transform }));
        grows.AddInput(RectProperty.Width, 80, 400);
        turns.AddInput(RectProperty.Rotation, 0, 180);
        // The order counts: state 0 is growing and state 1 is turning, which are the numbers the
        // switch below sends.
        var junction = place.Add(new EnhanceableJunction { StateEnhanceables = [grows, turns] });
        lead.AddSynchrony(junction);
        var ways = place.Add(new EnhanceableSwitch { Junctions = [junction] });
        page.AddSwitch("Turns instead of growing", false, isOn => ways.SetState(isOn ? 1 : 0));
    }

    /// <summary>A list that holds still while something lies over it.</summary>
    static void AddCovered(SceneObject page, Enhanceable lead)
    {
        var place = page.AddPanel("Covered").Asks(height: 240);
        var list = place.New("List").Fill(Space.One, Space.One, Space.One, Space.One).Scrolls();
        list.Content!.Stacked(Axis.Vertical, Space.Half);
        // The content takes the height of its lines, so it can outgrow the view and leave
        // something to scroll.
        list.Content!.GetOrAdd<ContentFitter>().Vertical = Fit.Preferred;
        for (var i = 1; i <= 12; i++) list.Content!.AddText($"Line {i}");
        lead.AddSynchrony(place.Add(new ScrollRectEnhanceable { ScrollView = list }));
        var cover = place.AddPanel("Cover", Color.Black.WithAlpha(0.5f)).Top(80);
        cover.AddText("The list holds still", align: TextAlign.Centre).Owner.Fill();
        // Cover and list follow the same leader, so the list is held in step with the cover's
        // coming and going.
        lead.AddSynchrony(place.Add(new ActiveToggleEnhanceable { ToggleObject = cover }));
    }
}
