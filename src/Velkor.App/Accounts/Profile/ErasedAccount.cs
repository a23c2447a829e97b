namespace Velkor;

/// <summary>Somebody has had everything about them erased: then this device must not remember them either.</summary>
static class ErasedAccount
{
    /// <summary>Puts meaningless texts in the place of what is stored of an erased account, if that is the one signed in.</summary>
    public static void ForgetStored(ProfileModel? profile)
    {
        if (profile is not { IsLocalProfile: true, User.IsGDPR: true }) return;
        QurelPlayerPrefs.p_Name.p_Value = User.GDPR_USERNAME_DISPLAY;
        foreach (var record in (PlayerPrefRecord<string>[])[
            QurelPlayerPrefs.p_VorsaneToken, QurelPlayerPrefs.p_MorvexToken, QurelPlayerPrefs.p_LegacyToken, QurelPlayerPrefs.p_ProfileId,
            QurelPlayerPrefs.qurelUserId, QurelPlayerPrefs.p_VorsaneProfileId, QurelPlayerPrefs.p_VorsaneRefreshToken])
            record.p_Value = AppRun.Current.NextId().ToString();
        _ = ProtectedStore.Current.Save();
        _ = Preferences.Current.Save();
        WebSocketManager.Instance?.Disconnect();
    }
}
