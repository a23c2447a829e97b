using Material.Icons;
using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.Services;
using Velkor.SortFilter;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>All players by how well they have played lately, the hottest first, below the tiers into which they fall.</summary>
sealed class HeatIndexScreen : Component
{
    const int PageCount = 50;
    const float RefreshInterval = 30;

    LongList<HeatIndexPlayer> list = null!;
    ContentArea area = null!;
    SceneObject mark = null!;

    /// <summary>Tiers that are not to be seen.</summary>
    readonly HashSet<string> hidden = [];

    public static void Build(SceneObject screen)
    {
        var made = screen.Add<HeatIndexScreen>();
        var page = screen.AddPage(Space.One);
        page.Stacked(Axis.Vertical, Space.Half);
        var head = page.AddRow(Space.One, new Margins(Space.One, 0, 0, 0), "Head").Asks(height: Space.Touch);
        head.AddQuietText("").Localized("Contests/HEAT_TEXT").Owner.Asks(0, flexibleWidth: 1);
        var filter = head.AddIconButton(MaterialIconKind.TuneVariant, "", made.ChooseTiers).Localized("Popups/SORT_AND_FILTER");
        made.mark = filter.Owner.AddPanel("Mark", Theme.Of(head).AccentLine, 10).At(Point.TopRight, 20, 20, -14, -14);
        made.mark.SetActive(false);
        made.area = ContentArea.Pages(page, PageCount, made.Fetch,
            content => content.AddLongList<HeatIndexPlayer>(HeatIndexRow.Height, HeatIndexRow.Build, made.Fill, isMeasured: true), out made.list);
        made.area.RefreshInterval = RefreshInterval;
        made.area.Empty = static () => (MaterialIconKind.Fire, I2Loc.Get("Contests/HEAT_EMPTY"), "");
    }

    async Task<ServiceResult<PageOf<HeatIndexPlayer>>> Fetch(int page, CancellationToken token)
    {
        var manager = HeatIndexManager.Existing;
        // the start may have gone without them
        if (manager.GetAllHeatTier().Count == 0 && await manager.GetHeatIndexTiersAsync(token) is { IsSuccess: false } failure) return failure.With<PageOf<HeatIndexPlayer>>(null);
        var shown = hidden.Count == 0 ? null : manager.GetAllHeatTier().Select(static tier => tier.Id).Where(id => !hidden.Contains(id)).ToList();
        return await manager.GetLeaderboardEntriesAsync(page, PageCount, shown, token);
    }

    void Fill(SceneObject row, HeatIndexPlayer player)
    {
        var isFirst = player.Index == 0 || list.Data.TryGetCachedData(player.Index - 1, out var before) && before.Tier?.Id != player.Tier?.Id;
        row.Get<HeatIndexRow>()!.Show(player, isFirst);
    }

    void ChooseTiers()
    {
        var tiers = HeatIndexManager.Existing.GetAllHeatTier();
        if (tiers.Count == 0) return;
        var data = new SortFilterData { AllowFiltersSwitchOff = false };
        foreach (var (key, tier) in tiers.Index()) data.AddFilter(key, 0, tier.DisplayName, !hidden.Contains(tier.Id));
        PopupManager.Existing.InstantiateSortFilterPopup(data, (chosen, isUnchanged) =>
        {
            if (isUnchanged) return;
            var shown = chosen.GetFilterKeys();
            hidden.Clear();
            hidden.UnionWith(tiers.Where((_, key) => !shown.Contains(key)).Select(static tier => tier.Id));
            mark.SetActive(hidden.Count > 0);
            area.Reload();
        });
    }
}

/// <summary>A player, and above the first of a tier its name.</summary>
sealed class HeatIndexRow : Component
{
    public const float Height = 104;
    const float HeadHeight = 92;

    SceneObject head = null!;
    Panel headGround = null!;
    Label tierName = null!, bonus = null!, rank = null!, playerName = null!, remark = null!, score = null!;
    ImageView team = null!;

    public static void Build(SceneObject row)
    {
        var made = row.Add<HeatIndexRow>();
        row.Stacked(Axis.Vertical, Space.Half);
        made.head = row.AddPanel("Tier", corner: 18, shadow: 8).Asks(height: HeadHeight);
        made.headGround = made.head.Get<Panel>()!;
        made.head.AddIcon(MaterialIconKind.Fire, 76, Color.White.WithAlpha(0.9f)).Owner.At(Point.Left, 76, 76, 14, 6);
        var words = made.head.New("Words").Fill(104, 0, 28, 0);
        words.Stacked(Axis.Horizontal, Space.One);
        made.tierName = words.AddHeadline("").OneLine();
        made.tierName.Owner.Asks(0, flexibleWidth: 1);
        made.bonus = words.AddHeadline("").OneLine();
        var line = row.AddPanel("Player", Theme.Of(row).Surface.WithAlpha(0.92f), 16).Asks(height: Height);
        line.Stacked(Axis.Horizontal, Space.One, new Margins(Space.OneAndHalf, 0)).Align = Point.Left;
        made.rank = line.AddText("", TypeSize.Title, weight: Kit.Bold).OneLine();
        made.rank.SmallestFontSize = TypeSize.Small;
        made.rank.Owner.Asks(68);
        made.team = line.AddPicture();
        made.team.Owner.Asks(80, 80);
        var about = line.AddColumn(0, name: "Words").Asks(0, flexibleWidth: 1);
        about.Get<StackGroup>()!.Align = Point.Left;
        made.playerName = about.AddText("", weight: Kit.Bold).OneLine();
        made.remark = about.AddQuietText("").OneLine();
        made.score = line.AddText("", 46, align: TextAlign.Right, weight: Kit.Bold).OneLine();
    }

    public void Show(HeatIndexPlayer player, bool isFirstOfTier)
    {
        var tier = player.Tier;
        head.SetActive(isFirstOfTier && tier is not null);
        if (tier is not null)
        {
            var below = HeatIndex.Below(tier.Color);
            (headGround.Color, headGround.LowerColor) = (tier.Color, below);
            tierName.Color = bonus.Color = Theme.Current.ReadableOn(Color.Lerp(tier.Color, below, 0.5f));
            (tierName.Text, bonus.Text) = (tier.DisplayName, tier.BonusPercentage);
        }
        var club = CollectibleManager.Instance?.GetAffiliationByExternalKey(player.TeamKey);
        rank.Text = player.Rank.ToString(CultureUtility.Current);
        team.Show(URLs.GetGroupImageUrl(club?.Image));
        playerName.Text = player.Name;
        remark.Text = club?.Name is { } name ? $"{player.Position}  ·  {name}" : player.Position;
        score.Text = (player.Score > 0 ? "+" : "") + player.Score.ToString(CultureUtility.Current);
        score.Color = Color.Lerp(tier?.Color ?? Color.White, Color.White, 0.25f);
    }
}
