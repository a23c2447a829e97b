/*
 * Takes one living card through its whole visit: it is opened from its cell, liked, dragged,
 * turned over and put back. The areas that the cell and the card fill on the screen are compared
 * before, during and after, to show that the card leaves its place and returns to it.
 */
using System.Numerics;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class LivingCardSceneTests : AppTest
{
    [Fact]
    public void A_card_comes_near_answers_on_both_sides_and_goes_back_into_its_place()
    {
        App.OpenAlone("Living card");
        App.Step(30);
        var cell = App.FindAll(Role.Button)[1];
        var before = App.Stage.Drawing.SeenArea(cell.Object);
        cell.Press();
        App.Step(40);
        App.Find(Role.Button, "Like").Press();
        App.Find(Role.Button, "Like").Press();
        // Both presses must count, though they follow each other without a step between them.
        App.Until(() => App.Find(Role.Button, "Like").Object.GetBelow<Label>()!.Text == "2");
        var front = App.FindObject("Turning/Front");
        Assert.True(App.Stage.Drawing.SeenArea(front.Object).Width > 2 * before.Width);
        front.Drag(-200, 300, 20);
        App.Screenshot("living card");

        App.Find(Role.Button, "Turn over").Press();
        App.Step(40);
        Assert.False(App.Sees(Role.Button, "Like"));
        // A position that moves past 0.2 shows that the film on the back is really playing.
        App.Until(() => App.FindObject("Back/Film").Object.Get<Film>()!.Position > 0.2);
        App.Screenshot("living card turned");
        App.Find(Role.Button, "Put back").Press();
        App.Step(25);
        // Measured after 25 steps, while the front still exists; the wait below lasts until it is
        // destroyed.
        var last = App.Stage.Drawing.SeenArea(front.Object);
        Assert.InRange(Vector2.Distance(new Vector2(last.MidX, last.MidY), new Vector2(before.MidX, before.MidY)), 0, 4);
        App.Until(() => front.Object.IsDestroyed);
        Assert.Equal(before, App.Stage.Drawing.SeenArea(cell.Object));
    }
}
