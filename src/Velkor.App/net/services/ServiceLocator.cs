namespace Velkor.Services;

/// <summary>Services that others know only by their interface. Each is made when it is first asked for.</summary>
public static class ServiceLocator
{
    static readonly RunSlot<IDateTimeProvider> dateTimeProvider = new();

    public static IDateTimeProvider DateTimeProvider => dateTimeProvider.Get(static () => new DateTimeProvider());
}
