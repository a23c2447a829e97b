using Velkor.Services;
using Velkor.Services.SetCollection;
using Velkor.UI;
using static Velkor.Services.SetCollection.SetCollectionService;

namespace Velkor.SetCollection;

/// <summary>
/// One set in three steps that are one page: its waves, the lists of a wave, and the cards of a list. Each has its own way back. What is seen is
/// fetched anew whenever the person comes back, so that new cards lie in their places.
/// </summary>
public sealed class SetDetailController(SetDetailInitializationData opened) : Component
{
    const float Slides = 0.2f;

    // whoever comes back with another language reads about it in that one
    SetModel? set = opened.Language == Localization.Current.Language ? opened.Set : null;
    SetPlace? wanted;
    SetStep? step;
    ContentArea area = null!;
    SetOverview overview = null!;
    SetCardsView cards = null!;
    WayBack wayBack = null!;

    public static void Build(SceneObject screen, SetDetailInitializationData opened) => screen.Add(new SetDetailController(opened));

    protected override void OnCreate()
    {
        area = ContentArea.Make(Owner, Fetch, Show, out var content);
        area.Empty = static () => (Material.Icons.MaterialIconKind.CardsOutline, I2Loc.Get("Sets/SET_NOT_FOUND"), "");
        overview = SetOverview.Make(content, Go);
        cards = SetCardsView.Make(content, OnClaimSettled);
        area.Head = Owner.New("Way back").At(Point.TopLeft, Space.Touch, Space.Touch, Space.One, -4);
        var early = WayBack.Make(area.Head);
        (wayBack = overview.Back).Within = cards.Back.Within = early.Within = GoBack;
        wayBack.HasStep = cards.Back.HasStep = early.HasStep = () => IsOnItsWay || step?.Back is not null;
    }

    protected override void OnEnable() => this.HearOfCards(() =>
    {
        area.Renew();
        cards.Renew();
    });

    async Task<ServiceResult<SetStep>> Fetch(CancellationToken token)
    {
        // a set that was just chosen from the list is known, and where awards wait in it
        if (set is null || step is not null && wanted is null)
        {
            if (Awards.AwardsManager.Instance is { } awards) await awards.RefreshVariantsAndGetNumClaimableAwards(true);
            var found = await SetCollectionService.Instance.GetSets(SetCollectionRequest.For(set?.Id ?? opened.SetId), token);
            if (!found.HasData) return found.With<SetStep>(null);
            if (found.Data.Count == 0) return ServiceResult.Success.With<SetStep>(null);
            set = found.Data[0];
        }
        var next = wanted ?? step?.Place;
        return next is null ? await SetStep.Begin(set, opened, token) : await SetStep.Fetch(set, next, token);
    }

    void Show(SetStep next)
    {
        var isOther = step?.Place != next.Place;
        (step, wanted) = (next, null);
        var showsCards = next.Variant is not null;
        overview.Owner.SetActive(!showsCards);
        cards.Owner.SetActive(showsCards);
        if (showsCards) cards.Show(next, isOther);
        else overview.Show(next);
        overview.Back.Refresh();
        cards.Back.Refresh();
        if (!isOther) return;
        AnalyticsManager.Instance?.TrackEvent(showsCards ? "sets.on_collectibles" : next.Wave is null ? "sets.on_waves" : "sets.on_variants");
        var sheet = showsCards ? cards.Sheet : overview.Sheet;
        sheet.FadeTo(0, 0);
        sheet.FadeTo(1, Slides);
    }

    void Go(SetPlace place)
    {
        if (step?.Variants.FirstOrDefault(variant => variant.Id == place.VariantId) is { } variant) AnalyticsManager.Instance?.Track("sets.variant", "variant_clicked", variant.Name);
        Sounds.Play(Sound.Page);
        wanted = place;
        area.Reload();
    }

    /// <summary>Another step than what was seen last has been asked for, and has not come.</summary>
    bool IsOnItsWay => step is not null && wanted is not null && wanted != step.Place;

    bool GoBack()
    {
        if ((IsOnItsWay ? step?.Place : step?.Back) is not { } back) return false;
        Go(back);
        return true;
    }

    void OnClaimSettled(bool isTaken)
    {
        if (isTaken) AnalyticsManager.Instance?.Track("sets.claim_award_success", "set_id", set?.Id);
        // the answer may have been lost on its way, and the award be theirs all the same
        area.Refresh();
    }
}
