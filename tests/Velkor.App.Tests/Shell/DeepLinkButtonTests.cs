using Velkor.Engine;
using Velkor.UI;

namespace Velkor.App.Tests.Shell;

public sealed class DeepLinkButtonTests : ShellTest
{
    DeepLinkButtonPanel panel = null!;
    readonly List<string> pressed = [];

    public DeepLinkButtonTests() => App.Open(root =>
    {
        panel = DeepLinkButtonPanel.Make(root.AddScrollingPage(), 3);
        panel.DeeplinkClicked.Add(link => pressed.Add(link.Url));
    });

    static string? TitleOf(DeepLink link) => link.Host switch { "store" => "Store", "product" => link.Arguments.Count > 0 ? "Product" : "Products", "home" => "Home", _ => null };

    [Fact]
    public void Links_have_buttons_where_there_is_a_way()
    {
        panel.Refused = ["home"];
        Assert.Equal(4, panel.Show(["product:a", "nowhere", "store", "product:b", "", "home", "product"], TitleOf));
        App.Step();
        Assert.Equal(["Product 1", "Store", "Product 2", "Products"], App.FindAll(Role.Button).Where(static button => button.Object.Parent!.Name == "Links").Select(static button => button.Label));
        App.Find(Role.Button, "Product 2").Press();
        Assert.Equal(["product:b"], pressed);
        panel.Allowed = ["store", "product"];
        (panel.IsSorted, panel.MaxButtonCount) = (true, 2);
        panel.Show(["product", "home", "store"], TitleOf);
        App.Step();
        Assert.Equal(["Store", "Products"], App.FindAll(Role.Button).Where(static button => button.Object.Parent!.Name == "Links").Select(static button => button.Label));
    }

    [Theory]
    [InlineData(4, 2)]
    [InlineData(7, 3)]
    [InlineData(10, 2)]
    [InlineData(13, 3)]
    public void No_button_is_left_alone_in_the_last_row(int count, int columns)
    {
        panel.Show(Enumerable.Range(0, count).Select(static index => new DeeplinkModel("store", $"Store {index}")));
        Assert.Equal(columns, panel.Owner.Get<GridGroup>()!.Columns);
    }
}
