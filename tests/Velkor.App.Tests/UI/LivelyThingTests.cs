using Velkor.Core.AdjustableVisuals;
using Velkor.Engine;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class LivelyThingTests : AppTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_wheel_comes_to_rest_at_the_prize_that_was_won(bool isCalm)
    {
        var page = App.OpenAlone("Things").Root;
        PrizeWheel wheel;
        using (App.Run.Enter())
        {
            AdjustableVisualManager.Existing.SetValue(KeyType.CollectibleRedemptionFX, !isCalm);
            wheel = page.AddPrizeWheel(7);
            wheel.Roll();
        }
        App.Wait(1);
        Assert.Equal(isCalm, wheel.Speed == 0);
        wheel.Stop();
        App.Wait(2);
        Assert.Equal(0, wheel.Speed);
        foreach (var prize in new[] { 5, 0, 0, 6 })
        {
            App.Await(() => wheel.SpinTo(prize, CancellationToken.None));
            Assert.Equal(0, MathF.IEEERemainder(wheel.Angle - prize * wheel.FieldWidth, 360), 0.01);
            Assert.Equal(0, wheel.Speed);
        }
    }

    [Fact]
    public void Only_what_the_spotlight_shows_can_be_pressed()
    {
        App.PrepareApp();
        var (pressed, page) = ("", App.Open(static _ => { }));
        Spotlight light;
        using (App.Run.Enter())
        {
            page.AddButton("First", () => pressed += "1").Owner.Top(96, 100);
            page.AddButton("Second", () => pressed += "2").Owner.Top(96, 400);
            light = page.AddSpotlight();
        }
        App.Step();
        foreach (var (lit, dark) in new[] { ("First", "Second"), ("Second", "First") })
        {
            using (App.Run.Enter()) light.Show(App.Find(Role.Button, lit).Object);
            App.Wait(0.5);
            App.Find(Role.Button, lit).Press();
            Assert.Throws<AppTestException>(() => App.Find(Role.Button, dark).Press());
        }
        Assert.Equal("12", pressed);
    }

    [Fact]
    public void Players_stand_where_they_play_and_others_in_rows()
    {
        var field = App.Open(static root => root.At(Point.Centre, 750, 1200));
        Assert.Equal("CF | 3B 1B | P", Lay("P", "1B", "CF", "3B"));
        Assert.Equal("a b c | d e f", Lay("a", "b", "c", "d", "e", "f"));

        string Lay(params string[] positions)
        {
            SceneObject lineup;
            using (App.Run.Enter())
            {
                field.Clear();
                lineup = field.AddLineup(positions);
                foreach (var position in positions) lineup.New(position);
            }
            App.Step(2);
            return string.Join(" | ", lineup.Children.GroupBy(static card => MathF.Round(card.Transform.Position.Y)).OrderByDescending(static row => row.Key)
                .Select(static row => string.Join(' ', row.OrderBy(static card => card.Transform.Position.X).Select(static card => card.Name))));
        }
    }
}
