using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>Coins, gems and points: they fall onto heaps while their numbers count up, all at the same time.</summary>
sealed class AmountStep : CelebrationStep
{
    const float CountsIn = 1.2f;

    readonly List<AmountHeap> heaps = [];

    public required IReadOnlyList<Amount> Amounts { get; init; }

    public override async Task<bool> Prepare(CancellationToken token)
    {
        foreach (var amount in Amounts) heaps.Add(await AmountHeap.Make(Owner, amount, heaps.Count, Amounts.Count, token));
        return true;
    }

    public override async Task Play(CancellationToken token)
    {
        Room.Shine(Color.Parse("#FFB84A").WithAlpha(0.5f));
        foreach (var heap in heaps) heap.Falls = !Room.IsCalm;
        var tenths = 0;
        await Count(CountsIn, share =>
        {
            var counted = Easing.CubicOut(share);
            foreach (var heap in heaps) heap.Show(counted);
            if (share < 1 && (int)(counted * 10) > tenths) Sounds.Play(Sound.Coin, tenths = (int)(counted * 10));
        }, token);
        foreach (var heap in heaps) heap.Falls = false;
        Sounds.Play(Sound.LastCoin);
        AddEnd(Owner);
        await Press(token);
    }
}
