using Velkor.UI;

namespace Velkor.Core.PropertyField;

/// <summary>A step that shows a model first, waits for all that must be fetched for it, and then plays another step.</summary>
public class SequenceActionPropertyFieldEvaluator<TKey> : SequenceAction where TKey : struct, Enum
{
    Task<(bool Success, string? Error)>? loading;
    IPropertyFieldModel<TKey>? propertyFieldData;

    public SequenceAction? Action { get; init; }
    public PropertyFieldEvaluatorGroup<TKey>? PropertyEvaluator { get; init; }

    /// <summary>Shows the model anew in each run, instead of once when it is given.</summary>
    public bool EvaluateOnExecute { get; init; }

    /// <summary>Gives the step its model. What cannot be shown does not keep it from playing.</summary>
    public virtual Task<(bool Success, string? Error)> Init(IPropertyFieldModel<TKey> data)
    {
        propertyFieldData = data;
        if (EvaluateOnExecute || PropertyEvaluator is null) return TaskUtility.Done;
        return loading = PropertyEvaluator.Evaluate(data);
    }

    protected override async Task<bool> ExecuteInternal()
    {
        if (EvaluateOnExecute) loading = PropertyEvaluator?.Evaluate(propertyFieldData);
        if (loading is not null) await loading;
        return IsCancelled || Action is null || await Action.Execute();
    }

    /// <summary>While the model is still on its way, a tap is of no use to anybody else either.</summary>
    public override bool Iterate() => PropertyEvaluator is { FinishedLoading: false } || Action?.Iterate() == true || base.Iterate();

    protected override void CancelInternal() => Action?.Cancel();

    public override void Cleanup()
    {
        PropertyEvaluator?.Cleanup();
        Action?.Cleanup();
        (propertyFieldData, loading) = (null, null);
        base.Cleanup();
    }
}

/// <summary>Gives a step of a sequence the model that the value holds.</summary>
public sealed class SequenceActionEvaluatorPropertyField<TKey> : PropertyField where TKey : struct, Enum
{
    public required SequenceActionPropertyFieldEvaluator<TKey> SequenceActionPropertyFieldEvaluator { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value) =>
        value is IPropertyFieldModel<TKey> model ? SequenceActionPropertyFieldEvaluator.Init(model) : Failed("Value is no model of this kind");

    public override void Cleanup()
    {
        SequenceActionPropertyFieldEvaluator.Cleanup();
        base.Cleanup();
    }
}
