namespace Velkor;

/// <summary>Told whenever a popup about a failed request is seen.</summary>
public sealed class ErrorPopupEvent : Event;

/// <summary>What a failed request means to the person; a later one matters more than an earlier one.</summary>
public enum ServerErrorType { GENERAL_ERROR, NO_INTERNET, UNDER_MAINTENANCE, CLOCK_ERROR, DISK_FULL }
