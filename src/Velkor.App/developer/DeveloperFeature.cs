namespace Velkor.Developer;

/// <summary>What those who build the app look at; nothing in the app leads there.</summary>
public sealed class DeveloperFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Scene("Widgets", WidgetsScene.Build);
        book.Scene("Tilt", TiltScene.Build);
    }
}
