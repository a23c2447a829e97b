using Velkor.Browser;
using Velkor.Engine;

namespace Velkor.App.Tests;

public sealed class LinkOpenerTests : PopupTest
{
    IEnumerable<string> Opened => ((NoHost)Stage.Host).Opened.Select(address => address.ToString());

    void Follow(string link, params Func<string, bool>[] takesMail)
    {
        Popups.Instantiate(new PopupData { message = $"Read <link=\"{link}\">this</link>", sendEmailCallbacks = takesMail });
        Step();
        Popups.Owner.GetBelow<TextLinks>()!.Act();
    }

    [Theory]
    [InlineData("https://velkor.example/help", "https://velkor.example/help")]
    [InlineData("somebody@velkor.example", "mailto:somebody@velkor.example?subject=&body=")]
    [InlineData("https://somebody@velkor.example/page", "https://somebody@velkor.example/page")]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("calculator.exe", null)]
    public void Only_web_and_mail_reach_the_system(string link, string? expected)
    {
        Follow(link);
        Assert.Equal(expected is null ? [] : [expected], Opened);
    }

    [Fact]
    public void The_first_handler_that_wants_a_mail_address_gets_it()
    {
        var asked = new List<string>();
        Follow("a@velkor.example", _ => false, address =>
        {
            asked.Add(address);
            return true;
        }, _ => throw new InvalidOperationException("asked too late"));
        Assert.Equal(["a@velkor.example"], asked);
        Assert.Empty(Opened);
    }

    [Fact]
    public void Links_of_the_app_open_its_screens()
    {
        var screens = new List<string>();
        ScreenLinks.Instance.Open = link =>
        {
            screens.Add(link);
            return true;
        };
        Follow("pellan-dev://store");
        Assert.Equal(["pellan-dev://store"], screens);
        Assert.Empty(Opened);
    }
}
