namespace Velkor.UI;

/// <summary>Runs steps one after another.</summary>
public sealed class SequenceActionChain : SequenceActionComposite
{
    SequenceAction? activeAction;

    /// <summary>A tap ends the whole chain, and not only the step that runs.</summary>
    public bool SkipAllOnIterate { get; set; }

    protected override async Task<bool> ExecuteInternal()
    {
        var succeeded = true;
        try
        {
            foreach (var action in Actions)
            {
                activeAction = action;
                succeeded &= await action.Execute();
                if (IsCancelled) break;
            }
        }
        finally
        {
            activeAction = null;
        }
        return succeeded;
    }

    public override bool Iterate()
    {
        if (activeAction is null || (SkipAllOnIterate && IsCancelled)) return base.Iterate();
        if (SkipAllOnIterate) Cancel();
        else activeAction.Iterate();
        return true;
    }
}
