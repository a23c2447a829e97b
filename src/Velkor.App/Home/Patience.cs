using Velkor.Services;

namespace Velkor.Home;

/// <summary>How shelves ask for what lies on them, at home and on people's pages: whoever gets no answer asks again, for as long as somebody looks.</summary>
static class Patience
{
    const double FirstPause = 5, LongestPause = 30;

    /// <param name="missed">Told each time that there was no answer.</param>
    public static async Task<T> Ask<T>(Func<Task<ServiceResult<T>>> ask, CancellationToken token, Action<ServiceResult>? missed = null)
    {
        for (var pause = FirstPause; ; pause = Math.Min(pause * 2, LongestPause))
        {
            var answer = await ask();
            token.ThrowIfCancellationRequested();
            if (answer.HasData) return answer.Data;
            missed?.Invoke(answer);
            await Wait.RealSeconds(pause, token);
        }
    }
}
