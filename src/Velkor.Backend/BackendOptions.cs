using Velkor.Backend.Pictures;

namespace Velkor.Backend;

/// <summary>What a local backend is started with.</summary>
public sealed record BackendOptions
{
    /// <summary>Holds the state, the certificate and the signing key. Made when it is missing, readable by its owner only.</summary>
    public required string DataFolder { get; init; }

    /// <summary>Every time, delay and expiry is taken from here. It may jump.</summary>
    public required TimeProvider Clock { get; init; }

    /// <summary>When this program was built. A clock that stands before it is wrong, and nothing that waits for its day is done by it.</summary>
    public DateTimeOffset BuiltAt { get; init; }

    /// <summary>The loopback port to listen on; 0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>Makes another source for the content host than the pictures that the backend draws itself.</summary>
    public Func<BackendOptions, IPictureSource>? Pictures { get; init; }

    /// <summary>With a seed, ids and tokens repeat from run to run, for tests. Without one they cannot be guessed.</summary>
    public int? Seed { get; init; }

    /// <summary>The edition that is meant when a request names none.</summary>
    public string Edition { get; init; } = "pellan";

    /// <summary>Where links in mails lead to: the host of the "auth" service, as clients reach it.</summary>
    public string LinkHost { get; init; } = "auth.services.velkor.example";

    /// <summary>Told before an event goes to a client, so that a test knows that one is on its way.</summary>
    public Action? SendsEvent { get; init; }

    /// <summary>Takes a line for each fault that no client can cause.</summary>
    public Action<string> Log { get; init; } = Console.Error.WriteLine;
}
