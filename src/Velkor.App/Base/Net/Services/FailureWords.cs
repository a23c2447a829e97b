namespace Velkor.Services;

/// <summary>What people read when something could not be fetched: what happened, and what they can do about it.</summary>
public readonly record struct FailureWords(string Title, string Text)
{
    public static FailureWords For(GeneralResponseCode code)
    {
        var (title, text) = code switch
        {
            GeneralResponseCode.NO_INTERNET => ("Common/No Connection", "Common/Cannot Connect"),
            GeneralResponseCode.UNDER_MAINTENANCE => ("Common/MAINTENANCE_TITLE", "Common/MAINTENANCE_BODY"),
            GeneralResponseCode.CLOCK_ERROR => ("Common/CLOCK_ERROR", "Common/MSG_CLOCK_ERROR"),
            GeneralResponseCode.DISK_FULL => ("Common/DISK_FULL", "Common/MSG_DISK_FULL"),
            _ => ("Common/Error", "Common/MSG_APP_ENCOUNTERED_ERROR"),
        };
        return new(I2Loc.Get(title), I2Loc.Get(text));
    }
}
