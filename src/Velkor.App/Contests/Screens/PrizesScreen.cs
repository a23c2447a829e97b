using Material.Icons;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>What each place of a contest wins.</summary>
static class PrizesScreen
{
    const float ThingHeight = 120;

    public static void Build(SceneObject screen, ContestDetailsData opened)
    {
        var area = ContentArea.Page(screen, token => Fetch(opened, token), Fill);
        area.Empty = static () => (MaterialIconKind.TrophyOutline, I2Loc.Get("Contests/MSG_UNKNOWN_CONTEST"), "");
    }

    // prizes stay as they were promised
    static async Task<ServiceResult<List<ContestPrizeInfo>>> Fetch(ContestDetailsData opened, CancellationToken token) => opened.Contest is { } known
        ? ServiceResult.Success.With(known.Prizes.ToList())
        : (await ContestsService.Instance.GetContestInfo(opened.ContestId, token)).Select(static contest => contest.Prizes.ToList());

    static void Fill(SceneObject page, List<ContestPrizeInfo> prizes)
    {
        var sheet = page.AddPaper(PaperCut.Sheet, 12);
        sheet.Stacked(Axis.Vertical, 0, new Margins(Space.OneAndHalf, Space.Half));
        foreach (var prize in prizes)
        {
            if (prize != prizes[0]) sheet.AddLine(0.4f);
            var row = sheet.AddRow(Space.OneAndHalf, new Margins(0, Space.One), ContestTexts.Places(prize));
            row.Get<StackGroup>()!.Align = Point.Left;
            var places = row.AddHeadline(ContestTexts.Places(prize)).OneLine();
            places.SmallestFontSize = TypeSize.Body;
            places.Owner.Asks(132);
            if (prize.Reward.HasAny) row.New("Reward").Asks(0, ThingHeight, 1).Add(new RedeemableItemPanel { ItemHeight = ThingHeight, AreCaptionsBeside = true }).Show(prize.Reward);
            else row.AddQuietText("").Localized("Contests/LOST");
        }
    }
}
