using Velkor.Engine.Text;

namespace Velkor;

/// <summary>Keeps a label, or the name of a control that is only a symbol, in the language of the app, also when that is switched.</summary>
public sealed class LocalizedLabel : Component
{
    StringAndParams text = StringAndParams.Empty;

    public void Show(string term, object?[] args)
    {
        // what people have typed must not act as marks of the label
        text = new StringAndParams(term, [.. args.Select(value => value is string typed ? RichText.Escape(typed) : value)]);
        Refresh();
    }

    protected override void OnEnable()
    {
        Localization.Current.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisable() => Localization.Current.Changed -= Refresh;

    void Refresh()
    {
        if (Owner.Get<Label>() is { } label) label.Markup = text.ToLocalizedString();
        else if (Owner.Get<TextField>() is { } field) field.Placeholder = text.ToLocalizedString();
        else Owner.Get<Selectable>()!.Label = text.ToLocalizedString();
    }
}

public static class LocalizedLabelExtensions
{
    /// <summary>Shows a term with its arguments and follows the app's language: <c>page.AddTitle("").Localized("Common/Back")</c>.</summary>
    public static Label Localized(this Label label, string term, params object?[] args)
    {
        label.Owner.GetOrAdd<LocalizedLabel>().Show(term, args);
        return label;
    }

    /// <summary>The same for what is written on a button, or for the name of one that is only a symbol.</summary>
    public static Button Localized(this Button button, string term, params object?[] args)
    {
        var written = button.Owner.GetBelow<Label>(withInactive: true)?.Owner ?? button.Owner;
        written.GetOrAdd<LocalizedLabel>().Show(term, args);
        return button;
    }

    /// <summary>The same for what stands in a field as long as it is empty.</summary>
    public static TextField Localized(this TextField field, string term, params object?[] args)
    {
        field.Owner.GetOrAdd<LocalizedLabel>().Show(term, args);
        return field;
    }
}
