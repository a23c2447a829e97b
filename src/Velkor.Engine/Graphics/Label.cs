using Velkor.Engine.Text;

namespace Velkor.Engine;

public enum TextPlace { Top, Middle, Bottom }

/// <summary>
/// Shows a text in the rectangle of its object. It is laid out only when the text, its style or the width has changed, and before it is drawn
/// for the first time.
/// </summary>
public sealed partial class Label : Graphic, IMeasured, IWritten, IControl
{
    RichText content = RichText.Empty;
    string markup = "";
    bool isMarkup;
    TextStyle style = new();
    TextAlign align;
    TextPlace place;
    TextOverflow overflow;
    int maxLines;

    /// <summary>Told when another text is shown.</summary>
    public Signal<Label> Changed { get; } = new();

    /// <summary>What is read. Setting it shows every sign as it is, so it is the way for whatever people have typed.</summary>
    public string Text
    {
        get => content.Text;
        set => Show(value ?? "", asMarkup: false);
    }

    /// <summary>A text with marks such as <c>&lt;b&gt;</c>, <c>&lt;color=#FF0000&gt;</c> and <c>&lt;link="terms"&gt;</c>, for texts of the app's own.</summary>
    public string Markup
    {
        get => isMarkup ? markup : RichText.Escape(markup);
        set => Show(value ?? "", asMarkup: true);
    }

    /// <summary>Size, weight, spacing. The colour is <see cref="Graphic.Color"/>.</summary>
    public TextStyle Style { get => style; set => SetText(ref style, value); }
    public float FontSize { get => style.Size; set => Style = style with { Size = value }; }
    public int Weight { get => style.Weight; set => Style = style with { Weight = value }; }

    public TextAlign Align { get => align; set => SetText(ref align, value); }
    public TextPlace Place { get => place; set => Set(ref place, value); }
    public TextOverflow Overflow { get => overflow; set => SetText(ref overflow, value); }

    /// <summary>Zero is any number.</summary>
    public int MaxLines { get => maxLines; set => SetText(ref maxLines, value); }

    /// <summary>Whether it is a heading or plain text to those who cannot see it.</summary>
    public Role Role { get; set; } = Role.Text;

    string IWritten.PlainText => Text;
    string IControl.Label => Text;
    string IControl.Value => "";
    bool IControl.IsInteractable => false;
    void IControl.Act() { }

    void Show(string text, bool asMarkup)
    {
        if (text == markup && asMarkup == isMarkup) return;
        (markup, isMarkup) = (text, asMarkup);
        content = asMarkup ? RichText.Parse(text) : RichText.Plain(text);
        Renew();
        Changed.Invoke(this);
    }

    void SetText<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Renew();
    }
}
