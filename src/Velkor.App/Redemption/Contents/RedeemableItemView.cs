using System.Globalization;
using Material.Icons;
using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Engine.Text;
using Velkor.Packs;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>One thing of a reward as it lies there, with a few words below it where it does not speak for itself. It fetches what it needs.</summary>
public sealed class RedeemableItemView : Component, IFocusGate
{
    const float CaptionHeight = 64, PackShape = 2f / 3, NarrowBelow = 220;
    const int MostVersions = 5;

    float height, captionHeight;
    bool isBeside, canOpen;
    Label caption = null!;
    SceneObject place = null!;
    Routine? loading;
    CornerButton? remover;

    /// <summary>What can only be looked at is no place for the keyboard to stop.</summary>
    public bool LetsFocusIn => canOpen || remover?.Owner.IsActive == true;

    /// <param name="height">With the words.</param>
    /// <param name="hasCaption">Whether there are words at all.</param>
    /// <param name="isBeside">Whether they stand at the right of the thing, and not below it.</param>
    public static RedeemableItemView Make(SceneObject parent, float height, bool hasCaption = true, bool isBeside = false)
    {
        var item = parent.New("Reward").Asks(isBeside ? null : height, height);
        if (isBeside) item.Stacked(Axis.Horizontal, Space.One).Align = Point.Left;
        var captionHeight = hasCaption && !isBeside ? CaptionHeight : 0;
        var made = new RedeemableItemView
        {
            height = height, isBeside = isBeside, captionHeight = captionHeight, place = item.New("Place").Fill(bottom: captionHeight),
        };
        made.caption = item.AddText("", isBeside ? TypeSize.Body : TypeSize.Small, align: isBeside ? TextAlign.Left : TextAlign.Centre, weight: Kit.Bold);
        (made.caption.MaxLines, made.caption.Overflow, made.caption.SmallestFontSize) = (2, TextOverflow.Ellipsis, 18);
        if (!isBeside)
        {
            made.caption.Place = TextPlace.Top;
            made.caption.Owner.Bottom(CaptionHeight - Space.Half);
        }
        made.caption.Owner.SetActive(hasCaption);
        return item.Add(made);
    }

    /// <param name="cacheTag">Under which cards are remembered.</param>
    /// <param name="layers">The signs that a card may wear.</param>
    /// <param name="opened">Shows the thing large; none where there is nothing more to see.</param>
    public void Show(RedeemableItemData data, string? cacheTag, IReadOnlyList<LayerType> layers, Action? opened)
    {
        loading?.Stop();
        canOpen = opened is not null || data.ItemType == RedeemableItemData.Type.OddsBucket;
        place.Clear();
        Say("");
        LayOut(WidthOf(data.ItemType));
        switch (data.ItemType)
        {
            case RedeemableItemData.Type.Collectible:
                var card = CollectibleSlotView.Make(place.New("Card").Fill());
                card.CollectibleClicked.Add(_ => opened?.Invoke());
                card.Show(data.Id, cacheTag, new() { LayerTypes = layers });
                if (data.Count > 1) Say($"×{data.Count}");
                break;
            case RedeemableItemData.Type.OddsBucket when data.OddsBucket is { } bucket:
                ShowBucket(bucket, cacheTag);
                break;
            case RedeemableItemData.Type.ParallelBucket when data.Pack?.ParallelBuckets is { } versions:
                ShowVersions(versions, opened);
                return;
            case RedeemableItemData.Type.Parallel:
                var version = CollectibleManager.Existing.GetParallel(data.Id);
                place.AddFaceDown(version?.Color).Owner.Fill();
                Say(data.Count > 1 ? $"{version?.Name} ×{data.Count}" : version?.Name ?? "");
                Pressable(opened);
                break;
            case RedeemableItemData.Type.CraftInfo:
                place.AddIcon(MaterialIconKind.InformationOutline, Space.Four).Owner.At(Point.Centre, Space.Four, Space.Four);
                Pressable(opened);
                break;
            default:
                ShowThing(data);
                Pressable(opened);
                break;
        }
    }

    /// <summary>Lets the person take the thing away; without an action they cannot.</summary>
    public void SetRemove(Action? removed)
    {
        if (removed is not null) remover ??= CornerButton.Make(Owner).On(Point.TopRight);
        remover?.Pressed = removed;
        remover?.Show(removed is not null, MaterialIconKind.Close, "Cards/TAKE_AWAY");
    }

    void LayOut(float width)
    {
        if (isBeside) place.Asks(width, height);
        else Owner.Asks(width, height);
    }

    float WidthOf(RedeemableItemData.Type type)
    {
        var room = height - captionHeight;
        return type switch
        {
            RedeemableItemData.Type.Collectible => room / CardPlace.Shape,
            RedeemableItemData.Type.OddsBucket => Math.Max(room / CardPlace.Shape, 140),
            RedeemableItemData.Type.Parallel => room / CardPlace.Shape,
            RedeemableItemData.Type.Pack => Math.Max(room * PackShape, captionHeight > 0 ? 104 : 0),
            // a name needs more room than a number
            RedeemableItemData.Type.Trophy or RedeemableItemData.Type.Avatar or RedeemableItemData.Type.UserTitle1 or RedeemableItemData.Type.UserTitle2 =>
                Math.Max(room * 0.75f, captionHeight > 0 ? 120 : 0),
            RedeemableItemData.Type.ParallelBucket => 2 * height,
            // its number has a unit
            RedeemableItemData.Type.XP => Math.Max(room * 0.75f, captionHeight > 0 ? 84 : 0),
            _ => room * 0.75f,
        };
    }

