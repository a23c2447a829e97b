/*
 * Supplies the avatars for a show whose course OneByOneSequence controls. The plan holds ids by
 * kind; Prepare turns them into definitions, Place puts one on the rig, and GiveBack takes it away
 * before the next one and at a reset. If no id is known, Count stays 0 and the show closes without
 * showing anything.
 */
using Velkor.Customization;
using Velkor.Tempates;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>The faces and words that somebody has won, by their kinds.</summary>
public sealed class CustomizationCelebrationData : DirectorSetSequenceData
{
    public CustomizationCelebrationData(IReadOnlyDictionary<string, List<string>?> customizations, string? theme)
    {
        Customizations = customizations;
        if (HasAvatars) AddGroup(CustomizationCelebrationSequence.AVATAR_GROUP_KEY, theme, CustomizationCelebrationSequence.KeysOf("Customization"));
    }

    public IReadOnlyDictionary<string, List<string>?> Customizations { get; }
    public bool HasAvatars => Avatars.Count > 0;
    /// <summary>
    /// A missing kind and a kind with a null list both count as empty.
    /// </summary>
    internal IReadOnlyList<string> Avatars => Customizations.GetValueOrDefault(CustomizationDefinition.Avatar) ?? [];
}

/// <summary>Shows the faces that somebody has won.</summary>
public sealed class CustomizationCelebrationSequence() : OneByOneSequence<CustomizationCelebrationData>(AVATAR_GROUP_KEY, "Customization")
{
    public const string AVATAR_GROUP_KEY = "Avatar";

    readonly List<AvatarCustomizationDefinition> avatars = [];
    AvatarController? shown;

    /// <summary>
    /// Play asks this before Prepare has run, so it goes by the ids in the plan and not by avatars.
    /// </summary>
    protected override bool HasAny => Data is { HasAvatars: true };
    protected override int Count => avatars.Count;
    protected override bool TellsOfEach => true;

    protected override async Task Prepare(CancellationToken token)
    {
        var ids = Data!.Avatars;
        var options = await Busy.While(() => CustomizationManager.Existing.FetchOptionsWith(ids, token));
        // A reset during the fetch cancels the token; without this check the old answer would
        // still fill the list.
        token.ThrowIfCancellationRequested();
        // a face that nobody knows is passed over
        foreach (var id in ids)
            if (options?.TryGet<AvatarCustomizationDefinition>(id, out var avatar) == true) avatars.Add(avatar);
    }

    protected override (string? Name, Task? Loading) Place(int number, SceneObject on)
    {
        // Kept so that GiveBack can destroy it. If nothing is made, the loading task is null and
        // the name is shown without a wait.
        shown = AvatarFactory.Existing.Create(avatars[number], new AvatarCreationData { Size = TemplateSize.Normal }, on);
        return (avatars[number].Name, shown?.LoadingTask);
    }

    protected override void GiveBack()
    {
        if (shown.Live() is { } avatar) AvatarFactory.Instance?.Destroy(avatar);
        shown = null;
    }

    public override void Reset()
    {
        // Stops a running Prepare and takes the avatar away before the list is emptied.
        base.Reset();
        avatars.Clear();
    }
}
