using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.SetCollection;

/// <summary>Cards come and go also while somebody looks at their sets, and with the last one of a list comes its award.</summary>
static class SetNews
{
    /// <summary>Tells of it until the component is disabled: to be said each time that it is enabled.</summary>
    public static void HearOfCards(this Component component, Action changed)
    {
        component.HearWhileActive<RedemptionAcquiredEvent>(granted =>
        {
            if (granted.Collectibles is { Count: > 0 }) changed();
        });
        component.HearWhileActive<ActivityChangedEvent>(told =>
        {
            if (told.Type is ActivityType.Trade or ActivityType.Awards) changed();
        });
    }
}
