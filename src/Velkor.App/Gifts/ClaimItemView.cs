using Velkor.UI;

namespace Velkor.Gifts;

/// <summary>A gift on its tile: what it is, and the button that takes it, or when it can be taken.</summary>
public sealed class ClaimItemView : Component
{
    const float ThingSize = 176;
    public const float Height = 204;

    Label title = null!, time = null!;
    Thing thing = null!;
    SceneObject ticket = null!;
    Button claim = null!;
    Button? details;

    /// <summary>Told when the person takes it.</summary>
    public Signal ClaimButtonClicked { get; } = new();

    /// <summary>Told when it can be taken, and when it cannot any more.</summary>
    public Signal Changed { get; } = new();

    public bool IsClaimable => Owner.ActiveSelf && claim.Owner.ActiveSelf && claim.Interactable;

    /// <summary>Whether taking it is the next thing to do.</summary>
    public void SetLook(ButtonLook look) => claim.SetLook(look);

    /// <param name="opened">Tells more about it while one has to wait; none where there is nothing more to tell.</param>
    public static ClaimItemView Make(SceneObject parent, string name, Color color, Action? opened = null)
    {
        var tile = parent.AddTile(name, color).Asks(0, Height, 1);
        var made = tile.Add<ClaimItemView>();
        made.thing = tile.AddThing(null, ThingSize, ThingSize, Point.TopRight, 6, 24, 3, 10);
        // until it is known
        made.thing.Owner.SetActive(false);
        made.title = tile.AddHeadline("", 38);
        (made.title.SmallestFontSize, made.title.MaxLines, made.title.Place) = (24, 2, TextPlace.Top);
        made.title.Owner.Top(86, 20, 18, ThingSize - Space.Half);
        made.time = tile.AddNote("", size: TypeSize.Small);
        made.ticket = made.time.Owner.Parent!.At(Point.BottomLeft, 262, 58, 18, 18);
        made.time.SmallestFontSize = 18;
        if (opened is not null)
        {
            made.details = tile.Pressable(opened, offAlpha: 1);
            tile.Get<FocusRing>()!.Corner = Kit.TileCorner;
        }
        made.claim = tile.AddAction("Awards/CLAIM", made.ClaimButtonClicked.Invoke, ButtonLook.Paper);
        made.claim.Owner.At(Point.BottomLeft, 180, 84, 16, 14);
        made.SetCountDown(null);
        made.claim.Owner.SetActive(false);
        made.thing.Owner.SetActive(false);
        return made;
    }

    /// <param name="picture">Where its picture is, as <see cref="URLs"/> says.</param>
    public void Show(string name, string? picture)
    {
        title.Text = name;
        thing.Owner.SetActive(true);
        thing.Show(picture);
        details?.Label = name;
    }

    /// <summary>Switched off for a while: it is seen, in grey, and cannot be taken.</summary>
    public bool IsOff
    {
        set
        {
            thing.Grey = value ? 1 : 0;
            title.Color = title.Color.WithAlpha(value ? 0.6f : 1);
            claim.Interactable = !value;
        }
    }

    /// <param name="until">When it can be taken; none when that is now.</param>
    /// <param name="ended">Told at that moment.</param>
    public void SetCountDown(DateTime? until, Action? ended = null)
    {
        var isWaiting = until > Stage.Run.Clock.GetUtcNow().UtcDateTime;
        claim.Owner.SetActive(!isWaiting);
        ticket.SetActive(isWaiting);
        details?.Interactable = isWaiting;
        var timer = time.Owner.GetOrAdd<TimerView>();
        if (isWaiting) timer.StartTimer(until!.Value, I2Loc.Get("Home/REWARD_CLAIM_TIMER_PREFIX") + ":", completedCb: ended);
        else timer.StopCountdown();
        Changed.Invoke();
    }
}
