using Material.Icons;
using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>
/// A button for each of some links, side by side: <c>DeepLinkButtonPanel.Make(page, 2).Show(links, titleOf)</c>. Those without a title, and those whose
/// feature is off, have none. A press is only told: whoever shows the links knows whether something has to happen before they are followed.
/// </summary>
public sealed class DeepLinkButtonPanel : Component, ISizeWatcher
{
    const float Height = Space.Touch + Space.Half;

    GridGroup grid = null!;
    int columns;

    /// <summary>The links that may be shown, or the features that they lead to; all of them when it is empty.</summary>
    public IReadOnlyList<string> Allowed { get; set; } = [];
    public IReadOnlyList<string> Refused { get; set; } = [];

    /// <summary>Shows them in the order of <see cref="Allowed"/>.</summary>
    public bool IsSorted { get; set; }

    /// <summary>The most buttons; any number when it is zero.</summary>
    public int MaxButtonCount { get; set; }

    public Signal<DeeplinkModel> DeeplinkClicked { get; } = new();

    public static DeepLinkButtonPanel Make(SceneObject parent, int columns = 1)
    {
        var item = parent.New("Links").Asks(width: 0);
        return item.Add(new DeepLinkButtonPanel { grid = item.Add(new GridGroup { Spacing = new(Space.One) }), columns = columns });
    }

    /// <summary>Shows links by what they lead to. Where several have the same title they are numbered.</summary>
    /// <param name="titleOf">Without arguments a link leads to all things of a kind, with them to one.</param>
    /// <returns>How many buttons there are.</returns>
    public int Show(IEnumerable<string> links, Func<DeepLink, string?> titleOf)
    {
        var titled = links.Where(static link => link != "").Select(link => (Link: link, Title: titleOf(DeepLink.Parse(link)) ?? "")).Where(static entry => entry.Title != "").ToList();
        var numbers = new Dictionary<string, int>();
        return Show(titled.Select(entry =>
        {
            if (titled.Count(other => other.Title == entry.Title) == 1) return new DeeplinkModel(entry.Link, entry.Title);
            var number = numbers[entry.Title] = numbers.GetValueOrDefault(entry.Title) + 1;
            return new DeeplinkModel(entry.Link, $"{entry.Title} {number}");
        }));
    }

    /// <summary>Shows links that bring their own titles.</summary>
    /// <returns>How many buttons there are.</returns>
    public int Show(IEnumerable<DeeplinkModel> links)
    {
        Owner.Clear();
        var shown = links.Where(IsWanted);
        if (IsSorted && Allowed.Count > 0) shown = shown.OrderBy(link => Allowed.ToList().IndexOf(HostOf(link)));
        var count = 0;
        foreach (var link in MaxButtonCount > 0 ? shown.Take(MaxButtonCount) : shown)
        {
            var button = Owner.AddButton(RichText.Escape(link.Title), () => DeeplinkClicked.Invoke(link), icon: MaterialIconKind.ArrowRight);
            button.Interactable = DeepLinkManager.GetDeepLinkFeatureState(HostOf(link)) == FeatureState.On;
            count++;
        }
        Owner.SetActive(count > 0);
        grid.Columns = ColumnsFor(count);
        OnSizeChanged();
        return count;
    }

    static string HostOf(DeeplinkModel link) => DeepLink.Parse(link.Url).Host;

    bool IsWanted(DeeplinkModel link)
    {
        var host = HostOf(link);
        return link.Title != "" && (Allowed.Count == 0 || Allowed.Contains(link.Url) || Allowed.Contains(host)) && !Refused.Contains(link.Url)
            && DeepLinkManager.GetDeepLinkFeatureState(host) != FeatureState.Off;
    }

    /// <summary>One column less where that leaves no button alone in the last row.</summary>
    int ColumnsFor(int count) => columns >= 2 && count / columns <= 3 && count % columns == 1 && count % (columns - 1) != 1 ? columns - 1 : columns;

    public void OnSizeChanged() => grid.Cell = new(Math.Max(0, (Transform.Width + Space.One) / Math.Max(1, grid.Columns) - Space.One), Height);
}
