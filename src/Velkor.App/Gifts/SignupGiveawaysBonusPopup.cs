using Velkor.Engine.Text;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Gifts;

/// <summary>The gift for signing up: what is in it, and the one button that takes it. There is no other way out.</summary>
public sealed class SignupGiveawaysBonusPopup : Popup
{
    const float FaceSize = 190;

    SceneObject things = null!;
    Button claimButton = null!;

    public override string Label => I2Loc.Get("Claim/WELCOME_GIFT");
    protected override Selectable? FirstChoice => claimButton;

    public static void Build(SceneObject root)
    {
        var popup = root.Add<SignupGiveawaysBonusPopup>();
        var panel = PopupFrame.Make(root).Panel;
        var stage = panel.New("Gift").Asks(height: 330);
        stage.AddGlow(Kit.LampLight.WithAlpha(0.6f), 1100, 1100, Point.Centre, 0, 60).Rays = 18;
        popup.things = stage.New("Things").Fill();
        // they are only looked at
        popup.things.Add(new Group { Interactable = false });
        stage.AddThing(URLs.GetPropImageUrl("parcel"), 330, 330, Point.Bottom, 0, -16, 0, 24);
        panel.AddHeadline("", 54, align: TextAlign.Centre).Localized("Claim/WELCOME_GIFT");
        panel.AddText("", align: TextAlign.Centre).Localized("Claim/WELCOME_GIFT_TEXT");
        popup.claimButton = panel.AddAction("Awards/CLAIM", popup.Claim, ButtonLook.Main);
        popup.claimButton.Owner.Asks(height: 104);
    }

    public void Show(Redeemable gift)
    {
        AnalyticsManager.Instance?.TrackRegistrationEvent("registration.signup_bonus_popup.viewed");
        things.Clear();
        // they stand out of the parcel
        var hand = things.AddHand(150, 110, 40).Top(230, 0, 0, 70);
        foreach (var card in gift.Collectibles.Keys) CollectibleSlotView.Make(hand.New("Card")).Show(card, RedeemableItemPanel.CacheTag);
        if (gift.UnlockedCustomizationIdsOfType("avatar") is not [var face, ..]) return;
        var thing = things.AddThing(null, FaceSize, FaceSize, Point.Right, 10, 10, 8, 18);
        Run(async token =>
        {
            var found = await Unlocks.Current.Find(new Dictionary<string, List<string>?> { ["avatar"] = [face] }, token);
            if (found.Count > 0) thing.Show(found[0].Picture);
        });
    }

    void Claim()
    {
        AnalyticsManager.Instance?.TrackRegistrationEvent("registration.signup_bonus_popup.claimed");
        AnalyticsManager.Instance?.TrackFTUECompleted();
        End(PopupEnd.Confirmed);
    }
}
