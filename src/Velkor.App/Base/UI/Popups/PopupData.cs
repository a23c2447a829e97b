namespace Velkor;

public record PopupDataBase
{
    public string? title { get; set; }

    /// <summary>May hold marks and links. What people have typed must be escaped.</summary>
    public string? message { get; set; }
    public string? confirmText { get; set; }
    public string? cancelText { get; set; }
    public string? dateText { get; set; }

    /// <summary>The address of the picture of what it is about, such as <see cref="URLs.GetPropImageUrl"/> gives; none for nothing.</summary>
    public string? thing { get; set; }

    /// <summary>Seconds; above zero the popup has no buttons and goes by itself.</summary>
    public float duration { get; set; }
}

/// <summary>What the generic popup shows and whom it tells.</summary>
public record PopupData : PopupDataBase
{
    public Action? confirmCallback { get; set; }

    /// <summary>Brings a cancel button, also without a text for it.</summary>
    public Action? cancelCallback { get; set; }
    public Action? fullscreenDismissCallback { get; set; }
    public Action? timoutCallback { get; set; }

    /// <summary>Are offered the e-mail links of the message, in order; the first that returns true keeps the mail program closed.</summary>
    public IEnumerable<Func<string, bool>>? sendEmailCallbacks { get; set; }

    /// <summary>Buttons that lead to other screens.</summary>
    public IReadOnlyList<DeeplinkModel>? deeplinkModels { get; set; }

    /// <summary>Told which of those buttons' links was followed.</summary>
    public Action<string>? DeeplinkCallback { get; set; }

    /// <summary>Off, the back key confirms.</summary>
    public bool cancelButtonReactsOnEscape { get; set; } = true;
}
