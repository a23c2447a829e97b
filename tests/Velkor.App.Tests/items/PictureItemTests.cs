using Velkor.Engine;
using Velkor.Packs;
using Velkor.Testing;

namespace Velkor.App.Tests.Items;

public sealed class PictureItemTests : AppTest
{
    [Fact]
    public void A_pack_has_loaded_when_its_picture_is_there()
    {
        App.StartAsGuest();
        PackController Show(string image)
        {
            PackController shown = null!;
            App.Open(root => shown = PackFactory.Existing.Create(new PackDefinitionModel { id = image, Image = image }, new PackCreationData(), root.New(image).At(Point.Centre, 200, 280))!);
            Assert.False(shown.FinishedLoading);
            App.Until(() => shown.FinishedLoading, seconds: 60);
            return shown;
        }
        var pack = Show("pack-pe311s");
        Assert.True(pack.SuccessLoading && pack.Owner.GetAllBelow<Image>().Exists(static image => image.Picture is not null));
        App.ExpectError("no-such-pack");
        Assert.False(Show("no-such-pack").SuccessLoading);
    }
}
