using System.Text.Json;
using Velkor.Services;

namespace Velkor;

/// <summary>One call of the backend, as the validators see it.</summary>
public abstract class VelkorWebRequest(WebRequest request, NetworkUtility.Server server, string endpoint)
{
    WebRequest? sending;

    public NetworkUtility.Server Server => server;

    /// <summary>The route that is called.</summary>
    public string Endpoint => endpoint;

    /// <summary>What was sent last, or is about to be; afterwards it tells how that went.</summary>
    public WebRequest Sending => sending ?? request;

    /// <summary>The access token of this sending; empty without one.</summary>
    public string JWT => Sending.Headers.GetValueOrDefault(NetworkUtility.TokenHeader, "");

    /// <summary>Why an expired token could not be renewed. The call has failed for this reason, and not because somebody has no right to it.</summary>
    public ServiceResult? Hindrance { get; set; }

    /// <summary>
    /// Takes the same request with headers of its own, since each sending needs a new signature and the token of the moment.
    /// </summary>
    protected void Prepare()
    {
        sending = request.Copy();
        sending.Headers["Accept-Language"] = CultureUtility.Current.TwoLetterISOLanguageName;
        foreach (var (name, value) in NetworkUtility.CreateHeaders(server)) sending.Headers.TryAdd(name, value);
    }
}

/// <summary>
/// One call of the backend. It is sent, its answer read off the scene thread and checked; when the check has renewed an expired token, it
/// is sent again.
/// </summary>
public sealed class VelkorWebRequest<T>(WebRequest request, NetworkUtility.Server server, string endpoint)
    : VelkorWebRequest(request, server, endpoint)
{
    /// <summary>Only a renewed token asks for another round, so more would mean that the backend refuses the new ones too.</summary>
    const int MostRounds = 3;

    /// <summary>The answer and how it came; none when the token ended the call. Never fails.</summary>
    public async Task<ResponseInfo<T>?> SendAsync(CancellationToken token = default)
    {
        for (var round = 1; ; round++)
        {
            var info = await PerformSendAsync(token);
            if (info is not { Validation: ValidationResult.Resend } || round == MostRounds) return info;
        }
    }

    async Task<ResponseInfo<T>?> PerformSendAsync(CancellationToken token)
    {
        if (token.IsCancellationRequested) return null;
        var validators = ValidationManager.Instance;
        Prepare();
        if (validators is not null && await validators.ValidateRequestAsync(this) == ValidationResult.Resend) Prepare();
        using (token.Register(Sending.Abort)) await Sending.Send();
        if (token.IsCancellationRequested) return null;
        var response = await Deserialize(Sending.Bytes);
        if (token.IsCancellationRequested) return null;
        var validation = validators is null ? ValidationResult.Valid : await validators.ValidateResponseAsync(this, response as Response);
        return token.IsCancellationRequested ? null : new ResponseInfo<T>(this, response, validation);
    }

    async Task<T?> Deserialize(byte[] json)
    {
        if (json.Length == 0) return default;
        try
        {
            return await AppRun.Current.Outside.Run(() => JsonMapper.Read<T>(json));
        }
        catch (Exception exception) when (exception is JsonException or NotSupportedException)
        {
            var text = CarriesCredentials ? "" : Sending.Text;
            AppRun.Current.Log.Error($"Failed to parse Type [{typeof(T).Name}] exception='{exception.Message}' from JSON:\n{text} ");
            return default;
        }
    }

    static bool CarriesCredentials => typeof(T).GetGenericArguments().Any(typeof(ICredentials).IsAssignableFrom);
}

/// <summary>Marks answers that hold tokens: their text is never logged.</summary>
public interface ICredentials;

/// <summary>What came of a call.</summary>
/// <param name="Request">The call; its last sending tells the status and the text of the answer.</param>
/// <param name="Response">The answer; none when there was none or it could not be read.</param>
public sealed record ResponseInfo<T>(VelkorWebRequest Request, T? Response, ValidationResult Validation);
