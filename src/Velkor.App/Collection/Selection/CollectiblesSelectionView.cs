using System.Numerics;
using Material.Icons;
using Velkor.Collectibles;
using Velkor.Notifications;
using Velkor.UI;

namespace Velkor;

/// <summary>What the bar below a choice offers.</summary>
public enum CollectiblesSelectionMode
{
    /// <summary>Choosing, and accepting at once.</summary>
    NO_PREVIEW,
    /// <summary>Choosing, before what is chosen is looked at.</summary>
    EDITING,
    /// <summary>Looking at what is chosen.</summary>
    PREVIEW,
}

/// <summary>The tray below a binder that cards are chosen from: the chosen ones lie in it as a hand, beside their number.</summary>
sealed class CollectiblesSelectionView : Component
{
    public const float Height = 124;
    const float CardWidth = 88, CardStep = 40;
    const int MostCards = 4;

    readonly List<CardPlace> hand = [];
    Button back = null!, edit = null!, auto = null!, cancel = null!, show = null!, accept = null!;
    Label caption = null!, count = null!;
    SceneObject counter = null!, cards = null!;
    bool hasAuto, showsCounter;

    public Signal AcceptSelected { get; } = new();
    public Signal CancelSelected { get; } = new();
    public Signal AutoSelectSelected { get; } = new();
    public Signal<CollectiblesSelectionMode> ModeSelected { get; } = new();

    public static CollectiblesSelectionView Make(SceneObject parent)
    {
        var bar = parent.AddPanel("Tray", Theme.Current.Raised, Space.Corner, 12).Bottom(Height, Space.One, Space.One, Space.One);
        bar.Add(new ClearFoot(Height + Space.One));
        bar.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.OneAndHalf, 0, Space.One, 0)).Align = Point.Left;
        var made = new CollectiblesSelectionView();
        made.back = bar.AddIconButton(MaterialIconKind.ArrowLeft, "", () => made.CancelSelected.Invoke()).Localized("Common/Back");
        made.cards = bar.New("Hand").Asks(CardWidth + (MostCards - 1) * CardStep + Space.One, Height);
        for (var i = 0; i < MostCards; i++)
        {
            var card = made.cards.New("Card").At(Point.Left, CardWidth, CardWidth * CardPlace.Shape, i * CardStep, 18).Add(new CardPlace { ShowsTag = false, Lift = 0.6f });
            card.Transform.EulerDegrees = new Vector3(0, 0, 9 - i * 6);
            made.hand.Add(card);
        }
        made.counter = bar.New("Counter").Asks(130, 92);
        made.caption = made.counter.AddQuietText("").OneLine();
        made.caption.Owner.Top(32);
        made.count = made.counter.AddHeadline("").OneLine();
        made.count.SmallestFontSize = TypeSize.Body;
        made.count.Owner.Bottom(60);
        made.edit = bar.AddIconButton(MaterialIconKind.CardsOutline, "", () => made.ModeSelected.Invoke(CollectiblesSelectionMode.EDITING)).Localized("Cards/CHOOSE_MORE");
        // the binder, with its own way back, is out of sight then
        made.edit.Owner.Add<BackButtonTrigger>();
        bar.New("Spring").Asks(0, 0, 1);
        made.auto = Words(bar, ButtonLook.Quiet, () => made.AutoSelectSelected.Invoke());
        made.cancel = Words(bar, ButtonLook.Quiet, () => made.CancelSelected.Invoke()).Localized("Common/Cancel");
        made.show = Words(bar, ButtonLook.Main, () => made.ModeSelected.Invoke(CollectiblesSelectionMode.PREVIEW)).Localized("Cards/PREVIEW");
        made.accept = Words(bar, ButtonLook.Main, () => made.AcceptSelected.Invoke()).Localized("Common/Confirm");
        return bar.Add(made);
    }

    static Button Words(SceneObject bar, ButtonLook look, Action act)
    {
        var button = bar.AddButton("", act, look);
        button.Owner.Asks(look == ButtonLook.Quiet ? 150 : 190, Space.Touch);
        // a quiet button has no ground whose edge its word would touch
        if (look == ButtonLook.Quiet) button.Owner.Get<StackGroup>()!.Padding = new Margins(Space.Half, 0);
        return button;
    }

    public void Show(CollectiblesSelectionMode mode, bool allowAutoSelection, bool showEditingSelectionCounter)
    {
        (hasAuto, showsCounter) = (allowAutoSelection, showEditingSelectionCounter);
        SwitchMode(mode);
    }

    public void SwitchMode(CollectiblesSelectionMode mode)
    {
        var (isPreview, isEditing) = (mode == CollectiblesSelectionMode.PREVIEW, mode == CollectiblesSelectionMode.EDITING);
        auto.Owner.SetActive(hasAuto && !isPreview);
        foreach (var button in new[] { cancel, accept }) button.Owner.SetActive(!isEditing);
        foreach (var button in new[] { back, show }) button.Owner.SetActive(isEditing);
        edit.Owner.SetActive(isPreview);
        counter.SetActive(isPreview || showsCounter);
        cards.SetActive(isEditing);
        caption.Localized(isPreview ? "Cards/COLLECTIBLES_COUNT_SELECTED_PREVIEW" : "Cards/COLLECTIBLES_COUNT_SELECTED");
    }

    public void SetSelection(int total, int? max, IReadOnlyDictionary<CollectibleModel, int> chosen)
    {
        count.Text = max is null ? $"{total}" : $"{total}/{max}";
        auto.Localized(total > 0 ? "Crafting/Deselect" : "Crafting/Auto Select");
        // the latest ones lie on top
        var seen = chosen.SelectMany(static entry => Enumerable.Repeat(entry.Key, entry.Value)).TakeLast(MostCards).ToList();
        for (var i = 0; i < MostCards; i++)
        {
            hand[i].Owner.SetActive(i < seen.Count);
            hand[i].Show(seen.ElementAtOrDefault(i));
        }
    }

    public void SetAcceptEnabled(bool isEnabled) => accept.Interactable = show.Interactable = isEnabled;
    public void SetAutoSelectEnabled(bool isEnabled) => auto.Interactable = isEnabled;
}
