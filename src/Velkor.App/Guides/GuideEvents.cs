namespace Velkor.Guides;

/// <summary>Somebody is led through a part of the app.</summary>
public sealed record GuideStartedEvent(string GuideType) : IEvent;

/// <summary>The guide has ended, in whichever way.</summary>
public sealed record GuideCompleteEvent(string GuideType) : IEvent;
