using Velkor.Home;
using Velkor.UI;

namespace Velkor.Campaigns;

/// <summary>A small map beside the title of each screen, for whoever takes part in a campaign. It opens the tray with their campaigns.</summary>
sealed class CampaignShortcut : Component
{
    static readonly PersonalPrefRecord<bool> takesPart = new("TakesPartInCampaigns", false);

    /// <summary>Somebody has joined, or left.</summary>
    sealed record ChangedEvent : IEvent;

    SceneObject button = null!;

    /// <param name="header">The row above a screen.</param>
    /// <param name="screen">Over which the tray rises.</param>
    public static void Build(SceneObject header, SceneObject screen)
    {
        if (FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_CAMPAIGNS) != FeatureState.On) return;
        var place = header.New("Campaigns").Asks(Space.Touch, Space.Touch);
        var button = place.New("Map").Fill();
        button.AddThing(URLs.GetPropImageUrl("map"), 62, 62, Point.Centre, above: 3);
        CampaignTray? tray = null;
        button.Pressable(() =>
        {
            AnalyticsManager.Instance?.TrackEvent("campaigns.pcm_clicked");
            tray ??= PopupTray.Add(screen, new CampaignTray());
            tray.Show();
        }).Localized("Campaigns/MINE");
        ActivityRooster.Make(button.AddRow(0, name: "Count").At(Point.TopRight, 88, 44, 18, 0)).SetRoosterType(ActivityType.Campaigns);
        place.Add(new CampaignShortcut { button = button });
    }

    protected override void OnEnable()
    {
        this.HearWhileActive<ChangedEvent>(_ => Show());
        // somebody may have joined on another device
        this.HearWhileActive<ActivityChangedEvent>(changed =>
        {
            if (changed.Type == ActivityType.Campaigns && !takesPart.p_Value) Tell();
        });
        Show();
    }

    void Show()
    {
        button.SetActive(takesPart.p_Value);
        Owner.SetActive(true);
        Owner.Asks(takesPart.p_Value ? Space.Touch : 0, Space.Touch);
    }

    public static void Tell() => RoutineManager.Start(static async token => Keep((await Patience.Ask(() => CampaignService.Instance.FindPCM(token), token)).Count > 0));

    public static void Keep(bool isOnJourney)
    {
        if (takesPart.p_Value == isOnJourney) return;
        takesPart.p_Value = isOnJourney;
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ChangedEvent());
    }
}
