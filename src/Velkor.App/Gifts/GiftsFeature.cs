namespace Velkor.Gifts;

/// <summary>What people are given for nothing: a box, gifts of time, and one for signing up.</summary>
public sealed class GiftsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Home(HomePlace.Rewards, FreeRewards.Build);
        book.AskAtHome(HomeQuestion.Gift, SignupBonus.Offer);
        book.Popup(PopupKind.MysteryBox, MysteryBoxPopup.Build);
        book.Popup(PopupKind.SignupGiveawaysBonus, SignupGiveawaysBonusPopup.Build);
    }
}
