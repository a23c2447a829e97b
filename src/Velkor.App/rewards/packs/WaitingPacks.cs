using Velkor.Home;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.Services.Packs;

namespace Velkor.Packs;

/// <summary>The person's sealed packs on the table at home, the oldest first, and what opens them. While there are none, the way to new ones.</summary>
sealed class WaitingPacks : Component, IFocusWatcher
{
    /// <summary>No evening is long enough for more, and the server opens no more at a time.</summary>
    const int MostAtOnce = 100;

    Routine? looking;
    PackTable table = null!;
    bool isAnswered;
    List<PackInstanceModel> packs = [];
    IReadOnlyDictionary<string, PackDefinitionModel> kinds = new Dictionary<string, PackDefinitionModel>();

    public static void Build(SceneObject shelf) => shelf.Add<WaitingPacks>();

    // it has its room before there is an answer: nothing below it jumps
    protected override void OnCreate() => table = PackTable.Make(Owner);

    // also each time that the person comes back
    protected override void OnEnable()
    {
        this.HearWhileActive<RedemptionAcquiredEvent>(_ => Look());
        Look();
    }

    // a window that stood open over night has another day's pack
    public void OnApplicationFocus(bool focused)
    {
        if (focused && IsRunning) Look();
    }

    void Look() => RestartWhileActive(ref looking, async token =>
    {
        if (ProfileManager.Instance?.ProfileId is not { Length: > 0 } profile) return;
        packs = await Patience.Ask(() => PacksService.Instance.FindSealedPacks("profile", profile, token), token, OnMissed);
        if (packs.Count > 0 && (await PacksManager.Existing.GetGroupedPackDefinitionsAsync([.. packs.Select(static pack => pack.PackId ?? "").Distinct()], token)).Data is { } known) kinds = known;
        Show();
    });

    // home has more to show than packs, and what was seen once stays
    void OnMissed(ServiceResult result)
    {
        if (!isAnswered) table.Show(FailureWords.For(result.Code).Title, [], I2Loc.Get("Error/Try Again"), Look);
    }

    void Show()
    {
        isAnswered = true;
        if (packs.Count == 0)
        {
            HomeScreen.Invite(table);
            return;
        }
        var pictures = packs.Select(pack => URLs.GetFullSizePackImageUrl(kinds.GetValueOrDefault(pack.PackId ?? "")?.Image));
        table.Show(I2Loc.GetPlural("Packs/WAITING", packs.Count), [.. pictures], I2Loc.Get("Packs/OPEN"), () => Open(1),
            packs.Count > 1 ? (I2Loc.Get("Packs/OPEN_ALL"), () => Open(MostAtOnce)) : null);
    }

    void Open(int number)
    {
        var opened = packs.Take(number).ToList();
        // the person may go on to another screen from within
        RoutineManager.Start(async _ =>
        {
            var granted = new RedemptionResponseData { PackInstanceIds = opened.ToDictionary(static pack => pack.Id, static pack => pack.PackId ?? "") };
            var outcome = await RedemptionAcquisitionHelper.Acquire(granted, pack: table.First);
            // they can't be opened again, however long the server takes to say what is left
            if (outcome != AcquisitionOutcome.Failed && !IsDestroyed && packs.RemoveAll(opened.Contains) > 0) Show();
        });
    }
}
