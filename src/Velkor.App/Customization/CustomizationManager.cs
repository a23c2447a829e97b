using Velkor.CollectorTimeline;
using Velkor.Profile;
using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Customization;

/// <summary>Knows all faces and titles, and who shows which. Profiles bring theirs along, so that lists of people ask for nothing.</summary>
public sealed class CustomizationManager : StartupSingleton<CustomizationManager>, IStartupSystemAsync
{
    readonly RememberedLookup<ProfileCustomization> others = new(static (ids, token) => CustomizationService.Instance.FetchCustomizations(ids, token));

    /// <summary>None before it was first fetched.</summary>
    public CustomizationOptions? Options { get; private set; }

    /// <summary>What the person who is signed in shows and has won.</summary>
    public ProfileCustomization Own => new(ProfileManager.Instance?.Current?.Data.CustomizationData);

    public async Task<bool> StartupAsync()
    {
        if (!(await FetchOptions()).HasData) return false;
        GlobalEventDispatcher.Existing.dispatcher.AddListener<LanguageChangedEvent>(_ => RoutineManager.Start(async _ =>
        {
            // words have another name in each language
            if ((await NetworkUtility.Insist(() => FetchOptions())).HasData) OwnProfile.Current.Changed.Invoke();
        }));
        Unlocks.Current.Find = FindUnlocked;
        return true;
    }

    public async Task<ServiceResult<CustomizationOptions>> FetchOptions(CancellationToken token = default)
    {
        var found = await CustomizationService.Instance.FetchDefinitions(token);
        if (found.HasData) Options = found.Data;
        return found;
    }

    /// <summary>Asks anew only when something is not known yet.</summary>
    public async Task<CustomizationOptions?> FetchOptionsWith(IEnumerable<string> ids, CancellationToken token = default)
    {
        if (Options?.HasAll(ids) != true) await FetchOptions(token);
        return Options;
    }

    /// <summary>What somebody shows of whom only the id is known. Whoever asks in the same frame shares a call.</summary>
    public async Task<ProfileCustomization?> FetchCustomization(string profileId, CancellationToken token = default) =>
        OwnProfile.IsOwn(profileId) ? Own : (await others.Get([profileId], token)).Data?.GetValueOrDefault(profileId);

    /// <summary>"Golden Curator", or one word of it.</summary>
    public string TitleOf(string? first, string? second) => string.Join(' ', new[] { WordOf(first), WordOf(second) }.Where(static word => !string.IsNullOrEmpty(word)));

    public string NameOf(string id) => Options?.TryGet<CustomizationDefinition>(id, out var known) == true ? known.Name ?? "" : "";

    string? WordOf(string? id) => Options?.TryGet<UserTitleCustomizationDefinition>(id, out var word) == true ? word.Name : null;

    /// <summary>Shows something else of the person who is signed in, wherever they are seen.</summary>
    public async Task<ServiceResult<CustomizationData>> Select(IReadOnlyCollection<(string Type, string Id)> choices)
    {
        var answer = await CustomizationService.Instance.SelectMultipleCustomizations(choices);
        if (!answer.HasData || ProfileManager.Instance is not { Current: { } own } manager || own.Id != answer.Data.ProfileId) return answer;
        manager.UpdateCurrentUserProfile(own.Data with { CustomizationData = answer.Data }, pullAgainToUpdateCollectionScore: false);
        GlobalEventDispatcher.Instance?.dispatcher?.Dispatch(new ProfileCustomizationUpdatedEvent(Own));
        TimelineShelf.Renew();
        return answer;
    }

    /// <summary>The same with all that the person sees of it: a sign that it takes time, and why it did not work.</summary>
    public async Task<bool> Wear(IReadOnlyCollection<(string Type, string Id)> choices)
    {
        var answer = await Busy.While(() => Select(choices));
        if (!answer.HasData)
        {
            PopupManager.Instance?.Instantiate(I2Loc.Get("ProfileMenu/NOT_CHANGED"));
            return false;
        }
        foreach (var (type, id) in choices)
            AnalyticsManager.Instance?.Track($"profile.changed_{type}", $"{type}_name", Options?.TryGet<CustomizationDefinition>(id, out var worn) == true ? worn.Name : null, $"{type}_id", id);
        return true;
    }

    async Task<IReadOnlyList<UnlockedItem>> FindUnlocked(IReadOnlyDictionary<string, List<string>?> unlocks, CancellationToken token)
    {
        var ids = unlocks.Values.SelectMany(static ids => ids ?? []).ToList();
        var options = await FetchOptionsWith(ids, token);
        return [.. ids.Select(id => options?.TryGet<CustomizationDefinition>(id, out var found) == true
            ? new UnlockedItem(found.Name ?? "", found is AvatarCustomizationDefinition avatar ? avatar.GetPropertyFieldValue(AvatarCustomizationDefinition.Property.Image_Large) as string : null)
            {
                PutOn = () => Wear([(found.Type, id)]),
            }
            : null).OfType<UnlockedItem>()];
    }
}
