namespace Velkor.Guides;

/// <summary>Somebody is led through a part of the app.</summary>
public sealed record GuideStartedEvent(string GuideType) : IEvent;

/// <param name="Step">Counted from 0.</param>
public sealed record GuideStepCompleteEvent(string GuideType, int Step) : IEvent;

/// <summary>The guide has ended, in whichever way.</summary>
public sealed record GuideCompleteEvent(string GuideType) : IEvent;

/// <summary>Somebody has done what a guide is about: it begins, if they are offered it.</summary>
public sealed record GuideInteractionEvent(string GuideType) : IEvent;
