namespace Velkor.Notifications;

/// <summary>A notice in the window, where the desktop has no service for them.</summary>
sealed record NoticeToaster(Notice Notice, Action<Notice> Pressed) : IToaster
{
    public string Title => Notice.Title;
    public string Body => Notice.Text;
    public string Deeplink => Notice.DeepLink;
    public ToasterData.PanelType Panel => ToasterData.PanelType.CTA;
    public ToasterData.IconType Icon => ToasterData.IconType.None;
    public IReadOnlyList<string> AnalyticsData => ["deeplink", Notice.DeepLink];
}
