using Velkor.Browser;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class BrowserTests : AppTest
{
    const string Host = "https://documents.velkor.example/";

    IEnumerable<string> OpenedOutside => ((NoHost)App.Stage.Host).Opened.Select(address => address.AbsoluteUri);

    void Prepare()
    {
        _ = App.PrepareApp().Backend;
        App.Open(back => back.Add<BackButtonManager>());
        App.Open(SceneNames.WebView);
    }

    void Launch(string address)
    {
        using (App.Run.Enter()) WebBrowserView.LaunchURL(address);
    }

    [Fact]
    public void A_text_is_read_its_links_followed_and_Escape_leads_back()
    {
        Prepare();
        Launch(Host + "terms");
        App.Until(() => App.SeesText("Terms of use"));
        App.Screenshot("terms", new WindowShape(518, 922), new WindowShape(1280, 800));
        App.FindText("community guidelines").Object.Get<TextLinks>()!.Act();
        App.Until(() => App.SeesText("Collecting is more fun together"));
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("Terms of use"));
        App.Press(Key.Escape);
        App.Until(() => !App.SeesText("Terms of use"));
        Assert.Empty(OpenedOutside);
        Launch(Host + "help");
        App.Until(() => App.SeesText("I forgot my password"));
        Assert.False(App.Sees(Role.Button, "Back"));
        App.Find(Role.Button, "Close").Press();
        Assert.False(App.SeesText("I forgot my password"));
    }

    [Fact]
    public void A_text_that_does_not_come_can_be_asked_for_again()
    {
        Prepare();
        Launch(Host + "missing");
        App.Until(() => App.Sees(Role.Button, "Try again"));
        App.Screenshot("text not loaded");
        App.Find(Role.Button, "Try again").Press();
        App.Until(() => App.Sees(Role.Button, "Try again"));
    }

    [Fact]
    public void Other_addresses_leave_the_app_only_when_they_lead_to_the_web()
    {
        Prepare();
        Launch("https://example.org/a page");
        Launch("file:///etc/passwd");
        Launch("terms.html");
        Assert.Equal(["https://example.org/a%20page"], OpenedOutside);
    }

    [Theory]
    [InlineData("a <b>b</b> *c*", "a <noparse><</noparse>b>b<noparse><</noparse>/b> <i>c</i>")]
    [InlineData("- **x** [y](z)", "<b>x</b> <link=\"z\"><u>y</u></link>")]
    [InlineData("[y](\"><link=q)", "[y](\"><noparse><</noparse>link=q)")]
    public void Marks_in_a_text_are_its_own(string text, string markup) => Assert.Equal(markup, DocumentText.Read(text).Single().Markup);
}
