using Velkor.Engine;
using Velkor.Profile;
using Velkor.Testing;
using Velkor.UI;
using Velkor.UI.CountCollection;

namespace Velkor.App.Tests;

public sealed class CountPanelTests : AppTest
{
    [Fact]
    public void Each_line_shows_what_is_counted_and_a_list_that_another_replaces_never_comes()
    {
        App.PrepareApp().SignInGuest();
        App.OpenAlone("Counts");
        App.Until(() => App.SeesText("0 / 1") && App.SeesText("1 / 4"), seconds: 60);
        App.Wait(1);
        App.Screenshot("counts", new WindowShape(750, 1600), new WindowShape(400, 700), new WindowShape(1600, 1000));
        Assert.True(App.SeesText("3 / 3") && App.SeesText("Summer recipes"));
        var panel = App.Stage.Root.GetBelow<CollectibleCountPanel>()!;
        var late = panel.InitAsync([new CollectibleCountPanelData("pe2711001", 9)]);
        App.Await(() => panel.InitAsync([new TextCountPanelData("Later", 2) { CurrentCount = 2 }]));
        App.Until(() => late.IsCompleted);
        Assert.True(App.SeesText("2 / 2") && !App.SeesText("/ 9"));
    }

    [Theory]
    [InlineData(false, 1, "Sam", "Sam likes this")]
    [InlineData(false, 3, "Sam", "Sam and 2 others like this")]
    [InlineData(true, 2, "Sam", "Sam and you like this")]
    [InlineData(true, 4, "Sam", "Sam, you and 2 others like this")]
    [InlineData(false, 7, "", "7 collectors like this")]
    [InlineData(true, 1, null, "You like this")]
    [InlineData(true, 5, null, "You and 4 others like this")]
    [InlineData(false, 0, "Sam", "")]
    public void Words_tell_who_likes_it(bool isLiked, int count, string? name, string expected)
    {
        App.PrepareApp().SignInGuest();
        App.Open(root => ExtendedLikeButton.Make(root.AddScrollingPage())
            .Show(isLiked, count, ExtendedLikeButtonState.REGULAR, name is null ? new ProfileViewModel() : new ProfileViewModel("sam", name)));
        App.Step();
        Assert.Equal(expected, string.Concat(App.FindAll(Role.Button).Where(static button => button.Label.Contains("like this", StringComparison.Ordinal) || button.Label.Contains("likes this", StringComparison.Ordinal)).Select(static button => button.Label)));
    }

    [Fact]
    public void A_heart_tells_what_it_was_and_one_that_is_off_tells_nothing()
    {
        var told = new List<string>();
        LikeButton like = null!;
        App.PrepareApp();
        App.Open(root =>
        {
            like = LikeButton.Make(root.AddScrollingPage());
            like.Clicked.Add(was => told.Add($"{was}"));
            like.CounterClicked.Add(() => told.Add("who"));
            like.Show(true, 0);
        });
        App.Find(Role.Button, "Like it no more").Press();
        App.Find(Role.Button, "0").Press();
        like.Show(false, null);
        Assert.False(App.Sees(Role.Button, "0"));
        App.Find(Role.Button, "Like it").Press();
        like.Show(false, 1, interactable: false);
        Assert.False(App.Find(Role.Button, "Like it").IsInteractable);
        Assert.Equal(["True", "who", "False"], told);
    }
}
