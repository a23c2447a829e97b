using Velkor.Profile;

namespace Velkor;

/// <summary>How an account is signed in to.</summary>
public enum LoginAuthType
{
    /// <summary>An account whose sign-in was taken away.</summary>
    Unknown = -1,
    /// <summary>An account of our own, with a name and a password.</summary>
    Qurel,
    Facebook,
    Twitter,
    Google,
    Apple,
    /// <summary>A guest.</summary>
    Anonymous,
    /// <summary>The person had everything about them erased.</summary>
    GDPR,
}

/// <summary>The account behind a profile.</summary>
public sealed class User
{
    public const string GDPR_USERNAME_PREFIX = "QUREL_GDPR_";
    public const string GDPR_USERNAME_DISPLAY = "UNKNOWN*1B";

    public User(UserData data)
    {
        Data = data;
        AuthType = data.AuthType is null or "" or "unlinked" ? LoginAuthType.Unknown : new SerializableEnum<LoginAuthType>(data.AuthType);
    }

    public UserData Data { get; }
    public LoginAuthType AuthType { get; }
    public string? Id => Data.UserId;
    public bool IsGuest => AuthType == LoginAuthType.Anonymous;
    public bool IsGDPR => AuthType == LoginAuthType.GDPR;

    /// <summary>The name for people to read.</summary>
    public string Username => IsGuest ? I2Loc.Get("Common/Guest") : IsGDPR ? GDPR_USERNAME_DISPLAY : Data.Username ?? "";
}
