using System.Numerics;
using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.Notifications;
using Velkor.UI;

namespace Velkor.Crafting;

/// <summary>The plate along the lower edge: each chosen card drops into its hollow.</summary>
sealed class CraftTray : Component
{
    public const float Height = 270;
    const float Largest = 92, Gap = 8, Falls = 0.24f;
    const int MostSeen = 8;

    readonly List<(SceneObject Hollow, CardPlace? Card)> hollows = [];
    Craft craft = null!;
    Label count = null!;
    Button auto = null!, start = null!;

    public static CraftTray Make(SceneObject screen, Craft craft, Action autoSelect, Action cancel, Action confirm)
    {
        var steel = screen.AddSteel(corner: 0);
        var place = steel.Place.Bottom(Height);
        place.Add(new ClearFoot(Height));
        var made = place.Add(new CraftTray { craft = craft });
        var seen = Math.Min(craft.Required, MostSeen);
        var width = seen <= 4 ? Largest : 46;
        var inRow = seen <= 4 ? seen : (seen + 1) / 2;
        for (var i = 0; i < seen; i++)
        {
            var hollow = place.AddHollow(width).Owner;
            hollow.At(Point.TopLeft, width, width * CardPlace.Shape, Space.OneAndHalf + i % inRow * (width + Gap), -20 - i / inRow * (width * CardPlace.Shape + Gap));
            made.hollows.Add((hollow, null));
        }
        made.count = place.AddHeadline("", 46, align: TextAlign.Right).OneLine();
        made.count.Owner.At(Point.TopRight, 220, 56, -Space.OneAndHalf, -18);
        var what = place.AddText(CraftWords.Printings(craft), TypeSize.Small, align: TextAlign.Right).OneLine();
        what.Owner.At(Point.TopRight, 220, 40, -Space.OneAndHalf, -76);
        made.start = place.AddAction("Crafting/CRAFT", confirm, ButtonLook.Main);
        made.start.Owner.At(Point.BottomRight, 230, 96, -Space.OneAndHalf, 20);
        made.auto = place.AddAction("Crafting/Auto Select", autoSelect, ButtonLook.Quiet);
        made.auto.Owner.At(Point.BottomLeft, 248, Space.Touch, Space.Half, 24);
        var leave = place.AddAction("Common/Cancel", cancel, ButtonLook.Quiet).Owner.At(Point.BottomLeft, 232, Space.Touch, 256, 24);
        // in some languages these are long words
        foreach (var words in new[] { made.auto.Owner, leave }) words.GetBelow<Label>()!.SmallestFontSize = 18;
        made.Show(new Dictionary<CollectibleModel, int>());
        return made;
    }

    /// <summary>While somebody searches they choose for themselves.</summary>
    public bool CanAutoSelect { set => auto.Interactable = value; }

    /// <summary>Whoever has come here by keys finds them where the craft begins.</summary>
    public void GoOn()
    {
        if (start.Interactable && Stage.Input.Selection.IsByKeyboard) start.Select();
    }

    public void Show(IReadOnlyDictionary<CollectibleModel, int> chosen)
    {
        var total = chosen.Values.Sum();
        count.Text = $"{total} / {craft.Required}";
        start.Interactable = total >= craft.Required;
        auto.Localized(total > 0 ? "Crafting/Deselect" : "Crafting/Auto Select");
        var cards = chosen.SelectMany(static card => Enumerable.Repeat(card.Key, card.Value)).Take(hollows.Count).ToList();
        for (var i = 0; i < hollows.Count; i++) Fill(i, cards.ElementAtOrDefault(i));
    }

    void Fill(int index, CollectibleModel? card)
    {
        var (hollow, lying) = hollows[index];
        if (lying?.Card?.Id == card?.Id) return;
        lying?.Owner.Destroy();
        if (card is null)
        {
            hollows[index] = (hollow, null);
            return;
        }
        var item = hollow.New("Card").Fill(3, 3, 3, 3);
        var made = item.Add(new CardPlace { ShowsTag = false, Lift = 0.3f });
        made.Show(card);
        hollows[index] = (hollow, made);
        if (lying is not null || Kit.WantsCalm) return;
        var there = item.Transform.AnchoredPosition;
        item.Transform.AnchoredPosition = there + new Vector2(0, 160);
        item.MoveTo(there, Falls);
        Sounds.Play(Sound.SetDown);
    }
}
