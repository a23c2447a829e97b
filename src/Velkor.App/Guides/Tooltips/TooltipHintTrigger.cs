using Material.Icons;
using Velkor.UI;

namespace Velkor.Guides;

/// <summary>
/// A question mark above a screen that has a tip. Whoever rests there for long is made aware of it now and then, until they have read that tip once.
/// </summary>
sealed class TooltipHintTrigger : Component
{
    const double INITIAL_HIGHLIGHT = 10, NEXT_HIGHLIGHT = 20;
    const float Sign = 44, Grows = 1.3f, GrowsIn = 0.25f;

    /// <summary>The terms of the tips about screens, by the scene, or by what its entry names.</summary>
    static readonly IReadOnlyDictionary<string, string> tips = new Dictionary<string, string>
    {
        ["Missions"] = "Tooltips/MISSIONS", ["Crafting"] = "Tooltips/CRAFTING", ["Trade"] = "Tooltips/TRADE", ["Progression"] = "Tooltips/SEASON", ["Store"] = "Tooltips/STORE",
        ["DynamicStore"] = "Tooltips/DYNAMIC_STORE",
    };

    static readonly PersonalPrefRecord<string> read = new("tips_read", "");

    LayoutContainer screen = null!;
    Button button = null!;
    string currentKey = "";
    Routine? highlighting;

    /// <param name="header">The row above a screen.</param>
    public static void Build(SceneObject header, SceneObject screen)
    {
        var place = header.New("Hint").Asks(0, Space.Touch);
        var made = new TooltipHintTrigger { screen = screen.Get<LayoutContainer>()! };
        made.button = place.AddIconButton(MaterialIconKind.HelpCircleOutline, "", made.OnClick, size: Sign).Localized("Tooltips/HINT");
        made.button.Owner.At(Point.Centre, Space.Touch, Space.Touch);
        place.Add(made);
    }

    protected override void OnEnable()
    {
        LayoutContainer.TabSelectedEvent.Add(OnTabSelected);
        Refresh();
    }

    protected override void OnDisable() => LayoutContainer.TabSelectedEvent.Remove(OnTabSelected);

    void OnTabSelected(UrlBuilder url) => Refresh();

    void Refresh()
    {
        var key = screen.ActiveTooltipKey;
        if (key == currentKey && highlighting is { IsRunning: true }) return;
        currentKey = key;
        var hasTip = tips.ContainsKey(key);
        button.Owner.SetActive(hasTip);
        // tabs beside it need all the room there is: it is pressed a little beside its sign, too
        Owner.Asks(hasTip ? Sign : 0, Space.Touch);
        highlighting?.Stop();
        if (hasTip && !HasRead(key)) RestartWhileActive(ref highlighting, Highlight);
    }

    async Task Highlight(CancellationToken token)
    {
        for (var at = Stage.Time.UnscaledNow + INITIAL_HIGHLIGHT; ;)
        {
            await Wait.RealSeconds(at - Stage.Time.UnscaledNow, token);
            // whoever does something needs no help
            if (Stage.Input.Pointers.LastPress + INITIAL_HIGHLIGHT is var rested && rested > Stage.Time.UnscaledNow)
            {
                at = rested;
                continue;
            }
            if (!Kit.WantsCalm) button.Owner.ScaleTo(Grows, GrowsIn, Easing.BackOut, () => button.Live()?.Owner.ScaleTo(1, GrowsIn));
            at = Stage.Time.UnscaledNow + NEXT_HIGHLIGHT;
        }
    }

    void OnClick()
    {
        highlighting?.Stop();
        if (!HasRead(currentKey)) read.p_Value += $" {currentKey}";
        TooltipManager.Instance?.ShowFullScreenTooltip(TooltipData.Of(tips[currentKey]));
    }

    static bool HasRead(string key) => read.p_Value.Split(' ').Contains(key);
}
