/*
 * Checks the scene of tilting cards with a pointer: hovering makes a card lean, its button still
 * works while it leans, and dragging on a card scrolls the list. The lean of each Tilting
 * component is read directly.
 */
using System.Numerics;
using Velkor.Developer;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Developer;

public sealed class TiltSceneTests : AppTest
{
    /// <summary>
    /// The test framework makes a new instance for each test, so this preparation runs before
    /// either scene is opened.
    /// </summary>
    public TiltSceneTests() => AppSetup.Prepare("Pellan");

    [Fact]
    public void Buttons_on_tilted_cards_are_pressed_where_they_are_seen()
    {
        App.Open("Tilt");
        var button = App.Find(Role.Button, "Collect Owl");
        var card = button.Object.GetAbove<Tilting>()!;
        Assert.Equal(0, card.Lean.Length());
        button.Hover();
        App.Wait(1);
        Assert.InRange(card.Lean.Y, -0.9f, -0.5f);
        // Expects angles from 0 to 360, where a small negative tilt such as -10 reads as 350.
        Assert.True(card.Transform.EulerDegrees.X > 180);
        button.Press();
        App.Wait(1);
        Assert.Equal("Collected", button.Object.GetBelow<Label>()!.Text);
        Assert.Equal(1, card.Transform.Scale.X);
    }

    [Fact]
    public void The_list_scrolls_also_when_a_card_is_dragged_and_comes_to_rest()
    {
        App.Open("Tilt");
        App.FindObject("Turtle/Card/Front").Drag(right: 0, up: 900);
        App.Until(() => App.Sees(Role.Button, "Collect Rabbit"));
        App.Wait(5);
        var leans = Leans();
        // At least one card must lean, otherwise the comparison after the next step would hold
        // merely because all leans are zero.
        Assert.Contains(leans, lean => lean != default);
        App.Step();
        Assert.Equal(leans, Leans());
    }

    List<Vector2> Leans() => [.. App.Stage.Root.GetAllBelow<Tilting>().Select(card => card.Lean)];
}