    void Say(string words) => caption.Text = words;

    void Pressable(Action? opened)
    {
        if (opened is null) return;
        // many people press the name
        var button = place.New("Open").Fill(bottom: -captionHeight).Pressable(opened);
        button.Label = caption.Text;
    }

    void ShowThing(RedeemableItemData data)
    {
        var thing = Thing.Make(place.New("Thing").Fill(), null, above: 8);
        thing.StandIn = data.ItemType == RedeemableItemData.Type.Pack ? MaterialIconKind.CardsOutline : MaterialIconKind.TrophyOutline;
        if (data.ItemType is RedeemableItemData.Type.Coin or RedeemableItemData.Type.Gem or RedeemableItemData.Type.Ticket or RedeemableItemData.Type.XP)
        {
            var amount = UIUtility.FormatAmount(data.Count);
            var isXP = data.ItemType == RedeemableItemData.Type.XP;
            if (isXP) thing.StandIn = MaterialIconKind.StarShooting;
            thing.Show(isXP ? null : URLs.GetPropImageUrl($"{data.ItemType}".ToLowerInvariant()));
            Say(isXP ? I2Loc.Get("Awards/XP", amount) : amount);
            return;
        }
        Restart(ref loading, async token =>
        {
            var (name, address) = await Find(data, token);
            token.ThrowIfCancellationRequested();
            thing.Show(address);
            Say(data.Count > 1 ? $"{data.Count}× {name}" : name);
            place.Find("Open")?.Get<Button>()?.Label = caption.Text;
        });
    }

    async Task<(string Name, string? Address)> Find(RedeemableItemData data, CancellationToken token)
    {
        switch (data.ItemType)
        {
            case RedeemableItemData.Type.Pack:
                var pack = data.Pack ?? (await PacksManager.Existing.GetGroupedPackDefinitionsAsync([data.Id], token)).Data?.GetValueOrDefault(data.Id);
                return (isBeside || height < NarrowBelow ? ShortNameOf(pack) : pack?.Title ?? pack?.Name ?? "", URLs.GetThumbnailPackImageUrl(pack?.Image));
            case RedeemableItemData.Type.Trophy:
                var trophy = (await TrophyManager.Existing.GetGroupedTrophyDefinitionsAsync([data.Id], token)).Data?.GetValueOrDefault(data.Id);
                return (trophy?.Name ?? "", URLs.GetThumbnailTrophyImageUrl(trophy?.Image));
            default:
                var kind = data.ItemType switch { RedeemableItemData.Type.UserTitle1 => "user_title1", RedeemableItemData.Type.UserTitle2 => "user_title2", _ => "avatar" };
                var found = await Unlocks.Current.Find(new Dictionary<string, List<string>?> { [kind] = [data.Id] }, token);
                // titles have no picture of their own
                return found.Count > 0 ? (found[0].Name, found[0].Picture ?? URLs.GetPropImageUrl("plate")) : ("", null);
        }
    }

    // beside its picture, which says of which set it is, there is room for what kind it is
    static string ShortNameOf(PackDefinitionModel? pack) =>
        pack is { Year: not null, CardCount: > 1, Material: "paper" or "silver" or "gold" } ? I2Loc.Get($"Packs/OF_{pack.Material.ToUpperInvariant()}") : pack?.Title ?? pack?.Name ?? "";

    void ShowBucket(OddsBucketModel bucket, string? cacheTag)
    {
        var all = bucket.cards ?? [];
        var wanted = all.Exists(static card => !card.soldOut) ? all.FindAll(static card => !card.soldOut) : all;
        var ids = wanted.Select(static card => card.id).OfType<string>().ToList();
        var cycler = CardCyclerWidget.Make(place.New("Cards").At(Point.Centre, (height - CaptionHeight) / CardPlace.Shape, height - CaptionHeight));
        cycler.CollectibleShown.Add(card => Say(GetBucketName(bucket, ids.Count, card)));
        cycler.Init(ids, cacheTag);
    }

    /// <summary>How likely it is to find such a card, and what such cards are called.</summary>
    internal static string GetBucketName(OddsBucketModel bucket, int itemCount, CollectibleModel card)
    {
        var name = itemCount <= 1 ? card.FullName : card.Parallel?.Name ?? "";
        if (itemCount > 1 && name != "" && card.LimitedCount > 0) name = I2Loc.Get("DPM/LIMITED_EDITION_BUCKET", card.LimitedCount.ToString(CultureInfo.InvariantCulture), name);
        if (bucket.bucketEntryOdds <= 0) return name;
        if (bucket.bucketEntryOdds >= 1) return $"{I2Loc.GetPlural("DPM/ALL_GUARANTEED_PLURAL", bucket.cardsToChooseCount)}\n{name}";
        var (_, part, whole) = FractionConverter.Convert((decimal)bucket.bucketEntryOdds, 0);
        // what is only nearly certain must not read as certain
        return $"{(part == whole ? OddsStrip.Percent(bucket.bucketEntryOdds) : I2Loc.Get("DPM/ODDS", $"{part}", $"{whole}"))}\n{name}";
    }

    void ShowVersions(List<ParallelBucketModel> versions, Action? opened)
    {
        var list = place.AddColumn(4, name: "Odds").Fill();
        foreach (var version in versions.TakeLast(MostVersions).OrderBy(static version => version.bucketEntryOdds)) OddsStrip.Make(list, version, null, height / 8);
        Say(I2Loc.Get(versions.Count > MostVersions ? "DPM/MORE_ODDS" : "DPM/BASE_TIER_ODDS"));
        Pressable(opened);
    }
}
