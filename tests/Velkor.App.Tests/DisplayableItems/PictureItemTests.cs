/*
 * Loads packs through PackFactory and shows a cut-out part of a pack picture through a property
 * field. It waits for each load to end, then checks for success and for the picture on the image.
 * The last case asks for a pack whose picture does not exist.
 */
using System.Numerics;
using Velkor.Core.PropertyField;
using Velkor.Engine;
using Velkor.Packs;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests.DisplayableItems;

public sealed class PictureItemTests : AppTest
{
    [Fact]
    public void A_pack_has_loaded_when_its_picture_is_there()
    {
        App.StartAsGuest();
        PackController Show(string image)
        {
            PackController shown = null!;
            // The variable is set inside the callback, so Open must have run it before the next
            // line reads the pack.
            App.Open(root => shown = PackFactory.Existing.Create(new PackDefinitionModel { id = image, Image = image }, new PackCreationData(), root.New(image).At(Point.Centre, 200, 280))!);
            Assert.False(shown.FinishedLoading);
            App.Until(() => shown.FinishedLoading, seconds: 60);
            return shown;
        }
        var pack = Show("pack-pe311s");
        Assert.True(pack.SuccessLoading && pack.Owner.GetAllBelow<Image>().Exists(static image => image.Picture is not null));
        // a part is told from below, and seen from above
        PackImagePropertyField field = null!;
        App.Open(root => field = root.New("Part").At(Point.Centre, 200, 280).Add(new PackImagePropertyField { Pack = root.New("Image").At(Point.Centre, 200, 280).Add(new Image()).Owner.Add<TextureFetchAsync>() }));
        var image = field.Pack.Owner.Get<Image>()!;
        // The part starts at 0.25 from the left and 0.5 from below and is 0.5 wide and 0.25 high.
        // Seen from above its top is 1 - 0.5 - 0.25 = 0.25 and its bottom 1 - 0.5 = 0.5, which
        // gives the corners (0.25, 0.25) and (0.75, 0.5).
        Assert.Equal((true, null), App.Await(() => field.SetValue(new PicturePart(URLs.GetFullSizePackImageUrl("pack-pe311s")!, 0.25f, 0.5f, 0.5f, 0.25f))));
        Assert.Equal((true, new Vector4(0.25f, 0.25f, 0.75f, 0.5f)), (image.Picture is not null, image.Part));
        // Null is a valid value: it succeeds and clears the picture.
        Assert.Equal((true, null), App.Await(() => field.SetValue(null)));
        Assert.Null(image.Picture);
        App.ExpectError("no-such-pack");
        // A failed load must finish as well, otherwise the wait in Show would run out before
        // SuccessLoading is read.
        Assert.False(Show("no-such-pack").SuccessLoading);
    }
}
