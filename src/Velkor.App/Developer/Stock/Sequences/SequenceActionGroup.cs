namespace Velkor.UI;

/// <summary>Runs steps all at once.</summary>
public sealed class SequenceActionGroup : SequenceActionComposite
{
    bool isRunning;

    protected override async Task<bool> ExecuteInternal()
    {
        isRunning = true;
        try
        {
            var results = await Task.WhenAll(Array.ConvertAll(Actions, static action => action.Execute()));
            return Array.TrueForAll(results, static result => result);
        }
        finally
        {
            isRunning = false;
        }
    }

    /// <summary>Skips every step that is not done yet; after that a tap is for the group itself.</summary>
    public override bool Iterate()
    {
        if (!isRunning) return base.Iterate();
        var unfinished = Array.FindAll(Actions, static action => action is { IsCancelled: false, FinishedExecuting: false });
        foreach (var action in unfinished) action.Cancel();
        return unfinished.Length > 0 || base.Iterate();
    }
}
