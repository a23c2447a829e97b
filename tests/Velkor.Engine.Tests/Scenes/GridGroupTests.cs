using System.Numerics;

namespace Velkor.Engine.Tests.Scenes;

public sealed class GridGroupTests : EngineTest
{
    [Theory]
    [InlineData(7, 110)]
    [InlineData(8, 55)]
    [InlineData(9, 0)]
    public void A_last_row_that_is_not_full_stands_in_the_middle(int count, float first)
    {
        var grid = Stage.Root.New("Grid").At(Point.Centre, 320, 320);
        grid.Add(new GridGroup { Cell = new Vector2(100), Spacing = new(10), Columns = 3, CentersLastRow = true });
        for (var i = 0; i < count; i++) grid.New($"{i}");
        Step();
        Assert.Equal(first, LeftOf(6));
        Assert.Equal((0f, 110f), (LeftOf(0), LeftOf(4)));

        float LeftOf(int index) => grid.Children[index].Transform.OffsetMin.X;
    }
}
