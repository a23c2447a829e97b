using Velkor.Redemption;

namespace Velkor.Home;

/// <summary>
/// Whatever is drawn for the first time may hold up the window, since the driver has to make programs for it. While home is at rest, features draw such things
/// where nobody sees them, each once in a run. Whoever presses something has the machine to themselves at once.
/// </summary>
static class DrawnAhead
{
    /// <summary>Frames without a picture, after which home is at rest.</summary>
    const int AtRest = 30;

    sealed record Progress(Queue<Func<SceneObject, CancellationToken, Task>> Left);

    static readonly RunSlot<Progress> progress = new();

    // home lies below it, and is still
    static bool IsCelebrating => RedemptionCelebrationManager.Instance is { IsPlaying: true };

    public static async Task Go(CancellationToken token)
    {
        var stage = AppRun.Current.Stage;
        if (stage.DrawAhead is null) return;
        var left = progress.Get(static () => new Progress(new(FeatureBook.Current.Rehearsals))).Left;
        while (left.Count > 0)
        {
            for (var still = 0; still < AtRest; still = stage.DrawSeconds > 0 || IsCelebrating ? 0 : still + 1) await Wait.EndOfFrame(token);
            if (!await Try(stage, left.Peek(), token)) continue;
            left.Dequeue();
            stage.AheadDone = 0;
        }
        stage.DrawAhead = null;
    }

    /// <summary>Whether it was done before anybody pressed something.</summary>
    static async Task<bool> Try(Stage stage, Func<SceneObject, CancellationToken, Task> rehearse, CancellationToken token)
    {
        var place = stage.Root.New("Drawn ahead").Fill();
        // beside the window, whatever shape that takes meanwhile
        (place.Transform.AnchorMin, place.Transform.AnchorMax) = (new(0, 2), new(1, 3));
        place.Add(new Group { Interactable = false, BlocksPointer = false });
        stage.Ahead = place.Add<Sheet>();
        using var stop = CancellationTokenSource.CreateLinkedTokenSource(token);
        var began = stage.Input.LastPress;
        var done = rehearse(place, stop.Token);
        try
        {
            await Wait.Until(() => done.IsCompleted || stage.Input.LastPress != began || IsCelebrating, token);
            if (!done.IsCompleted) return false;
            await done;
            return true;
        }
        finally
        {
            stop.Cancel();
            stage.Ahead = null;
            place.SetActive(false);
            _ = Clear(place, done);
        }
    }

    // it gives back first what others have lent
    static async Task Clear(SceneObject place, Task done)
    {
        await Task.WhenAny(done);
        place.Destroy();
    }
}
