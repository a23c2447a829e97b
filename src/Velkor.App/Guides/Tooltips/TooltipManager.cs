namespace Velkor.Guides;

/// <summary>Shows tips, one at a time.</summary>
public sealed class TooltipManager : ComponentSingleton<TooltipManager>
{
    TrackerTooltip? tracker;
    TooltipPopup? page;

    internal static void BuildScene(SceneObject scene)
    {
        scene.Add<Canvas>().Order = Layer.Tooltips;
        scene.New("Tips").Fill().Add<TooltipManager>();
    }

    /// <summary>Shows a tip on a leaf of its own. Without settings it has one button, which puts it away.</summary>
    /// <returns>How it was put away.</returns>
    public Task<PopupEnd> ShowFullScreenTooltip(TooltipData data, TooltipDisplaySettings? settings = null)
    {
        HideTooltips();
        page = PopupManager.Instance?.Open<TooltipPopup>(PopupKind.Tooltip, popup => popup.Show(data, settings ?? new()));
        return page?.Ended ?? Task.FromResult(PopupEnd.Removed);
    }

    /// <summary>Shows a tip beside a button, and leaves only that in the light.</summary>
    /// <param name="leave">Words in the corner, and what a press on them asks for.</param>
    /// <returns>How it was put away: confirmed, when the button was pressed.</returns>
    public Task<PopupEnd> ShowTrackerTooltip(TooltipData data, TooltipDisplaySettings settings, Button lit, (string Term, Action Pressed)? leave = null)
    {
        HideTooltips();
        tracker = TrackerTooltip.Make(Owner, lit, data, settings, leave);
        return tracker.Ended;
    }

    /// <summary>Takes away whatever is shown.</summary>
    public void HideTooltips()
    {
        tracker.Live()?.End(PopupEnd.Removed);
        page.Live()?.Close();
        (tracker, page) = (null, null);
    }
}
