using Velkor.Redemption;
using Velkor.Services.Mail;
using Velkor.UI;

namespace Velkor.Mail;

/// <summary>A letter, with its gift taped to it. It ends confirmed when the person takes the gift, or throws a letter without one away.</summary>
public sealed class LetterPopup : Popup
{
    const float GiftHeight = 420;

    SceneObject leaf = null!;
    Button first = null!;
    string title = "";

    public override string Label => title;
    protected override Selectable? FirstChoice => first;

    public static void Build(SceneObject root) => root.Add(new LetterPopup { leaf = PopupFrame.Make(root).Panel });

    public void Show(MailInstance letter)
    {
        var content = letter.MailDefinition;
        title = content?.Title ?? "";
        leaf.Get<StackGroup>()!.Align = Point.TopLeft;
        var head = leaf.AddHeadline(title, 54);
        head.SmallestFontSize = TypeSize.Title;
        leaf.AddQuietText(UIUtility.GetTimestamp(letter.CreatedAt));
        leaf.AddText(content?.Message ?? "");
        var links = DeepLinkButtonPanel.Make(leaf);
        links.Show((content?.Deeplinks ?? []).Select(static link => new DeeplinkModel(link.Url ?? "", link.Title ?? "", link.Args)));
        links.DeeplinkClicked.Add(link =>
        {
            AnalyticsManager.Instance?.Track("Mail.link_clicked", "link", link.Url);
            End(PopupEnd.Cancelled, Only(() => _ = DeepLinkManager.Existing.Navigate(link.Link, DeepLinkSource.LINK_WIDGET)));
        });
        if (content?.Redeemable is { } gift) AddGift(new Redeemable(gift, null));
        // a letter is thrown away quietly, and a gift taken with joy
        var main = leaf.AddAction(content?.Redeemable is null ? "Common/DELETE" : "Common/Claim", () => End(PopupEnd.Confirmed), content?.Redeemable is null ? ButtonLook.Plain : ButtonLook.Main);
        var close = leaf.AddAction("Common/CLOSE", () => End(PopupEnd.Cancelled), ButtonLook.Quiet);
        first = content?.Redeemable is null ? close : main;
    }

    void AddGift(Redeemable gift)
    {
        var place = leaf.New("Gift").Asks(height: GiftHeight);
        var reward = place.AddReward(GiftHeight, 1);
        reward.Owner.At(Point.Centre, GiftHeight, GiftHeight);
        reward.Show(gift);
        reward.Owner.Get<StackGroup>()?.Align = Point.Centre;
        // tape holds what is flat
        if (!gift.HasPacks && !gift.HasCollectibles) return;
        place.AddTape(Point.Centre, 128, -136, 158, 42);
        place.AddTape(Point.Centre, 128, 140, 152, -38);
    }

    protected override bool OnBack()
    {
        End(PopupEnd.Cancelled);
        return true;
    }
}
