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
}
