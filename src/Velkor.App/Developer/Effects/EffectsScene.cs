using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.InspectMode;
using Velkor.Services;
using Velkor.Tempates;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>One card of each printing with the effects that its data names. They lean after the pointer; a press turns one over, or touches it.</summary>
public static class EffectsScene
{
    static readonly CollectibleCreationData settings = new() { Type = TemplateType.MeshTemplate, Size = TemplateSize.Normal, AllowRotation = true, GenerateCelebrationFx = true };

    public static void Build(SceneObject root) => ContentArea.Page(root, FetchCards, Fill);

    static async Task<ServiceResult<List<CollectibleModel>>> FetchCards(CancellationToken token)
    {
        if (CollectibleManager.Instance is null && !await CollectibleManager.Create().StartupAsync())
            return new ServiceResult(GeneralResponseCode.UNKNOWN_ERROR, "There is no binder context").With<List<CollectibleModel>>(null);
        return await CollectibleManager.Existing.FindOneOfEachVersion(token);
    }

    static void Fill(SceneObject page, List<CollectibleModel> cards)
    {
        page.AddTitle("Effects", TypeSize.Headline);
        page.AddQuietText("Cards lean towards the pointer. Press one to turn it over, wipe to and fro to shake all of them.");
        var shown = new List<CollectibleController>();
        page.AddSwitch("Touch them instead", false, touch =>
        {
            foreach (var card in shown)
            {
                card.EnableInteraction(InteractionLayer.Whole, !touch);
                card.EnableInteraction(InteractionLayer.Vfx, touch);
            }
        });
        var steps = page.New("Steps").Asks(0, 0);
        var (all, party) = (new List<SequenceAction>(), steps.Add<SequenceActionGroup>());
        page.AddButton("Celebrate them", () => _ = party.Execute());
        var grid = page.New("Cards").Add(new GridGroup { Cell = new(206, 206 * CollectibleFactory.FaceHeight / CollectibleFactory.FaceWidth + 44), Spacing = new(Space.Two), Align = Point.Top });
        foreach (var card in cards)
        {
            var cell = grid.Owner.New(card.Id);
            cell.AddQuietText(card.IsAward ? "Award" : card.Parallel?.Name ?? "").Owner.Bottom(36);
            if (CollectibleFactory.Existing.Create(card, settings, cell.New("Place").Fill(0, 0, 0, 44)) is not { } held) continue;
            shown.Add(held);
            var celebrates = steps.Add<SequenceActionCelebrationFX>();
            celebrates.Init(held);
            all.Add(celebrates);
            var isFront = true;
            held.OnTap = tapped => _ = tapped.ExecuteAction(
                DisplayableItemAction.ROTATE_180, new DisplayableItemActionParams().SetParam(DisplayableItemActionParams.ROTATE_FRONT, isFront = !isFront));
        }
        party.SetActions([.. all]);
    }
}
