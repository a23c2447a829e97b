using Velkor.UI;

namespace Velkor.Core.PropertyField;

/// <summary>Loads the film at an address into a panel with controls. Without an address the panel is not seen.</summary>
public sealed class VideoPanelPropertyField : PropertyField
{
    public required VideoPanel VideoPanel { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var url = TextOf(value);
        VideoPanel.Owner.SetActive(url != "");
        return url == "" ? Done : VideoPanel.LoadAsync(url);
    }

    public override void Cleanup()
    {
        VideoPanel.Live()?.Cleanup();
        base.Cleanup();
    }
}
