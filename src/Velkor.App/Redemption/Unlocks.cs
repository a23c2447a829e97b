namespace Velkor.Redemption;

/// <summary>A face or a title for the profile that was unlocked, as people see it.</summary>
/// <param name="Picture">The address of its picture; none for a title.</param>
public sealed record UnlockedItem(string Name, string? Picture = null)
{
    /// <summary>Shows it on the profile from now on.</summary>
    public Func<Task<bool>>? PutOn { get; init; }
}

/// <summary>
/// Says what unlocked things are called and look like. The feature that knows them by name sets <see cref="Find"/>; without it a face is its picture,
/// and titles are not spoken of.
/// </summary>
public sealed class Unlocks
{
    const string Avatar = "avatar", LargeImage = "_lg";

    static readonly RunSlot<Unlocks> current = new();

    public static Unlocks Current => current.Get(static () => new Unlocks());

    /// <summary>Gives the things by kind and ids; those that it does not know are left out.</summary>
    public Func<IReadOnlyDictionary<string, List<string>?>, CancellationToken, Task<IReadOnlyList<UnlockedItem>>> Find { get; set; } = static (unlocks, _) =>
        Task.FromResult<IReadOnlyList<UnlockedItem>>([.. (unlocks.GetValueOrDefault(Avatar) ?? []).Select(static id => new UnlockedItem("", URLs.GetProfileAvatarImageUrl(id + LargeImage)))]);
}
