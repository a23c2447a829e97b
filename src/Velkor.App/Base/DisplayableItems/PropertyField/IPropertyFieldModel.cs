namespace Velkor.Core.PropertyField;

/// <summary>A model whose values can be shown by key.</summary>
/// <typeparam name="TKey">The model's own keys.</typeparam>
public interface IPropertyFieldModel<in TKey> where TKey : struct, Enum
{
    /// <summary>A text, a number, a flag, a list or none, as the key says.</summary>
    object? GetPropertyFieldValue(TKey key);
}

/// <summary>A model that holds others, and gives the one that fits the keys somebody shows.</summary>
public interface IPropertyFieldWrapper
{
    string Key { get; }

    IPropertyFieldModel<TKey>? GetProperyFieldModel<TKey>() where TKey : struct, Enum;
}
