using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Testing;

namespace Velkor.App.Tests.Collectibles;

public sealed class CardLookTests : AppTest
{
    /// <summary>A look that the app lacks is an error in the log, which fails the test.</summary>
    [Fact]
    public void The_app_has_each_look_that_the_server_names()
    {
        App.PrepareApp();
        App.StartAsGuest();
        var cards = App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "all", "", ProfileManager.Existing.ProfileId, 1, 0))!;
        var looks = cards.DistinctBy(static card => (card.PrimaryTemplateId, card.UITemplateId, card.BorderKey)).ToList();
        App.Open(root =>
        {
            foreach (var card in looks)
            {
                var shown = CollectibleFactory.Existing.Create(card, CollectibleCreationData.Default, root.New(card.Id));
                Assert.NotNull(shown);
                CollectibleFactory.Existing.Destroy(shown);
            }
        });
        Assert.Equal(
            [LayerTemplateType.Award, LayerTemplateType.Motion, LayerTemplateType.Parallax, LayerTemplateType.Tilt, LayerTemplateType.Video, LayerTemplateType.Paint],
            cards.SelectMany(static card => card.LayerTemplateTypes).Distinct().Order());
    }
}
