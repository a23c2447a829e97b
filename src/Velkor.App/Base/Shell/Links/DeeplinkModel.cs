namespace Velkor;

/// <summary>A link to one of the app's screens, as a button shows it.</summary>
/// <param name="Args">Stand in the place of those that the address carries.</param>
public sealed record DeeplinkModel(string Url, string Title, IReadOnlyList<string>? Args = null)
{
    /// <summary>The address with the arguments that count.</summary>
    public string Link => Args is { Count: > 0 } ? $"{DeepLink.Parse(Url).Host}:{string.Join(':', Args)}" : Url;
}
