using Velkor.Services;
using Velkor.UI;

namespace Velkor.CuratedCollections;

/// <summary>Asks for the name of a collection, and keeps asking until it is free.</summary>
static class CollectionNames
{
    const int CODE_DUPLICATE_NAME = 13120, CODE_INVALID_NAME = 13121, CODE_TOO_MANY = 13122, CODE_FULL = 13123, CODE_LIMITED = 13124;

    /// <summary>What the person can do about a refusal.</summary>
    public static readonly IReadOnlyDictionary<int, string> Refusals = new Dictionary<int, string>
    {
        [CODE_DUPLICATE_NAME] = "CuratedCollections/COLLECTION_NAME_IN_USE", [CODE_INVALID_NAME] = "CuratedCollections/COLLECTION_NAME_INVALID",
        [CODE_TOO_MANY] = "CuratedCollections/MSG_MAX_CURATED_COLLECTIONS_LIMIT_EXCEEDED", [CODE_FULL] = "CuratedCollections/MSG_MAX_COLLECTIBLES_LIMIT_EXCEEDED",
        [CODE_LIMITED] = "CuratedCollections/MSG_COLLECTIONS_CREATION_LIMITTED", [ErrorCodes.INAPPROPRIATE_COMMENT] = "CuratedCollections/COLLECTION_NAME_INAPPROPRIATE",
        [ErrorCodes.PROFILE_UNABLE_TO_COMMENT] = "Trades/UNABLE_TO_COMMENT", [ErrorCodes.NOT_FOUND_IN_DATABASE] = "CuratedCollections/MSG_UNKNOWN_COLLECTION",
    };

    /// <param name="send">Sends the name.</param>
    /// <param name="done">Told with the collection that now has it.</param>
    /// <param name="refusal">What is wrong with the name that stands there already.</param>
    public static void Ask(string confirm, string description, string name, Func<string, Task<ServiceResult<CollectionInfo>>> send, Action<CollectionInfo> done, string? refusal = null)
    {
        InputFieldPopup? popup = null;
        popup = PopupManager.Existing.InstantiateInputFieldPopup(new()
        {
            title = I2Loc.Get("CuratedCollections/TITLE_CHOOSE_COLLECTION_NAME"), description = I2Loc.Get(description), placeholderText = I2Loc.Get("CuratedCollections/ENTER_TITLE_PLACEHOLDER"),
            confirmText = I2Loc.Get(confirm), cancelText = I2Loc.Get("Common/Cancel"), characterLimit = ConfigManager.Get(ConfigSection.Config, "CuratedCollectionsNameCharacterLimit", 50), text = name,
            confirmCallback = typed => RoutineManager.Start(async _ =>
            {
                if (FindFault(typed) is { } fault)
                {
                    popup?.ShowWarningText(fault);
                    return;
                }
                var result = await Busy.While(() => send(typed.Trim()));
                if (result is { IsSuccess: true, Data: { } collection })
                {
                    popup?.Close();
                    done(collection);
                }
                else if (result.ServerCode is { } code && Refusals.TryGetValue(code, out var term)) popup?.ShowWarningText(I2Loc.Get(term));
                else PopupManager.Existing.DisplayServerErrorPopup(result);
            }),
        });
        if (refusal is not null) popup?.ShowWarningText(refusal);
    }

    static string? FindFault(string name) => !UIUtility.SaysSomething(RichTextExtensions.RemoveHtmlTags(name)) ? I2Loc.Get("CuratedCollections/COLLECTION_NAME_INVALID")
        : UIUtility.TryGetInvalidRichText(name, out var tag) ? I2Loc.Get("CuratedCollections/COLLECTION_NAME_INVALID_TAG_TEMPLATE", $"'{tag}'")
        : null;

    /// <summary>What the backend has against a name; none when it refused something else.</summary>
    public static string? FindFault(ServiceResult refused) =>
        refused.ServerCode is { } code and (CODE_DUPLICATE_NAME or CODE_INVALID_NAME or ErrorCodes.INAPPROPRIATE_COMMENT) ? I2Loc.Get(Refusals[code]) : null;

    /// <summary>Asks for the name of one more, unless there is no room for it.</summary>
    public static void AskForOneMore(string confirm, string name, Func<string, Task<ServiceResult<CollectionInfo>>> send, Action<CollectionInfo> done) => RoutineManager.Start(async _ =>
    {
        if (await Busy.While(CuratedCollectionsService.Instance.HasRoom)) Ask(confirm, "CuratedCollections/MSG_CREATE_COLLECTION", name, send, done);
        else PopupManager.Existing.Instantiate(I2Loc.Get(Refusals[CODE_TOO_MANY]));
    });

    /// <summary>Begins a new collection, perhaps with a card.</summary>
    public static void AskForNew(IReadOnlyList<string> cards, Action<CollectionInfo> done)
    {
        if (Login.LoginNavigationHandler.ShowGuestPopup("curated_collections.collections.create_clicked", () => AskForNew(cards, done))) return;
        AnalyticsManager.Instance?.TrackEvent("curated_collections.collections.create_clicked");
        AskForOneMore("Common/CREATE", "",
            name => NetworkUtility.Press($"collection {name}", press => CuratedCollectionsService.Instance.CreateCollection(name, cards, press)), made =>
            {
                AnalyticsManager.Instance?.Track("curated_collections.collections.created", "collection_id", made.Id, "collection_name", made.Name);
                done(made);
            });
    }
}
