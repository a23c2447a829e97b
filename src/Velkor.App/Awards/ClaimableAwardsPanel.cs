using Velkor.Collectibles;
using Velkor.Services;
using Velkor.Services.Textures;
using Velkor.UI;

namespace Velkor.Awards;

/// <summary>The awards that wait to be taken, side by side: the next ones look in at the edges. Without any there is nothing to see.</summary>
public sealed class ClaimableAwardsPanel : Component
{
    const int MostShown = 10;

    /// <summary>Above a panel its thing stands out; at the sides there is a little of the next ones.</summary>
    const float Height = AwardPanel.Height + 24, LooksIn = Space.Two, Folds = 0.2f;

    static readonly MotionProperty<LayoutElement, float> height = new(static element => element.PreferredHeight ?? 0, static (element, value) => (element.MinimumHeight, element.PreferredHeight) = (value, value));

    readonly Dictionary<SceneObject, AwardModel> shown = [];
    IReadOnlyList<AwardModel> awards = [];
    int waiting;
    ButtonLook look = ButtonLook.Main;
    SceneObject room = null!;
    float reachesOut;
    SnapScrollView carousel = null!;
    bool isClaiming;
    string? prepared;

    /// <summary>Told when an award was taken.</summary>
    public Signal OnClaim { get; } = new();

    /// <summary>Told how many there are, each time that this was asked.</summary>
    public Signal<int> Shown { get; } = new();

    /// <param name="keepsRoom">Whether there will be some, so that they find their room.</param>
    /// <param name="reachesOut">How far beside the page the next ones look in, so that the one in the middle is as wide as what is below it.</param>
    public static ClaimableAwardsPanel Make(SceneObject parent, bool keepsRoom = false, float reachesOut = 0)
    {
        var item = parent.New("Awards").Asks(height: keepsRoom ? Height : 0);
        var made = item.Add<ClaimableAwardsPanel>();
        (made.room, made.reachesOut) = (item.New("Room").Fill(), reachesOut);
        made.carousel = made.room.AddCarousel(made.BuildCell, made.Fill, cellWidth: window => made.awards.Count > 1 ? window.X - LooksIn : window.X, spacing: Space.Half);
        made.room.SetActive(false);
        return made;
    }

    void BuildCell(SceneObject cell)
    {
        var panel = cell.AddAward();
        panel.Owner.Bottom(AwardPanel.Height);
        panel.Claimed.Add(() => Claim(shown[cell]));
    }

    void Fill(SceneObject cell, int index)
    {
        var award = shown[cell] = awards[index];
        cell.GetBelow<AwardPanel>()!.SetLook(look);
        cell.GetBelow<AwardPanel>()!.Show(I2Loc.GetPlural("Awards/WAITING", waiting), award.Title, isClaimable: true, award.Redeemable);
    }

    /// <summary>Whether they are what the page is for.</summary>
    public void SetLook(ButtonLook wanted)
    {
        look = wanted;
        foreach (var cell in shown.Keys) cell.GetBelow<AwardPanel>()?.SetLook(look);
    }

    /// <summary>Called when something has happened to the awards, by whoever has them shown with <see cref="Take"/>. Without it the panel asks for them itself.</summary>
    public Action? Changed { get; set; }

    protected override void OnEnable()
    {
        // one of them may have been taken in its set
        if (awards.Any(static award => award.Status != AwardStatus.Claimable)) Take(new(awards, waiting));
        if (Changed is null) Refresh();
    }

    public void Refresh()
    {
        if (Changed is not null) Changed();
        // a screen can also be opened alone, with nobody signed in
        else if (ProfileManager.Instance is not null) Run(async token =>
        {
            // what is seen stays until there is news
            if ((await Find(token)).Data is { } found && !token.IsCancellationRequested) Take(found);
        });
    }

    public sealed record Found(IReadOnlyList<AwardModel> Awards, int Count);

    public static async Task<ServiceResult<Found>> Find(CancellationToken token)
    {
        if (AwardsManager.Instance is not { } manager || await manager.GetClaimableAwards(MostShown, token) is not { } found) return new ServiceResult(GeneralResponseCode.UNKNOWN_ERROR).With<Found>(null);
        // who was away for long has more than are fetched
        var count = found.Count < MostShown ? found.Count : await manager.FetchNumClaimableCountOnly(true) ?? found.Count;
        List<AwardModel> all = [.. UnseenAwards.All.Concat(found).DistinctBy(static award => award.InstanceId)];
        return ServiceResult.Success.With<Found>(new(all, count + all.Count - found.Count));
    }

    public void Take(Found found)
    {
        if (isClaiming) return;
        // what was taken a moment ago may be among them
        awards = [.. found.Awards.Where(static award => award.Status == AwardStatus.Claimable)];
        waiting = found.Count - found.Awards.Count + awards.Count;
        Show();
    }

    void Show()
    {
        if (awards.Count == 0)
        {
            if (room.ActiveSelf) Fold();
            else Leave();
            return;
        }
        Owner.Get<Motions>()?.Finish();
        Owner.Asks(height: Height);
        room.SetActive(true);
        var beside = awards.Count > 1 ? -reachesOut : 0;
        room.Fill(beside, 0, beside);
        room.FadeTo(1, 0);
        Shown.Invoke(awards.Count);
        ContentArea.KeepSelection(room, () => carousel.Init(awards.Count, Math.Clamp(carousel.CurrentIndex, 0, awards.Count - 1), isRing: awards.Count > 2));
        Run(PrepareFilm);
    }

    /// <summary>The film of a card is only made when somebody asks for it, and that takes a while: it begins before the first award is taken, not then.</summary>
    async Task PrepareFilm(CancellationToken token)
    {
        if (awards[0].Redeemable?.Collectibles.Keys.FirstOrDefault() is not { } id || id == prepared || CollectibleManager.Instance is not { } manager) return;
        prepared = id;
        var card = (await manager.FetchCollectiblesById([id], null, token)).Data?.GetValueOrDefault(id);
        if (URLs.GetPlayerVideoUrl(card?.Video) is { } film) await TextureService.SendWebRequestAsync(WebRequest.Get(film), token);
    }

    /// <summary>The last one leaves its room to what is below.</summary>
    void Fold()
    {
        room.FadeTo(0, Folds);
        Owner.GetOrAdd<Motions>().Start(Owner.Get<LayoutElement>()!, height, 0f, Folds, Easing.CubicIn, Leave);
    }

    void Leave()
    {
        room.SetActive(false);
        Owner.Asks(height: 0);
        Shown.Invoke(0);
    }

    void Claim(AwardModel award)
    {
        if (isClaiming) return;
        isClaiming = true;
        Run(async _ =>
        {
            var isTaken = false;
            try
            {
                isTaken = await AwardClaim.Claim(award);
            }
            finally
            {
                isClaiming = false;
            }
            // the person may have gone on from within what it brings
            if (IsDestroyed) return;
            if (isTaken) Take(new(awards, waiting));
            // also when the answer was lost: the award may be theirs all the same
            Refresh();
            if (isTaken) OnClaim.Invoke();
        });
    }
}
