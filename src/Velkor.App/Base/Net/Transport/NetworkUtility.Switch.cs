using Velkor.Services;

namespace Velkor;

public static partial class NetworkUtility
{
    static readonly RunSlot<Dictionary<string, bool>> switched = new();

    /// <summary>
    /// Tells the backend of what people can switch on and off faster than it answers, such as a like: one word after the other, until the last press holds.
    /// </summary>
    /// <param name="what">What is switched, such as "like 12".</param>
    /// <returns>How that went, and how it is there now. Nothing for a press while an earlier one is on its way, which takes it along.</returns>
    public static async Task<(ServiceResult Result, bool IsOn)?> Switch(string what, bool isOn, Func<bool, Task<ServiceResult>> send)
    {
        var (wanted, name) = (switched.Get(static () => []), OwnName(what));
        var isOnItsWay = wanted.ContainsKey(name);
        wanted[name] = isOn;
        if (isOnItsWay) return null;
        try
        {
            var (result, holds) = (ServiceResult.Success, !isOn);
            while (result.IsSuccess && wanted[name] is var next && next != holds)
            {
                result = await send(next);
                if (result.IsSuccess) holds = next;
            }
            // whoever has taken it back meanwhile misses nothing
            return (wanted[name] == holds ? ServiceResult.Success : result, holds);
        }
        finally
        {
            wanted.Remove(name);
        }
    }
}
