using Velkor.Browser;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>What the sign-in forms have in common.</summary>
static class LoginForm
{
    public static void AddHeading(this SceneObject view, string title, string? text = null)
    {
        const float thing = 150;
        // what it is all about looks over the edge of the leaf
        var cards = view.AddThing(URLs.GetPropImageUrl("place-collection"), thing, thing, Point.TopRight, Space.One, 52, 8, 10);
        cards.Owner.GetOrAdd<LayoutElement>().IgnoreLayout = true;
        var words = view.AddColumn(Space.Half, new Margins(0, 0, thing - Space.One, 0), "Heading");
        words.AddTitle("", TypeSize.Headline).Localized(title);
        if (text is not null) words.AddQuietText("", TypeSize.Body).Localized(text);
    }

    /// <summary>A line with a word in its middle.</summary>
    public static void AddOr(this SceneObject view)
    {
        var row = view.AddRow(Space.One, name: "Or");
        row.AddLine().Asks(0, 2, flexibleWidth: 1);
        row.AddQuietText("", align: TextAlign.Centre).Localized("Profiles/OR");
        row.AddLine().Asks(0, 2, flexibleWidth: 1);
    }

    /// <summary>Enter goes on to the next field, and in the last one does what the form is for.</summary>
    public static void Chain(Action submit, params FormField[] fields)
    {
        for (var i = 0; i < fields.Length; i++)
        {
            var next = i + 1 < fields.Length ? fields[i + 1].Field : null;
            fields[i].Field.Submitted.Add(_ =>
            {
                if (next is null) submit();
                else next.Select();
            });
        }
    }

    /// <summary>Opens one of the maker's pages, whose addresses are settings.</summary>
    public static void OpenPage(string key)
    {
        if (ConfigManager.Get(ConfigSection.URLs, key, "") is { Length: > 0 } address) WebBrowserView.LaunchURL(address);
        else PopupManager.Instance?.DisplayServerErrorPopup();
    }
}
