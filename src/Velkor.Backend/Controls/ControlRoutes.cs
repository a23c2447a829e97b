using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Microsoft.AspNetCore.Http;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Controls;

/// <summary>
/// The controls by hand, for example:
/// <c>curl -k -H "Authorization: Bearer $(cat signing.key)" -d '{"maintenance": true}' https://localhost:PORT/settings</c>.
/// Other users of the machine can reach the port too, so each call shows the signing key.
/// </summary>
internal sealed class ControlRoutes(BackendControls controls, string signingKey)
{
    readonly byte[] authorization = Encoding.UTF8.GetBytes("Bearer " + signingKey);

    public async Task Answer(HttpContext http, string path)
    {
        var given = Encoding.UTF8.GetBytes(http.Request.Headers.Authorization.ToString());
        if (!CryptographicOperations.FixedTimeEquals(given, authorization))
        {
            http.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        try
        {
            await Run(http, path);
        }
        catch (Exception exception) when (exception is JsonException or OverflowException or ArgumentException or Refusal)
        {
            http.Response.StatusCode = StatusCodes.Status400BadRequest;
            await http.Response.WriteAsync(exception.Message);
        }
    }

    async Task Run(HttpContext http, string path)
    {
        switch (http.Request.Method, path)
        {
            case ("GET", "journal"):
                await Write(http, controls.Journal, ControlsJson.Default.IReadOnlyListJournalEntry);
                break;
            case ("GET", "outbox"):
                await Write(http, controls.Outbox, ControlsJson.Default.IReadOnlyListSentEmail);
                break;
            case ("POST", "settings"):
                (await Read(http, ControlsJson.Default.ControlSettings)).ApplyTo(controls);
                break;
            case ("POST", "configuration"):
                foreach (var (section, values) in await Read(http, ControlsJson.Default.DictionaryStringDictionaryStringString))
                {
                    foreach (var (key, value) in values) await controls.Configure(section, key, value);
                }
                break;
            case ("POST", "grants"):
                var (profile, bundle) = await Read(http, ControlsJson.Default.ControlGrant);
                await http.Response.WriteAsync(await controls.Grant(profile, bundle.GetRawText()));
                break;
            case ("POST", "contests"):
                var (contest, places, isCancelled) = await Read(http, ControlsJson.Default.ControlContest);
                await (isCancelled ? controls.CancelContest(contest) : controls.LimitContest(contest, places));
                break;
            case ("POST", "expire-tokens"):
                controls.ExpireAccessTokens();
                break;
            case ("POST", "failures"):
                (await Read(http, ControlsJson.Default.ControlFailure)).ApplyTo(controls);
                break;
            case ("POST", "line"):
                (await Read(http, ControlsJson.Default.ControlLine)).ApplyTo(controls);
                break;
            case ("DELETE", "failures"):
                controls.RestoreRoutes();
                break;
            case ("POST", "events"):
                using (var reader = new StreamReader(http.Request.Body)) await controls.Push(await reader.ReadToEndAsync());
                break;
            default:
                http.Response.StatusCode = StatusCodes.Status404NotFound;
                break;
        }
    }

    static Task Write<T>(HttpContext http, T value, System.Text.Json.Serialization.Metadata.JsonTypeInfo<T> type)
    {
        http.Response.ContentType = "application/json";
        return JsonSerializer.SerializeAsync(http.Response.Body, value, type);
    }

    static async Task<T> Read<T>(HttpContext http, System.Text.Json.Serialization.Metadata.JsonTypeInfo<T> type) =>
        await JsonSerializer.DeserializeAsync(http.Request.Body, type) ?? throw new JsonException("The body must be an object");
}

/// <summary>Members that are left out stay as they are.</summary>
internal sealed record ControlSettings(
    bool? Maintenance, string? MinimumVersion, double? AccessTokenSeconds, double? RefreshTokenSeconds, double? ClockOffsetSeconds)
{
    public void ApplyTo(BackendControls controls)
    {
        if (MinimumVersion is { Length: > 0 } && !Version.TryParse(MinimumVersion, out _)) throw new JsonException("minimum_version is no version");
        if (Maintenance is { } maintenance) controls.Maintenance = maintenance;
        if (MinimumVersion is { } version) controls.MinimumVersion = version.Length == 0 ? null : Version.Parse(version);
        if (AccessTokenSeconds is { } access) controls.AccessTokenLifetime = TimeSpan.FromSeconds(access);
        if (RefreshTokenSeconds is { } refresh) controls.RefreshTokenLifetime = TimeSpan.FromSeconds(refresh);
        if (ClockOffsetSeconds is { } offset) controls.ClockOffset = TimeSpan.FromSeconds(offset);
    }
}

internal sealed record ControlGrant(string Profile, JsonElement Bundle);

/// <param name="Places">How many can take part; nothing lifts the limit.</param>
internal sealed record ControlContest(string Id, int? Places, bool IsCancelled);

/// <summary>Holds a route back, makes it fail, or both.</summary>
internal sealed record ControlFailure(string Route, double? DelaySeconds, int? Code, int? Status, bool LosesAnswer, int? Times)
{
    public void ApplyTo(BackendControls controls)
    {
        if (DelaySeconds is { } delay) controls.Delay(Route, TimeSpan.FromSeconds(delay));
        if (Code is null && Status is null && !LosesAnswer) return;
        controls.Fail(Route, new RouteFailure { Code = Code ?? 0, Status = Status ?? 500, LosesAnswer = LosesAnswer, Times = Times ?? int.MaxValue });
    }
}

/// <summary>A bad line: one request in so many is held back, and one in so many fails. Nought is none.</summary>
internal sealed record ControlLine(int SlowEvery, double DelaySeconds, int FailsEvery, int? Status)
{
    public void ApplyTo(BackendControls controls) =>
        controls.Disturb(SlowEvery, TimeSpan.FromSeconds(DelaySeconds), FailsEvery, new RouteFailure { Status = Status ?? 500 });
}

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.SnakeCaseLower)]
[JsonSerializable(typeof(IReadOnlyList<JournalEntry>))]
[JsonSerializable(typeof(IReadOnlyList<SentEmail>))]
[JsonSerializable(typeof(ControlSettings))]
[JsonSerializable(typeof(ControlFailure))]
[JsonSerializable(typeof(ControlLine))]
[JsonSerializable(typeof(ControlGrant))]
[JsonSerializable(typeof(ControlContest))]
[JsonSerializable(typeof(Dictionary<string, Dictionary<string, string?>>))]
internal sealed partial class ControlsJson : JsonSerializerContext;
