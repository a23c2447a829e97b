using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Engine;
using Velkor.Tempates;
using Velkor.Testing;

namespace Velkor.App.Tests.Collectibles;

public sealed class CardViewTests : AppTest
{
    CollectibleModel FetchCard(string? front = null)
    {
        App.StartAsGuest();
        return App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "all", "", ProfileManager.Existing.ProfileId, 1, front is null ? 1 : 0))!
            .First(card => front is null || card.PrimaryTemplateId == front);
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

    [Fact]
    public void What_somebody_lacks_is_seen_as_the_settings_say()
    {
        App.PrepareApp();
        using (App.Run.Enter()) ConfigManager.Initialize(new Frosted());
        var card = FetchCard();
        card.Dto.MyOwnedCount = card.Dto.OwnedCount = 0;
        CollectibleController shown = null!;
        App.Open(root => shown = CollectibleFactory.Existing.Create(card, new CollectibleCreationData { Size = TemplateSize.Normal, ShowNotOwned = true }, root.New("Card").At(Point.Centre, 300, 420))!);
        App.Until(() => shown.FinishedLoading, seconds: 60);
        App.Wait(0.5);
        App.Screenshot("card not owned");
        Assert.Contains(shown.Owner.GetAllBelow<Sheet>(), static sheet => sheet is { Enabled: true, Material: not null });
    }

    sealed class Frosted : IConfig
    {
        public bool TryGetConfigValue<T>(ConfigSection section, string key, out T? value)
        {
            var isAsked = key == "UnownedCollectiblesMarkBlur";
            value = isAsked ? (T)(object)6f : default;
            return isAsked;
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

    [Fact]
    public void The_number_on_a_card_that_leans_is_of_one_colour()
    {
        const string TiltFront = "35";
        var card = Show(FetchCard(TiltFront), TemplateType.MeshTemplate, TemplateSize.Normal);
        var held = card.Owner.GetBelow<BasicCardMeshCollectibleView>()!;
        held.EnableSimulation(false);
        held.HorizontalRotationRoot.Transform.EulerDegrees = new(0, 10, 0);
        App.Wait(0.5);
        App.Screenshot("card that leans");
        using var seen = SkiaSharp.SKBitmap.FromImage(App.Look());
        var area = App.Stage.Drawing.SeenArea(card.Owner.GetBelow<LenticularUICollectibleView>()!.Right.Owner.GetBelow<Label>()!.Owner);
        var inked = 0;
        for (var x = (int)area.Left; x < area.Right; x++)
            for (var y = (int)area.Top; y < area.Bottom; y++)
                if (seen.GetPixel(x, y) is { Red: < 50, Green: < 60, Blue: < 80 }) inked++;
        Assert.InRange(inked / (area.Width * area.Height), 0.12, 0.4);
    }

    [Fact]
    public void A_side_keeps_its_effects_when_the_other_one_cannot_be_had()
    {
        const string FilmFront = "202";
        var card = FetchCard(FilmFront).Dto;
        VfxManager.Instance.Initialize([new CollectibleVfxDefinitionDTO { Id = "gold", Template = "foil", Color = new VfxColor { Primary = "#FF8000" }, Intensity = 1 }]);
        card.Options!.VfxChannels = [.. new[] { VfxViewData.Front, VfxViewData.Back }.Select(static side => new VfxChannelDTO { Channel = side, VfxData = [new() { Id = "gold" }] })];
        card.Video = "no-such-film";
        App.ExpectError("no-such-film");
        var shown = Show(new CollectibleModel(card, ""), TemplateType.MeshTemplate, TemplateSize.Normal);
        Assert.Equal([VfxViewData.Back], shown.Owner.GetAllBelow<CollectibleVfx>().Select(static effect => effect.Channel!.Value));
    }

    [Fact]
    public void Cards_that_are_lent_turned_and_given_back_in_a_hurry_leave_nothing_behind()
    {
        App.StartAsGuest();
        var cards = App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "all", "", ProfileManager.Existing.ProfileId, 1, 0))!
            .DistinctBy(static card => (card.PrimaryTemplateId, card.BorderKey, card.ParallelId)).ToList();
        var random = new Random(1);
        var held = new CollectibleController?[4];
        var (turns, loads) = (new List<Task>(), new List<Task>());
        var places = App.Open(root => Array.ForEach([0, 1, 2, 3], at => root.New($"{at}").At(Point.TopLeft, 160, 223, at * 180))).Children;
        for (var step = 0; step < 200; step++)
        {
            var at = random.Next(held.Length);
            switch (random.Next(5))
            {
                case 0 or 1:
                    CollectibleFactory.Existing.Destroy(held[at]);
                    held[at] = CollectibleFactory.Existing.Create(cards[random.Next(cards.Count)], new()
                    {
                        Type = (TemplateType)random.Next(2), Size = (TemplateSize)random.Next(2), AllowRotation = true, LayerTypes = [LayerType.Type, LayerType.Selection],
                    }, places[at]);
                    loads.Add(held[at]!.LoadingTask!);
                    break;
                case 2 or 3 when held[at] is { } card: turns.Add(Turn(card, random.Next(2) == 0)); break;
                case 4: places[at].SetActive(random.Next(3) > 0); break;
            }
            App.Step(random.Next(4) == 0 ? random.Next(40) : 1);
        }
        foreach (var card in held) CollectibleFactory.Existing.Destroy(card);
        App.Wait(1);
        Assert.All(turns.Concat(loads), static task => Assert.True(task.IsCompletedSuccessfully));
        Assert.DoesNotContain(WithAllBelow(CollectibleFactory.Existing.Owner), static item => item.Get<Image>()?.Picture is not null);

        static IEnumerable<SceneObject> WithAllBelow(SceneObject item) => item.Children.SelectMany(WithAllBelow).Prepend(item);
    }
}
