/*
 * Shows won coins and gems one after the other, each in a group of timelines of its own. Views get
 * their amounts when they are added, and PlayNext looks for the next group that exists, counts its
 * amount up and plays its timeline. The end of that timeline calls Skip just as a press does,
 * which starts the closing; when both closing timelines have ended, or at another press, PlayNext
 * goes on. Without a further group it completes the show.
 */
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>Coins and gems that somebody has won.</summary>
public sealed class CurrencyCelebrationData : DirectorSetSequenceData
{
    public CurrencyCelebrationData(int coins, int gems, string? theme)
    {
        (Coins, Gems) = (coins, gems);
        // An amount of 0 gets no group, and PlayNext passes over it.
        if (coins > 0) AddGroup(CurrencyCelebrationSequence.COIN_GROUP_KEY, theme, "Play", "BGOpen", "BGClose", "CamIn", "CamOut");
        if (gems > 0) AddGroup(CurrencyCelebrationSequence.GEM_GROUP_KEY, theme, "Play", "BGOpen", "BGClose", "CamIn", "CamOut");
    }

    public int Coins { get; }
    public int Gems { get; }
}

/// <summary>A number that counts up to what was won.</summary>
public sealed class CurrencyCelebrationView : Component
{
    int target;
    Routine? counting;

    public required Label AmountText { get; init; }

    /// <summary>Seconds.</summary>
    public float Duration { get; init; } = 1.2f;

    /// <summary>Shows an amount at once.</summary>
    public void SetAmount(int amount)
    {
        // A count that still runs would write over the amount in the next frame.
        counting?.Stop();
        Show(target = amount);
    }

    /// <summary>Counts up to the amount that was set.</summary>
    public void AnimateAmount() => Restart(ref counting, async token =>
    {
        // The count starts fast and slows down: halfway through the time, a target of 1000 stands
        // at about 875. With a Duration of 0 the loop does not run at all.
        for (var from = Stage.Time.Now; Stage.Time.Now - from is var passed && passed < Duration; await Wait.NextFrame(token))
            Show((int)(target * Easing.CubicOut((float)(passed / Duration))));
        // The loop ends before it reaches the full share, so the exact target is set here.
        Show(target);
    });

    void Show(int amount) => AmountText.Text = UIUtility.FormatRoundedNumber(amount);
}

/// <summary>Counts coins, and then gems. It goes on by itself; a press does so earlier.</summary>
public sealed class CurrencyCelebrationSequence : CelebrationSequence<CurrencyCelebrationData>
{
    public const string COIN_GROUP_KEY = "Coin", GEM_GROUP_KEY = "Gem";
    const string Shown = "Play";

    static readonly string[] order = [COIN_GROUP_KEY, GEM_GROUP_KEY];

    readonly Dictionary<string, CurrencyCelebrationView> views = [];
    /// <summary>
    /// Starts at -1 because PlayNext raises it before it looks for a group.
    /// </summary>
    int index = -1, closing;

    protected override void ViewAdded(SceneObject view, string groupKey, string setKey)
    {
        if (view.Get<CurrencyCelebrationView>() is not { } amount) return;
        views[groupKey] = amount;
        // Data is already there, since Init sets it before it calls the base class.
        amount.SetAmount(groupKey == COIN_GROUP_KEY ? Data!.Coins : Data!.Gems);
    }

    public override void Play() => PlayNext();

    void PlayNext()
    {
        closing = 0;
        // With gems alone, index goes from -1 to 0, finds no coin timeline and goes on to 1.
        do index++;
        while (index < order.Length && Find(order[index], Shown) is null);
        if (index >= order.Length)
        {
            Complete();
            return;
        }
        OnIterate?.Invoke();
        PlaySet(order[index], CAMERA_IN_KEY);
        PlaySet(order[index], BG_OPEN_KEY);
        views.GetValueOrDefault(order[index])?.AnimateAmount();
        PlaySet(order[index], Shown, Skip);
    }

    public override void Skip()
    {
        // Before Play there is no group to close, and -1 is no index into order.
        if (index < 0) return;
        if (closing > 0)
        {
            StopDirectors(BG_CLOSE_KEY, CAMERA_OUT_KEY);
            PlayNext();
            return;
        }
        StopDirectors(BG_OPEN_KEY, CAMERA_IN_KEY, Shown);
        closing = 2;
        foreach (var key in new[] { BG_CLOSE_KEY, CAMERA_OUT_KEY })
            if (!PlaySet(order[index], key, Closed)) Closed();
    }

    void Closed()
    {
        // PlayNext sets the number to 0, so an end that comes late counts to -1 and starts
        // nothing.
        if (--closing == 0) PlayNext();
    }

    public override void Reset()
    {
        (index, closing) = (-1, 0);
        views.Clear();
        base.Reset();
    }
}
