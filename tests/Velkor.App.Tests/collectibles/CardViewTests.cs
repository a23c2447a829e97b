using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Engine;
using Velkor.Tempates;
using Velkor.Testing;

namespace Velkor.App.Tests.Collectibles;

public sealed class CardViewTests : AppTest
{
    CollectibleModel FetchCard()
    {
        App.StartAsGuest();
        return App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "all", "", ProfileManager.Existing.ProfileId, 1, 1))![0];
    }

    CollectibleController Show(CollectibleModel card, TemplateType type, TemplateSize size)
    {
        CollectibleController shown = null!;
        var data = new CollectibleCreationData { Type = type, Size = size, AllowRotation = true };
        App.Open(root => shown = CollectibleFactory.Existing.Create(card, data, root.New("Card").At(Point.Centre, 300, 420))!);
        App.Until(() => shown.FinishedLoading, seconds: 60);
        return shown;
    }

    static Task<bool> Turn(CollectibleController card, bool toFront) =>
        card.ExecuteAction(DisplayableItemAction.ROTATE_180, new DisplayableItemActionParams().SetParam(DisplayableItemActionParams.ROTATE_FRONT, toFront));

    [Theory]
    [InlineData(TemplateSize.Small)]
    [InlineData(TemplateSize.Normal)]
    public void A_flat_card_that_is_turned_back_on_its_way_lies_as_before(TemplateSize size)
    {
        var card = Show(FetchCard(), TemplateType.UITemplate, size);
        var view = card.Owner.GetBelow<TwoSidedUICollectibleView>()!;
        // before and after it has passed the edge
        foreach (var pause in new[] { 0.15, 0.35 })
        {
            var there = Turn(card, toFront: false);
            App.Wait(pause);
            var back = Turn(card, toFront: true);
            App.Wait(1);
            Assert.Equal((false, true), (there.Result, back.Result));
            Assert.Equal((true, 0), (view.IsFrontShowing, view.Body.Transform.EulerDegrees.Y));
        }
    }

    [Theory]
    [InlineData(TemplateType.UITemplate)]
    [InlineData(TemplateType.MeshTemplate)]
    public void A_card_whose_pictures_cannot_be_had_says_its_name(TemplateType type)
    {
        var card = FetchCard();
        card.Dto.Image = "no-such-card";
        App.ExpectError("no-such-card");
        var shown = Show(card, type, TemplateSize.Normal);
        Assert.False(shown.SuccessLoading);
        App.Wait(0.5);
        using var seen = SkiaSharp.SKBitmap.FromImage(App.Look());
        var area = App.Stage.Drawing.SeenArea(shown.Owner);
        // paper instead of a hole
        Assert.True(seen.GetPixel((int)area.MidX, (int)(area.Top + area.Height / 4)).Red > 200);
    }
}
