using Velkor.UI;

namespace Velkor.Awards;

/// <summary>The awards that wait to be taken, one after the other. Without any there is nothing to see.</summary>
public sealed class ClaimableAwardsPanel : Component
{
    const int MostShown = 10;

    IReadOnlyList<AwardModel> awards = [];
    int waiting;
    AwardPanel panel = null!;
    bool isClaiming;

    public bool HasAwards => awards.Count > 0;

    /// <summary>Told when an award was taken.</summary>
    public Signal OnClaim { get; } = new();

    public static ClaimableAwardsPanel Make(SceneObject parent)
    {
        var item = parent.New("Awards");
        item.Stacked(Axis.Vertical, 0);
        var made = item.Add<ClaimableAwardsPanel>();
        made.panel = item.AddAward();
        made.panel.Claimed.Add(made.Claim);
        made.panel.Owner.SetActive(false);
        return made;
    }

    protected override void OnEnable() => Refresh();

    public void Refresh() => Run(async token =>
    {
        // a screen can also be opened alone, with nobody signed in
        if (AwardsManager.Instance is not { } manager || ProfileManager.Instance is null) return;
        awards = await manager.GetClaimableAwards(MostShown, token);
        // who was away for long has more than are fetched
        waiting = awards.Count < MostShown ? awards.Count : await manager.FetchNumClaimableCountOnly(true) ?? awards.Count;
        if (!isClaiming && !token.IsCancellationRequested) ShowFirst();
    });

    void ShowFirst()
    {
        if (awards.Count == 0)
        {
            panel.Owner.SetActive(false);
            return;
        }
        var award = awards[0];
        panel.Show(I2Loc.GetPlural("Awards/WAITING", waiting), award.Title, isClaimable: true, award.Redeemable);
        panel.Unfold();
    }

    void Claim()
    {
        if (isClaiming || awards.Count == 0) return;
        isClaiming = true;
        Run(async token =>
        {
            try
            {
                if (!await AwardClaim.Claim(awards[0])) return;
                panel.Fold(Refresh);
                OnClaim.Invoke();
            }
            finally
            {
                isClaiming = false;
            }
        });
    }
}
