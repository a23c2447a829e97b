using Velkor.Collectibles;
using Velkor.Settings;
using Velkor.UI;

namespace Velkor;

/// <summary>The chosen cards alone: each can be looked at, or taken away again. How they lie is remembered.</summary>
sealed class CollectiblesSelectionPreview : Component
{
    PagedRemovableCollectiblesController cards = null!;
    IReadOnlyList<ViewMode> modes = [];

    public Signal<CollectibleModel> CollectibleClicked => cards.CollectibleClicked;
    public Signal<CollectibleModel> RemoveCollectibleSelected => cards.RemoveCollectibleSelected;

    public static CollectiblesSelectionPreview Make(SceneObject parent)
    {
        var item = parent.New("Preview");
        var head = item.AddRow(0, new Margins(Space.OneAndHalf, 0, 0, 0), "Head").Top(Space.Six);
        head.Add<BesideProfile>();
        head.AddTitle("", TypeSize.Headline).OneLine().Localized("Cards/YOUR_CHOICE").Owner.Asks(0, flexibleWidth: 1);
        var made = new CollectiblesSelectionPreview { cards = PagedRemovableCollectiblesController.Make(item.AddPaper(PaperCut.Sheet).Fill(0, Space.Six), 300, hasNames: false) };
        made.cards.AddViewModeButton(head);
        made.cards.SetEditing(true);
        made.cards.SwitchViewModeSelected.Add(mode =>
        {
            AppSettings.CollectiblesSelectionPreviewMode.p_Value = (int)mode;
            made.cards.SetViewMode(mode, made.modes);
        });
        item.SetActive(false);
        return item.Add(made);
    }

    public void Show(IReadOnlyDictionary<CollectibleModel, int> chosen, IReadOnlyList<ViewMode> allowed)
    {
        (cards.Copies, modes) = (chosen, allowed);
        Owner.SetActive(true);
        var kept = (ViewMode)AppSettings.CollectiblesSelectionPreviewMode.p_Value;
        cards.SetViewMode(allowed.Contains(kept) ? kept : allowed.FirstOrDefault(), allowed);
        cards.Show(chosen.Keys, new());
    }

    public void Hide() => Owner.SetActive(false);
}
