using Velkor.Gifts;
using Velkor.Home;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.Services.Packs;

namespace Velkor.Packs;

/// <summary>The person's sealed packs on the table at home, the oldest first, and what opens them. While there are none, the way to new ones.</summary>
sealed class WaitingPacks : HomeShelf<WaitingPacks.Found>
{
    /// <summary>No evening is long enough for more, and the server opens no more at a time.</summary>
    internal const int MostAtOnce = 100;

    /// <param name="Gift">The pack of the day, also when it has been taken.</param>
    internal sealed record Found(List<PackInstanceModel> Packs, IReadOnlyDictionary<string, PackDefinitionModel> Kinds, TimedClaimable? Gift);

    PackTable table = null!;
    Found? found;
    string seen = "";
    Routine? waiting;

    public static void Build(SceneObject shelf) => shelf.Add<WaitingPacks>();

    // the table has its room before there is an answer: nothing below it jumps
    protected override void OnCreate() => table = PackTable.Make(Owner);

    protected override bool ShowsOld => false;

    // they may have been opened in the inbox
    protected override void OnEnable()
    {
        if (found is not null) Show(found);
        base.OnEnable();
    }

    protected override async Task<ServiceResult<Found>> Ask(CancellationToken token)
    {
        var packs = await PacksService.Instance.FindSealedPacks("profile", ProfileManager.Existing.ProfileId, token);
        if (!packs.HasData) return packs.With<Found>(null);
        var kinds = packs.Data.Count == 0 ? null : (await PacksManager.Existing.GetGroupedPackDefinitionsAsync([.. packs.Data.Select(static pack => pack.PackId ?? "").Distinct()], token)).Data;
        var gifts = packs.Data.Count > 0 ? null : (await TimedClaimableService.Instance.Find(token)).Data;
        return packs.With<Found>(new(packs.Data, kinds ?? found?.Kinds ?? new Dictionary<string, PackDefinitionModel>(),
            gifts?.Where(static gift => gift.Redeemable.Packs.Count > 0).MinBy(static gift => gift.TimeUntilNextClaim)));
    }

    // home has more to show than packs, and what was seen once stays
    protected override void Miss(ServiceResult result)
    {
        if (found is not null) return;
        seen = "";
        table.Show(FailureWords.For(result.Code).Title, [], I2Loc.Get("Error/Try Again"), Look);
    }

    protected override void Show(Found now)
    {
        found = now;
        // what was opened since the server was asked can't be opened again
        now.Packs.RemoveAll(PacksService.IsOpened);
        var (packs, kinds, gift) = now;
        // until it is known, nobody is sent away until tomorrow
        var invitation = gift is not { IsClaimable: false } ? "Home/HERO_TITLE_GIFT" : ComesToday(gift) ? "Home/HERO_TITLE_TODAY" : "Home/HERO_TITLE";
        if (gift is { IsClaimable: false }) AwaitTomorrow(now, gift);
        // the same packs stay where they lie: one of them may just be on its way back there
        var look = $"{Localization.Current.Language.Code} {invitation} {kinds.Count} {string.Join(' ', packs.Select(static pack => pack.Id))}";
        if (look == seen) return;
        seen = look;
        if (packs.Count == 0)
        {
            HomeScreen.Invite(table, invitation);
            return;
        }
        var pictures = packs.Select(pack => URLs.GetFullSizePackImageUrl(kinds.GetValueOrDefault(pack.PackId ?? "")?.Image));
        table.Show(I2Loc.GetPlural("Packs/WAITING", packs.Count), [.. pictures], I2Loc.Get("Packs/OPEN"), () => Open(1),
            packs.Count > 1 ? (I2Loc.Get("Packs/OPEN_ALL"), () => Open(MostAtOnce)) : null, isCalling: true);
    }

    // in America the game's next day begins in the evening
    bool ComesToday(TimedClaimable gift) =>
        gift.NextClaim is { } next && TimeZoneInfo.ConvertTimeFromUtc(next, Stage.Run.Clock.LocalTimeZone).Date == Stage.Run.Clock.GetLocalNow().Date;

    // another day may begin while they look, and a computer may sleep
    void AwaitTomorrow(Found now, TimedClaimable gift) => Restart(ref waiting, async token =>
    {
        await Wait.RealSeconds(Math.Clamp(gift.TimeUntilNextClaim.TotalSeconds, 1, 600), token);
        if (found == now) Show(now);
    });

    void Open(int number)
    {
        if (found is null) return;
        var granted = new RedemptionResponseData { PackInstanceIds = found.Packs.Take(number).ToDictionary(static pack => pack.Id, static pack => pack.PackId ?? "") };
        // the person may go on to another screen from within
        RoutineManager.Start(async _ =>
        {
            await RedemptionAcquisitionHelper.Acquire(granted, pack: table.First);
            if (!IsDestroyed) Show(found);
        });
    }
}
