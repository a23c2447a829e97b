/*
 * Scrolls the grid of pictures faster than they may load and checks on the way that cells without
 * a picture stay invisible. After the scrolling, all views must get their pictures.
 */
using Velkor.Engine;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests.Developer;

public sealed class PicturesSceneTests : AppTest
{
    [Fact]
    public void Pictures_arrive_while_the_grid_flies_past_and_no_cell_is_left_white()
    {
        _ = App.PrepareApp().Backend;
        App.OpenAlone("Pictures");
        App.Until(() => Views.Any(view => view.IsShown));
        for (var i = 0; i < 40; i++)
        {
            App.Stage.Root.GetBelow<ScrollView>()!.DistanceFromTop += 300;
            App.Step(2);
            // An image without a picture would be drawn as a plain area in its colour, so its
            // alpha has to be 0 until the picture arrives.
            Assert.DoesNotContain(App.Stage.Root.GetAllBelow<Image>(), image => image.Picture is null && image.Color.A > 0);
        }
        App.Until(() => Views.All(view => view.IsShown), seconds: 60);
        App.Screenshot("pictures", new WindowShape(518, 922));
    }

    List<ImageView> Views => App.Stage.Root.GetAllBelow<ImageView>();
}
