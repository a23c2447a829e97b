using Velkor.Profile;

namespace Velkor;

/// <summary>A person at one moment, for headers and lists.</summary>
public sealed record ProfileViewModel
{
    /// <summary>Whoever is signed in.</summary>
    public ProfileViewModel() : this(ProfileManager.Instance?.Current) => Status = ProfileManager.STATUS_OFFLINE;

    /// <summary>Somebody of whom no more is known.</summary>
    public ProfileViewModel(string id, string username) : this((ProfileModel?)null) => (Id, Username) = (id, username);

    /// <param name="model">None for somebody who could not be fetched: they have no id.</param>
    public ProfileViewModel(ProfileModel? model)
    {
        if (model is null) return;
        Id = model.Id;
        (Username, IsGuest, RegisteredAndVerified) = (model.Username, model.IsGuest, model.RegisteredAndVerified);
        (Coins, Gems, XP, CollectionScore) = (model.Coins, model.Gems, model.XP, model.CollectionScore);
        (TradeScore, TradeRatingCount) = (model.TraderRating, model.TraderRatingCount);
        (FollowingCount, FollowerCount) = (model.FollowingCount, model.FollowerCount);
        TotalCollectibleCount = model.TotalInstanceCollectibleCount;
        (AvatarId, Status) = (model.AvatarId, model.Status);
        (UserTitle1Id, UserTitle2Id) = (model.Data.CustomizationData?.UserTitle1Id, model.Data.CustomizationData?.UserTitle2Id);
        if (ProfileManager.Instance?.Current is not { } own || own.Id == Id) return;
        Following = own.Following.ContainsKey(Id);
        Ignored = own.IgnoredUsers.ContainsKey(Id);
    }

    /// <summary>The people that an answer brings along, by their ids.</summary>
    public static Dictionary<string, ProfileViewModel> ById(IReadOnlyDictionary<string, ProfileData>? profiles) =>
        (profiles ?? new Dictionary<string, ProfileData>()).ToDictionary(static entry => entry.Key, static entry => new ProfileViewModel(new ProfileModel(entry.Value)));

    public string Id { get; init; } = "";

    /// <summary>The name for people to read, whatever the backend has put in the place of an erased one.</summary>
    public string Username
    {
        get => IsGuest ? I2Loc.Get("Common/Guest") : field.StartsWith(User.GDPR_USERNAME_PREFIX, StringComparison.Ordinal) ? User.GDPR_USERNAME_DISPLAY : field;
        init;
    } = "";
    public bool IsGuest { get; init; }
    public bool RegisteredAndVerified { get; init; }
    public int Coins { get; init; }
    public int Gems { get; init; }
    public double CollectionScore { get; init; }
    public double TradeScore { get; init; }
    public int TradeRatingCount { get; init; }

    /// <summary>How content people were who traded with them, as "★ 4.9". It says something only when somebody has rated.</summary>
    public string Stars => $"★ {UIUtility.FormatNumber(TradeScore, 1)}";
    public int XP { get; init; }
    public int FollowingCount { get; init; }
    public int FollowerCount { get; init; }
    public int TotalCollectibleCount { get; init; }
    public string? AvatarId { get; init; }
    public string? UserTitle1Id { get; init; }
    public string? UserTitle2Id { get; init; }

    /// <summary>The words that they have chosen for themselves, such as "Golden Curator"; empty without any.</summary>
    public string Title => Customization.CustomizationManager.Instance?.TitleOf(UserTitle1Id, UserTitle2Id) ?? "";
    public string? Status { get; init; }

    /// <summary>Whether the person who is signed in follows this one.</summary>
    public bool Following { get; set; }
    public bool Ignored { get; set; }
}
