namespace Velkor;

/// <summary>The values that the app as a whole remembers between runs. Features keep records of their own for their own keys.</summary>
public static class QurelPlayerPrefs
{
    public const string NO_ACTIVE_FAN_NAME = "NOFAN";
    public const int REDEMPTION_CONTAINER_TAP_HINT_VIEWS_COUNT = 3;

    public static readonly PlayerPrefRecord<string> p_ProfileId = new("ProfileId", "");
    public static readonly PlayerPrefRecord<string> p_VorsaneProfileId = new("VorsaneProfileId", "");

    /// <summary>The signed-in person's name; "NOFAN" when nobody is signed in.</summary>
    public static readonly PlayerPrefRecord<string> p_Name = new("FanName", NO_ACTIVE_FAN_NAME);

    public static readonly ProtectedPrefRecord p_LegacyToken = new("jwt");
    public static readonly ProtectedPrefRecord p_MorvexToken = new("jwttoken");

    /// <summary>The access token of the current backend; empty means that nobody has signed in here.</summary>
    public static readonly ProtectedPrefRecord p_VorsaneToken = new("vorsanejwt");
    public static readonly ProtectedPrefRecord p_VorsaneRefreshToken = new("vorsanerefreshtoken");

    public static readonly PlayerPrefRecord<bool> FtueShown = new("ftue_shown");
    public static readonly PlayerPrefRecord<bool> FtueCompleted = new("ftue_completed");
    public static readonly PlayerPrefRecord<string> qurelUserId = new("qurel_user_id", "");
    public static readonly PlayerPrefRecord<string> MessagingTokenToRegister = new("push_token", "");
    public static readonly PlayerPrefRecord<DateTime> LastPercentileRefresh = new("last_percentile_refresh");
    public static readonly PlayerPrefRecord<string> CollectionScorePercentile = new("collection_score_percentile", "");
    public static readonly PersonalPrefRecord<string> pendingNotificationIds = new("Pending_Notificiation_Ids", "");
    public static readonly PlayerPrefRecord<int> RedemptionContainerTapHintViews = new("RedemptionContainerTapHintViews", REDEMPTION_CONTAINER_TAP_HINT_VIEWS_COUNT);
    public static readonly PersonalPrefRecord<bool> MuteContestRestrictedPopup = new("MuteContestRestrictedPopup");

    /// <summary>What somebody has in the edition that they are in now. Whoever is in several has other cards and letters in each.</summary>
    public static PersonalPrefRecord<string> OfEdition(string key) => new(GameConfig.IsDefaultAppSet ? key : $"{key}:{GameConfig.AppStringLower}", "");
}
