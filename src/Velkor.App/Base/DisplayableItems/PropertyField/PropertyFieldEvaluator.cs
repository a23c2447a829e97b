using Velkor.Collectibles;

namespace Velkor.Core.PropertyField;

/// <summary>Binds one value of a model to the field that shows it.</summary>
public class PropertyFieldEvaluator<TKey>(TKey key, PropertyField view) where TKey : struct, Enum
{
    public TKey Key => key;
    public PropertyField PropertyField => view;

    /// <summary>Leaves a field that is switched off as it is; one on a hidden object is bound all the same.</summary>
    public Task<(bool Success, string? Error)> Evaluate(IPropertyFieldModel<TKey>? model)
    {
        if (!view.Enabled) return TaskUtility.Done;
        if (model is null)
        {
            var warning = $"{view.Owner.Name} {GetType()} could not setup property field because model is null";
            GELog.LogWarning(warning);
            return Task.FromResult<(bool, string?)>((false, warning));
        }
        view.SetMeta(() => GeMeta(model));
        return view.SetValue(model.GetPropertyFieldValue(key));
    }

    public void Cleanup() => view.Cleanup();

    /// <summary>Says in a warning which value of which model is meant.</summary>
    protected virtual string? GeMeta(object? data) => data is CollectibleModel card ? $"{key}[{card.Id}: {card.FullName}]" : $"{key}";
}

/// <summary>
/// Shows a whole model: all its fields begin at once and are waited for together. It tells how it went as its fields do.
/// </summary>
public class PropertyFieldEvaluatorGroup<TKey> : Component where TKey : struct, Enum
{
    readonly List<PropertyFieldEvaluator<TKey>> evaluators = [];
    readonly List<PropertyField> modelPropertyFields = [];
    CancellationTokenSource? cancellation;

    /// <summary>Whether a model was bound to the end, and not cleaned up since.</summary>
    public bool FinishedLoading { get; private set; }

    /// <summary>Shows the value of a key in a field.</summary>
    public PropertyFieldEvaluatorGroup<TKey> Show(TKey key, PropertyField field)
    {
        evaluators.Add(new(key, field));
        return this;
    }

    /// <summary>Gives a field the whole model.</summary>
    public PropertyFieldEvaluatorGroup<TKey> ShowModel(PropertyField field)
    {
        modelPropertyFields.Add(field);
        return this;
    }

    public async Task<(bool Success, string? Error)> Evaluate(IPropertyFieldModel<TKey>? model)
    {
        var token = (cancellation = new CancellationTokenSource()).Token;
        FinishedLoading = false;
        var loading = new List<Task<(bool, string?)>>(modelPropertyFields.Count + evaluators.Count);
        foreach (var field in modelPropertyFields) loading.Add(field.SetValue(model));
        foreach (var evaluator in evaluators) loading.Add(evaluator.Evaluate(model));
        var result = await TaskUtility.WhenAll(loading, token);
        FinishedLoading = !token.IsCancellationRequested;
        return result;
    }

    /// <summary>Ends what is being bound, and cleans the fields of single values.</summary>
    public void Cleanup()
    {
        cancellation?.Cancel();
        FinishedLoading = false;
        foreach (var evaluator in evaluators) evaluator.Cleanup();
    }

    protected override void OnDestroy() => Cleanup();
}

/// <summary>Shows another model that the value holds.</summary>
public sealed class EvaluatorGroupWrapperPropertyField<TKey> : PropertyField where TKey : struct, Enum
{
    public required PropertyFieldEvaluatorGroup<TKey> PropertyEvaluator { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value) => value is IPropertyFieldWrapper wrapper
        ? PropertyEvaluator.Evaluate(wrapper.GetProperyFieldModel<TKey>())
        : Failed("Invalid EvaluatorGroupWrapperPropertyField data");
}
