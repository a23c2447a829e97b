using Velkor.Engine;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class ThingTests : AppTest
{
    [Fact]
    public void A_sign_stands_in_for_a_thing_only_while_it_has_no_picture()
    {
        var page = App.OpenAlone("Things").Root;
        var thing = page.AddThing(null, 100, 100, Point.Centre);
        bool HasSign() => thing.Owner.GetBelow<VectorIcon>() is not null;
        Assert.True(HasSign());
        Show("coin");
        App.Until(() => thing.Owner.Get<Image>()!.Picture is not null);
        Assert.False(HasSign());
        App.ExpectError("no-such-thing");
        Show("no-such-thing");
        App.Until(HasSign);
        Assert.Null(thing.Owner.Get<Image>()!.Picture);

        void Show(string name)
        {
            using (App.Run.Enter()) thing.Show(URLs.GetPropImageUrl(name));
        }
    }

    [Fact]
    public void A_coupon_that_comes_loose_leans_and_does_not_whirl_around()
    {
        var page = App.OpenAlone("Things").Root;
        foreach (var hangsRight in new[] { false, true })
        {
            var coupon = page.AddCoupon(hangsRight);
            coupon.Owner.At(Point.Centre, 300, 120);
            using (App.Run.Enter())
            {
                coupon.Show(CouponState.Ready);
                coupon.Loosen();
            }
            for (var frame = 0; frame < 30; frame++)
            {
                App.Step();
                Assert.InRange(SeenPlace.Of(coupon.Place, page).Degrees, -2, 2);
            }
        }
    }
}
