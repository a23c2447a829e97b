namespace Velkor.Contests;

/// <summary>Contests as people see them: those they can enter, those they are in, and how it stands.</summary>
public sealed class ContestScreensFeature : Feature
{
    public override void Announce(FeatureBook book) => book.Screen<string>(Navigator.ContestEventsScoring, RulesScreen.Build, static () => "");
}
