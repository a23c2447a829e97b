using Velkor.Services;

namespace Velkor;

public static partial class NetworkUtility
{
    static readonly RunSlot<Dictionary<string, string>> unanswered = new();

    /// <summary>Whether nobody knows yet how an earlier press ended.</summary>
    public static bool IsUnanswered(string what) => unanswered.Value?.ContainsKey(what) == true;

    /// <summary>
    /// Sends a press that pays, takes or gives something. It keeps its name until its answer has come: whoever presses again after a failure gets that answer,
    /// and nothing happens twice.
    /// </summary>
    /// <param name="what">What is pressed, such as "award 12": the same words are the same press.</param>
    /// <param name="ask">Gets the name of the press, and sends it as "operation_id".</param>
    public static async Task<ServiceResult<T>> Press<T>(string what, Func<string, Task<ServiceResult<T>>> ask)
    {
        var names = unanswered.Get(static () => []);
        if (!names.TryGetValue(what, out var name)) names[what] = name = NewId();
        var answer = await Insist(() => ask(name));
        if (answer.HasData) names.Remove(what);
        return answer;
    }
}
