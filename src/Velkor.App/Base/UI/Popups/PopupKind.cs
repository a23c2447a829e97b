namespace Velkor;

/// <summary>
/// Every popup of the app. The feature that one belongs to announces how it is built; until then whoever asks for it is told that it was
/// cancelled.
/// </summary>
public enum PopupKind
{
    Generic,
    BlueButtons,
    Configurable,

    Choice,
    ToggleList,
    ToggleGroupList,
    SortFilter,
    InputField,
    CollectionScore,
    AttachWindow,
    TheaterMode,
    Share,
    GeneratingImage,

    AdvertFilm,
    Payment,
    DataPrivacy,
    Consent,
    NotificationDetails,
    Mail,
    Report,
    CommunityGuidelines,
    CommentEntry,
    CommentHistory,
    RateTrade,
    AvatarDetail,
    ContestRestricted,
    StoreItemInfo,
    MysteryBox,
    SignupGiveawaysBonus,
    CraftingRequirements,
    CraftingConfirmation,
    CampaignInfo,
    Tooltip,
}
