namespace Velkor;

/// <summary>What a banner says that slides in while the person does something else.</summary>
public interface IToaster
{
    string Title { get; }
    string Body { get; }

    /// <summary>Where a press leads; empty for nowhere.</summary>
    string Deeplink { get; }
    ToasterData.PanelType Panel { get; }
    ToasterData.IconType Icon { get; }

    /// <summary>Names and values in turn.</summary>
    IReadOnlyList<string> AnalyticsData { get; }
}

/// <summary>The looks that a banner can have.</summary>
public static class ToasterData
{
    public enum PanelType { Standard, CTA }
    public enum IconType { None, CampaignRequirementComplete, CampaignTierComplete }
}
