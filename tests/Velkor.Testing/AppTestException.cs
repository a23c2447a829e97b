using Xunit.Sdk;

namespace Velkor.Testing;

/// <summary>The app did not do what a test asked for.</summary>
public sealed class AppTestException(string message) : XunitException(message);
