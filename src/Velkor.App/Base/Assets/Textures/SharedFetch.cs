namespace Velkor.Textures;

/// <summary>
/// One load of a picture for everybody who wants it at the same time. Each gets a handle of their own; when the last one gives up, the load
/// is given up too.
/// </summary>
sealed class SharedFetch(Func<CancellationToken, Task<TextureResult>> load, Action ended)
{
    readonly CancellationTokenSource stop = new();
    Task<TextureResult>? running;
    int waiting;

    public async Task<TextureResult> Join(CancellationToken token)
    {
        waiting++;
        try
        {
            running ??= load(stop.Token);
            var result = await running.WaitAsync(token);
            return result with { Texture = result.Texture?.Share() };
        }
        finally
        {
            if (--waiting == 0) End();
        }
    }

    void End()
    {
        ended();
        stop.Cancel();
        if (running is not null) Routine.Start(this, _ => GiveBack(running));
    }

    // The load has a handle of its own, also when it brings a picture that nobody waits for any more.
    static async Task GiveBack(Task<TextureResult> load)
    {
        try
        {
            (await load).Texture?.Dispose();
        }
        catch (OperationCanceledException)
        {
            // given up before there was a picture
        }
    }
}
