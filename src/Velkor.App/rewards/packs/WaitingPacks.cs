using Velkor.Redemption;
using Velkor.Services.Packs;
using Velkor.UI;

namespace Velkor.Packs;

/// <summary>The person's sealed packs, each kind with a button that opens one. It takes no room while there are none.</summary>
public sealed class WaitingPacks : Component
{
    const float PackWidth = 190;

    Routine? looking;

    protected override void OnCreate()
    {
        Owner.Stacked(Axis.Vertical, Space.One);
        GlobalEventDispatcher.Existing.dispatcher.AddListener<RedemptionAcquiredEvent>(OnAcquired);
    }

    protected override void OnDestroy() => GlobalEventDispatcher.Instance?.dispatcher.RemoveListener<RedemptionAcquiredEvent>(OnAcquired);

    // also each time that the person comes back
    protected override void OnEnable() => Look();

    void OnAcquired(RedemptionAcquiredEvent acquired)
    {
        if (IsRunning) Look();
    }

    void Look() => RestartWhileActive(ref looking, async token =>
    {
        if (ProfileManager.Instance?.ProfileId is not { Length: > 0 } profile) return;
        var found = await PacksService.Instance.FindSealedPacks("profile", profile, token);
        // home has more to show than packs: without an answer it stays as it is
        if (found.Data is not { } packs) return;
        var kinds = packs.GroupBy(static pack => pack.PackId ?? "").ToList();
        var (definitions, _) = kinds.Count > 0 ? await PacksManager.Existing.GetGroupedPackDefinitionsAsync([.. kinds.Select(static kind => kind.Key)], token) : default;
        Show([.. kinds.Select(kind => (definitions?.GetValueOrDefault(kind.Key) ?? PackDefinitionModel.Empty, kind.ToList()))]);
    });

    void Show(List<(PackDefinitionModel Kind, List<PackInstanceModel> Packs)> waiting)
    {
        foreach (var child in Owner.Children.ToList()) child.Destroy();
        if (waiting.Count == 0) return;
        Owner.AddTitle(I2Loc.Get("Packs/WAITING"));
        foreach (var (kind, packs) in waiting) AddRow(kind, packs);
    }

    void AddRow(PackDefinitionModel kind, List<PackInstanceModel> packs)
    {
        var row = Owner.AddPanel("Pack", Theme.Current.Surface);
        row.Stacked(Axis.Horizontal, Space.Two, new Margins(Space.Two, Space.OneAndHalf)).Align = Point.Left;
        var picture = row.AddPicture("Wrapper", 0, PictureCategory.Pack);
        picture.Owner.Asks(PackWidth, PackWidth * 1.5f);
        picture.Show((string?)kind.GetPropertyFieldValue(PackDefinitionModel.Property.Image_Small));
        var words = row.AddColumn(Space.One).Asks(0, flexibleWidth: 1);
        words.AddTitle(kind.Name ?? "");
        words.AddQuietText(packs.Count > 1 ? $"{kind.CardCountDisplay} × {packs.Count}" : kind.CardCountDisplay, TypeSize.Body);
        words.AddButton(I2Loc.Get("Packs/OPEN"), () => Open(packs[0]), ButtonLook.Main);
    }

    static void Open(PackInstanceModel pack) =>
        _ = RedemptionAcquisitionHelper.AcquireAsync(new RedemptionResponseData { PackInstanceIds = new() { [pack.Id] = pack.PackId ?? "" } });
}
