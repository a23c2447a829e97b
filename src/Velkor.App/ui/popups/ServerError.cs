using Velkor.Services;

namespace Velkor;

/// <summary>What a failed request means, and the words for the log.</summary>
public readonly record struct ServerError(ServerErrorType Type, string LogText)
{
    /// <summary>By how a call of the backend ended.</summary>
    public static implicit operator ServerError(ServiceResult result) => new(result.Code switch
    {
        GeneralResponseCode.NO_INTERNET => ServerErrorType.NO_INTERNET,
        GeneralResponseCode.UNDER_MAINTENANCE => ServerErrorType.UNDER_MAINTENANCE,
        GeneralResponseCode.CLOCK_ERROR => ServerErrorType.CLOCK_ERROR,
        _ => ServerErrorType.GENERAL_ERROR,
    }, result.Message ?? "Unknown error");
}
