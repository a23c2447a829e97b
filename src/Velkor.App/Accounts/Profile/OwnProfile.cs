namespace Velkor;

/// <summary>Whoever is signed in, as the screens' frame shows them. <see cref="ProfileManager"/> keeps it up to date.</summary>
public sealed class OwnProfile
{
    static readonly RunSlot<OwnProfile> slot = new();

    public static OwnProfile Current => slot.Get(static () => new OwnProfile());

    /// <summary>None before somebody is signed in.</summary>
    public ProfileViewModel? Model
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changed.Invoke();
        }
    }

    public Signal Changed { get; } = new();

    /// <summary>Whether a profile is the own one; none, or one without an id, stands for it too.</summary>
    public static bool IsOwn(string? id) => string.IsNullOrEmpty(id) || id == Current.Model?.Id;
}
