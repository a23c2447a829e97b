using Velkor.Services;

namespace Velkor;

public static partial class NetworkUtility
{
    static readonly RunSlot<Dictionary<string, OpenPress>> unanswered = new();

    /// <summary>A press that has brought nothing yet.</summary>
    sealed class OpenPress
    {
        public string Name { get; } = NewId();

        /// <summary>Whether it may have been heard without an answer.</summary>
        public bool WasLost { get; set; }

        /// <summary>Whether nothing has come of it for certain.</summary>
        public bool IsRefused { get; set; }
    }

    /// <summary>Whether nobody knows yet how an earlier press ended.</summary>
    public static bool IsUnanswered(string what) => unanswered.Value?.GetValueOrDefault(OwnName(what)) is { IsRefused: false };

    /// <summary>What the person presses or takes, and nobody who signs in after them.</summary>
    internal static string OwnName(string what) => $"{ProfileManager.Instance?.ProfileId} {what}";

    /// <summary>
    /// Sends a press that pays, takes or gives something. It keeps its name until its answer has come: whoever presses again after a failure gets that answer,
    /// and nothing happens twice.
    /// </summary>
    /// <param name="what">What is pressed, such as "award 12": the same words are the same press.</param>
    /// <param name="ask">Gets the name of the press, and sends it as "operation_id".</param>
    public static async Task<ServiceResult<T>> Press<T>(string what, Func<string, Task<ServiceResult<T>>> ask)
    {
        var (open, name) = (unanswered.Get(static () => []), OwnName(what));
        if (!open.TryGetValue(name, out var press)) open[name] = press = new();
        press.IsRefused = false;
        var answer = await Insist(async () =>
        {
            var answered = await ask(press.Name);
            press.WasLost |= !answered.HasData && answered.Error is null;
            return answered;
        });
        if (answer.HasData) open.Remove(name);
        else press.IsRefused = !press.WasLost;
        return answer;
    }
}
