using static Velkor.NetworkUtility;

namespace Velkor.Services;

/// <summary>
/// The client of one service of the backend. A route takes three lines: its name, what is sent and what comes back.
/// <code>
/// public Task&lt;ServiceResult&lt;ValidateResponse&gt;&gt; ValidateUsername(ValidateUsernameRequest request) =>
///     Post&lt;ValidateResponse&gt;("auth://auth/validate_username", request);
/// </code>
/// Requests and answers are plain records; see <see cref="JsonMapper"/> for their names on the wire and <see cref="Request"/> for queries.
/// </summary>
public abstract class Service<T> : Singleton<T> where T : Service<T>, new()
{
    protected static Task<ServiceResult<TData>> Get<TData>(string route, CancellationToken token = default) =>
        Call<TData>(HttpVerb.Get, route, null, token);

    /// <param name="timeout">In seconds; without one, the configured time-out holds.</param>
    protected static Task<ServiceResult<TData>> Post<TData>(
        string route, object? request = null, CancellationToken token = default, int? timeout = null) =>
        Call<TData>(HttpVerb.Post, route, request, token, timeout);

    protected static async Task<ServiceResult<TData>> Call<TData>(
        HttpVerb verb, string route, object? request = null, CancellationToken token = default, int? timeout = null)
    {
        var answer = await Ask<Response<TData>>(Server.Vorsane, verb, route, request, token, timeout);
        return answer.With(answer.Data is { } envelope ? envelope.Data : default);
    }

    /// <summary>For calls that only say how something is from now on, such as a like. Saying it twice changes nothing, so one without an answer is sent again.</summary>
    protected static async Task<ServiceResult> Post(string route, object? request = null, CancellationToken token = default) =>
        await Insist(() => Ask<Response>(Server.Vorsane, HttpVerb.Post, route, request, token));

    protected static async Task<ServiceResult> Delete(string route, string id) =>
        Deleted(await Insist(() => Call<object>(HttpVerb.Delete, route, new { FilterFields = new { Id = id } })));

    /// <summary>What is gone already has been deleted.</summary>
    protected static ServiceResult Deleted(ServiceResult answer) => answer.ServerCode == ErrorCodes.NOT_FOUND_IN_DATABASE ? ServiceResult.Success : answer;

    protected static async Task<ServiceResult> Get(string route, CancellationToken token = default) =>
        await Ask<Response>(Server.Vorsane, HttpVerb.Get, route, null, token);

    /// <summary>Gives the whole answer as it came. The two older backends send plain records without an envelope.</summary>
    protected static async Task<ServiceResult<TAnswer>> Ask<TAnswer>(
        Server server, HttpVerb verb, string route, object? request = null, CancellationToken token = default, int? timeout = null)
    {
        if (NetworkUtility.CreateWebRequest<TAnswer>(route, verb, request, server, timeout) is not { } call)
            return new ServiceResult(GeneralResponseCode.UNKNOWN_ERROR, $"{route} cannot be asked for").With<TAnswer>(default);
        var info = await call.SendAsync(token);
        return NetworkUtility.CheckResponse(info).With(info is null ? default : info.Response);
    }
}
