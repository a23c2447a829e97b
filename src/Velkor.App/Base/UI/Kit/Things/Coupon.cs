using System.Numerics;
using Material.Icons;

namespace Velkor.UI;

public enum CouponState
{
    /// <summary>To come.</summary>
    Ahead,
    /// <summary>What one works for now.</summary>
    Next,
    /// <summary>Hangs loose: it can be taken.</summary>
    Ready,
    /// <summary>Torn off. Its stub stays, with a tick.</summary>
    Taken,
    /// <summary>Something must be had first.</summary>
    Locked,
}

/// <summary>
/// A piece of a perforated strip that stands for something to be won, as wide as its room. It hangs on the strip by one side, where it is torn off; what
/// was taken is seen by the stub.
/// </summary>
public sealed class Coupon : Component
{
    const float StubWidth = 104, Leans = 1.6f, TearsIn = 0.25f, FliesIn = 0.4f;
    static readonly Color shade = Color.Parse("#B8A88F"), dull = Color.Parse("#6B4A1C");

    CouponLook leaf = null!, stub = null!;
    Color color;
    SceneObject? locked;

    public CouponState State { get; private set; }

    /// <summary>What is written and lies on it; all of it goes when it is torn off.</summary>
    public SceneObject Place { get; private set; } = null!;

    internal static Coupon Make(SceneObject item, bool hangsRight, Color? metal)
    {
        var made = item.Themed(Theme.Paper).Add(new Coupon { color = metal ?? Theme.Paper.Background });
        var side = hangsRight ? 1 : 0;
        var rest = item.New("Stub");
        (rest.Transform.AnchorMin, rest.Transform.AnchorMax, rest.Transform.Pivot) = (new(side, 0), new(side, 1), new(side, 0.5f));
        rest.Transform.SizeDelta = new Vector2(StubWidth, 0);
        made.stub = rest.Add(new CouponLook { IsFoil = metal is not null, HangsRight = hangsRight, IsStub = true, Color = Color.Lerp(made.color, Color.Black, 0.22f) });
        rest.AddPanel("Tick", Theme.Current.Background, 22).At(Point.Centre, 44, 44).AddIcon(MaterialIconKind.Check, 30, Theme.Current.Accent).Owner.At(Point.Centre, 30, 30);
        made.leaf = item.New("Leaf").Fill().Add(new CouponLook { IsFoil = metal is not null, HangsRight = hangsRight });
        made.Place = made.leaf.Owner.New("Place").Fill();
        made.Show(CouponState.Ahead);
        return made;
    }

    public void Show(CouponState state)
    {
        State = state;
        var isReady = state == CouponState.Ready;
        leaf.Owner.Get<Motions>()?.Finish();
        leaf.Owner.SetActive(state != CouponState.Taken);
        stub.Owner.SetActive(state == CouponState.Taken);
        leaf.Owner.Transform.AnchoredPosition = Vector2.Zero;
        leaf.Owner.Transform.EulerDegrees = isReady ? Lean : Vector3.Zero;
        leaf.Shadow = isReady ? 16 : 5;
        leaf.Color = state switch
        {
            CouponState.Ahead when !leaf.IsFoil => Color.Lerp(color, shade, 0.35f),
            CouponState.Locked => Color.Lerp(color, leaf.IsFoil ? dull : shade, 0.42f),
            _ => color,
        };
        if (state == CouponState.Locked) locked ??= leaf.Owner.AddThing(URLs.GetPropImageUrl("lock"), 44, 44, Point.BottomRight, -8, 8, above: 4).Owner;
        locked?.SetActive(state == CouponState.Locked);
    }

    Vector3 Lean => new(0, 0, leaf.HangsRight ? Leans : -Leans);

    /// <summary>The coupon comes loose before one's eyes, when it can be taken.</summary>
    public void Loosen()
    {
        leaf.Owner.Transform.EulerDegrees = Vector3.Zero;
        leaf.Owner.TurnTo(Lean, TearsIn);
    }

    /// <summary>The coupon tears along the strip and flies away; its stub is there at once.</summary>
    public void TearOff()
    {
        if (State == CouponState.Taken) return;
        var item = leaf.Owner;
        var isCalm = Kit.WantsCalm;
        State = CouponState.Taken;
        stub.Owner.SetActive(true);
        if (!isCalm)
        {
            item.TurnTo(new Vector3(0, 0, leaf.HangsRight ? 17 : -11), TearsIn);
            item.MoveTo(new Vector2(leaf.HangsRight ? -40 : 40, 600), FliesIn, Easing.CubicIn);
        }
        item.FadeTo(0, isCalm ? 0.2f : FliesIn, Easing.CubicIn, () =>
        {
            item.Get<Group>()!.Alpha = 1;
            Show(CouponState.Taken);
        });
    }
}

public static partial class Kit
{
    /// <summary>A coupon of cream paper, or of foil when it has a metal. Say with <see cref="Coupon.Show"/> how far one is.</summary>
    /// <param name="hangsRight">Whether the strip is at its right side.</param>
    public static Coupon AddCoupon(this SceneObject parent, bool hangsRight, Color? metal = null) => Coupon.Make(parent.New("Coupon"), hangsRight, metal);
}
