using Velkor.Services;

namespace Velkor;

public static partial class NetworkUtility
{
    /// <summary>What the backend says when a request is too old, which means that the device's clock is wrong.</summary>
    const string TooLate = "This request was received too long after its create and could have been tampered with";

    /// <summary>
    /// What the backend says to a request that it has had already. When a connection ends before an answer, the platform may send the same request once more on
    /// another one: the answer to the first is lost.
    /// </summary>
    const string Repeated = "This request was already received";

    static readonly RunSlot<ServiceResult> lastResult = new(), lastSuccess = new();

    /// <summary>How the last call ended that was not given up.</summary>
    public static GeneralResponseCode LastOutcome => lastResult.Value?.Code ?? GeneralResponseCode.SUCCESS;

    /// <summary>The last call that succeeded.</summary>
    internal static ServiceResult? LastSuccess => lastSuccess.Value;

    /// <summary>Whether the device has any network at all.</summary>
    public static bool IsInternetReachable => AppRun.Current.Stage.Host.Reachability != Reachability.NotReachable;

    /// <summary>
    /// Says how a call ended. What the backend says in its envelope counts before the status. Failures are logged.
    /// </summary>
    public static ServiceResult CheckResponse<T>(ResponseInfo<T>? info)
    {
        if (info is null) return ServiceResult.Cancelled;
        var result = info.Request.Hindrance ?? CheckAnswer(info);
        lastResult.Value = result;
        if (result.IsSuccess) lastSuccess.Value = result;
        else AppRun.Current.Log.Error($"{info.Request.Endpoint}: {result.Message}");
        return result;
    }

    static ServiceResult CheckAnswer<T>(ResponseInfo<T> info)
    {
        var envelope = info.Response as Response;
        if (envelope?.Error?.CustomMessage == Repeated) return Failed(info.Request.Server, 0, "the answer was lost", "");
        return (envelope?.Error is { } error ? Refused(error) : CheckTransport(info)) with
        {
            Status = envelope is { HttpStatusCode: > 0 and var status } ? status : info.Request.Sending.ResponseCode,
        };
    }

    /// <summary>What the backend's own error means.</summary>
    internal static ServiceResult Refused(Error error)
    {
        var message = $"{error.CustomMessage} - {error.Reason}";
        if (error.QurelCode == ErrorCodes.MAINTENANCE_MODE) return new(GeneralResponseCode.UNDER_MAINTENANCE, $"Under maintenance // {message}", error);
        if (error.CustomMessage == TooLate) return new(GeneralResponseCode.CLOCK_ERROR, $"Clock error // {message}", error);
        if (error.QurelCode == ErrorCodes.INSUFFICIENT_STORAGE) return new(GeneralResponseCode.DISK_FULL, message, error);
        return new(GeneralResponseCode.UNKNOWN_ERROR, message, error);
    }

    /// <summary>What the way of a request means. The current backend names its reasons itself; the older ones have only the status.</summary>
    internal static ServiceResult Failed(Server server, long status, string error, string body)
    {
        if (status == 0) return new(GeneralResponseCode.NO_INTERNET, $"can't connect - {error}");
        if (server != Server.Vorsane && status == ErrorCodes.MAINTENANCE_OR_UPDATE)
            return new(GeneralResponseCode.UNDER_MAINTENANCE, $"{status} - Under maintenance // {error}");
        if (server != Server.Vorsane && status == ErrorCodes.FORBIDDEN && SaysThatClockIsWrong(body))
            return new(GeneralResponseCode.CLOCK_ERROR, $"{status} - Clock error // {error}");
        return new(GeneralResponseCode.UNKNOWN_ERROR, $"{status} - {error} // {body}");
    }

    static ServiceResult CheckTransport<T>(ResponseInfo<T> info)
    {
        var sent = info.Request.Sending;
        if (sent.Error != "") return Failed(info.Request.Server, sent.ResponseCode, sent.Error, sent.Text);
        // calls that expect no payload are content with the status
        return info.Response is null && typeof(T) != typeof(Response)
            ? new ServiceResult(GeneralResponseCode.UNKNOWN_ERROR, "failed to parse the response")
            : ServiceResult.Success;
    }
}
