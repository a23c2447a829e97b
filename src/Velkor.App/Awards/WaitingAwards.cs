using Velkor.Home;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Awards;

/// <summary>Right below the packs at home: the awards that wait to be taken. Without any it takes no room.</summary>
sealed class WaitingAwards : HomeShelf<ClaimableAwardsPanel.Found>
{
    /// <summary>Whether there were any when home was last seen: then they have their room at once, and nothing below them jumps.</summary>
    static readonly PersonalPrefRecord<bool> hadSome = new("home_had_awards", false);

    ClaimableAwardsPanel awards = null!;

    public static void Build(SceneObject shelf) => shelf.Add(new WaitingAwards { awards = ClaimableAwardsPanel.Make(shelf, hadSome.p_Value, Space.One) });

    protected override void OnCreate()
    {
        awards.Changed = Forget;
        awards.Shown.Add(OnShown);
        awards.OnClaim.Add(static () => AnalyticsManager.Instance?.TrackEvent("homescreen.awards.claim_award_success"));
    }

    // nobody takes an award that they have taken elsewhere
    protected override bool ShowsOld => false;

    protected override Task<ServiceResult<ClaimableAwardsPanel.Found>> Ask(CancellationToken token) => ClaimableAwardsPanel.Find(token);

    protected override void Show(ClaimableAwardsPanel.Found found) => awards.Take(found);

    void OnShown(int count)
    {
        HomeTable.Call(Owner, HomePlace.EarnedAwards, count > 0 ? awards.SetLook : null);
        if (hadSome.p_Value != count > 0) hadSome.p_Value = count > 0;
    }
}
