using System.Globalization;
using Velkor.Profile;

namespace Velkor;

/// <summary>
/// Somebody's profile as it was last told, and what follows from it: whether they are a guest, whether their address is confirmed.
/// </summary>
public sealed partial class ProfileModel
{
    ProfilePreferencesDTO? preferences;

    public ProfileModel(ProfileData data) => Update(data);

    /// <summary>The latest record, replaced as a whole.</summary>
    public ProfileData Data { get; private set; } = new();

    /// <summary>The account. A record that comes without one changes nothing about it.</summary>
    public User User { get; private set; } = new(new UserData());

    public bool EmailOn { get; set; }

    public string Id => Data.Id ?? "";
    public string Username => User.Username;
    public LoginAuthType AuthType => User.AuthType;
    public string? UserId => User.Id;
    public string? Email => User.Data.Email;
    public int Coins => Data.Coins;
    public int Gems => Data.Gems;
    public double CollectionScore => Data.CollectionValueTotal;
    public int XP => Data.XP;
    public int TotalInstanceCollectibleCount => Data.CollectibleInstanceCount;
    public float TraderRating => Data.TraderRating;
    public int TraderRatingCount => Data.TraderRatingCount;
    public bool? EmailOptIn => Data.EmailOptIn;
    public string? Status => Data.Status;
    public string AvatarId => Data.CustomizationData?.AvatarId ?? "";
    public IReadOnlyList<string> Tags => Data.ProfileTags ?? [];
    public bool IsGuest => User.IsGuest;

    /// <summary>Other services have confirmed the address already.</summary>
    public bool Verified => AuthType != LoginAuthType.Qurel || User.Data.Verified;
    public bool RegisteredAndVerified => !IsGuest && Verified;

    /// <summary>Whoever came by another service may have none.</summary>
    public bool HasConfirmedEmail => RegisteredAndVerified && !string.IsNullOrEmpty(Email);

    /// <summary>Whether this is the person who is signed in.</summary>
    public bool IsLocalProfile => ProfileManager.Instance?.Current is { } own && own.Id == Id;

    /// <summary>When they came. Whoever came while their clock was far ahead is no longer new.</summary>
    public DateTimeOffset? Since => !DateTimeOffset.TryParse(Data.CreatedAtDate, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var since) ? null
        : since < AppRun.Current.Clock.GetUtcNow().AddDays(1) ? since
        : DateTimeOffset.UnixEpoch;

    /// <summary>What the person has chosen for their status. Only a choice that the backend knows of can be changed.</summary>
    public string? StatusPreference
    {
        get => Data.StatusPreference;
        set
        {
            if (Data.StatusPreference is not null) Data = Data with { StatusPreference = value };
        }
    }

    public bool HasPreferences => preferences?.ProfileId is { Length: > 0 } owner && owner == Id;
    public bool HasSetPrivacyPreferences => PrivacyPreferences is not null;
    public PrivacyPreferences? PrivacyPreferences
    {
        get => preferences?.PrivacyPreferences;
        set => preferences = new() { ProfileId = Id, PrivacyPreferences = value };
    }

    public void Update(ProfileData data)
    {
        if (data.User is { } account)
        {
            User = new User(account);
            EmailOn = account.EmailOn;
        }
        UpdateSocialData(data.SocialData);
        Data = data;
    }

    /// <summary>Merges what is told of this person; what belongs to another one is replaced.</summary>
    public void UpdatePreferences(ProfilePreferencesDTO? told) => preferences = told is not null && HasPreferences
        ? preferences! with { PrivacyPreferences = told.PrivacyPreferences ?? PrivacyPreferences }
        : told;
}
