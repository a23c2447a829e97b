namespace Velkor;

public sealed record ProfileHeaderUpdatedModel(ProfileViewModel profileViewModel) : IEventModel;

/// <summary>Headers show this person now.</summary>
public sealed class ProfileHeaderUpdatedEvent : Event<ProfileHeaderUpdatedModel>
{
    /// <summary>
    /// Something about the person who is signed in has changed, such as their coins: the numbers run to their new values.
    /// </summary>
    public bool shouldAnimate { get; init; }
}
