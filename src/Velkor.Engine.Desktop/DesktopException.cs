namespace Velkor.Engine.Desktop;

/// <summary>The desktop refuses something that the app cannot do without. The message is one sentence for the person at the screen.</summary>
public sealed class DesktopException(string message) : Exception(message);
