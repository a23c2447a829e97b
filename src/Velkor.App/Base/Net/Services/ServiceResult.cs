using System.Diagnostics.CodeAnalysis;

namespace Velkor.Services;

/// <summary>How a call ended, as far as screens care: it chooses what people are told. Of two failures the later one in the list matters more.</summary>
public enum GeneralResponseCode { SUCCESS, CANCELLED, UNKNOWN_ERROR, NO_INTERNET, UNDER_MAINTENANCE, CLOCK_ERROR, DISK_FULL }

/// <summary>How a call of the backend ended. A call never throws: whatever happens on the way is told here.</summary>
/// <param name="Message">What went wrong, for the log.</param>
/// <param name="Error">What the backend itself said about it.</param>
public record ServiceResult(GeneralResponseCode Code, string? Message = null, Error? Error = null)
{
    public static ServiceResult Success => new(GeneralResponseCode.SUCCESS);
    public static ServiceResult Cancelled => new(GeneralResponseCode.CANCELLED, "Cancelled");

    /// <summary>The status of the answer; 0 when there was none.</summary>
    public long Status { get; init; }

    public bool IsSuccess => Code == GeneralResponseCode.SUCCESS;

    /// <summary>
    /// The backend's number for the error, one of <see cref="ErrorCodes"/>; none when the error has a <see cref="Code"/> of its own.
    /// </summary>
    public int? ServerCode => Code == GeneralResponseCode.UNKNOWN_ERROR ? Error?.QurelCode : null;

    /// <summary>The backend has looked at what it was asked for, and says no. Maintenance, a wrong clock or a fault of its own say nothing about that.</summary>
    public bool IsRefused => ServerCode is not (null or ErrorCodes.INTERNAL_SERVER_ERROR);

    /// <summary>The same end for a call that was to bring data.</summary>
    public ServiceResult<T> With<T>(T? data) => new(this, data);
}

/// <summary>How a call ended, with what it brought.</summary>
public sealed record ServiceResult<T> : ServiceResult
{
    internal ServiceResult(ServiceResult end, T? data) : base(end) => Data = data;

    public T? Data { get; }

    /// <summary>The call succeeded and brought something: what most callers want to know.</summary>
    [MemberNotNullWhen(true, nameof(Data))]
    public bool HasData => IsSuccess && Data is not null;

    /// <summary>The same end, with what is made of the data if there are any.</summary>
    public ServiceResult<TMade> Select<TMade>(Func<T, TMade?> make) => With(HasData ? make(Data) : default);
}
