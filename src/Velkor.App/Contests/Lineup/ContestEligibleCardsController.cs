using Material.Icons;
using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>All cards of the person that can play in a contest, in a binder.</summary>
sealed class ContestEligibleCardsController(ContestDetailsData opened) : Component
{
    CollectionController binder = null!;
    bool isShown;

    public static void Build(SceneObject screen, ContestDetailsData opened)
    {
        var made = screen.Add(new ContestEligibleCardsController(opened));
        var area = ContentArea.Make(screen, made.Fetch, made.Show, out var content);
        area.Empty = static () => (MaterialIconKind.BaseballDiamondOutline, I2Loc.Get("Contests/MSG_UNKNOWN_CONTEST"), "");
        area.Head = screen.New("Way back").At(Point.TopLeft, Space.Touch, Space.Touch, Space.Two - Space.ArrowInset, -4);
        WayBack.Make(area.Head);
        made.binder = CollectionController.Make(content, AddTitle);
    }

    static void AddTitle(SceneObject row)
    {
        WayBack.Make(row);
        var title = row.AddTitle("", TypeSize.Headline).Localized("Contests/ELIGIBLE_CARDS");
        (title.MaxLines, title.SmallestFontSize) = (2, TypeSize.Body);
        title.Owner.Asks(0, Space.Touch, 4);
    }

    Task<ServiceResult<ContestInfo>> Fetch(CancellationToken token) => opened.Contest is { } known
        ? Task.FromResult(ServiceResult.Success.With(known))
        : ContestsService.Instance.GetContestInfo(opened.ContestId, token);

    void Show(ContestInfo contest)
    {
        // the binder fetches its cards anew by itself
        if (isShown) return;
        isShown = true;
        binder.Initialize(new CollectionInitializationData(ScreenTypes.CONTESTS, ProfileManager.Existing.ProfileId)
        {
            PermanentFilters = ContestSlotInfo.GetPermanentFiltersFor(contest.LineupSlots, contest.MaxCardBoost),
            DefaultSortName = "Common/BOOST", DefaultCategoryName = "DESIGNATION", DetailMode = CollectibleDetailModeData.ContestEligibles, RetainCategoryFilterKey = true,
            CreationData = new() { AllowRotation = true, LayerTypes = [DisplayableItems.LayerType.Count, DisplayableItems.LayerType.Boost] },
        });
    }
}
