namespace Velkor;

static class PopupTexts
{
    /// <summary>Shows a text with its marks, and no room for it when it is empty.</summary>
    /// <param name="root">What is hidden, when that is more than the label.</param>
    public static void ShowOrHide(this Label label, string? markup, SceneObject? root = null)
    {
        label.Markup = markup ?? "";
        (root ?? label.Owner).SetActive(!string.IsNullOrEmpty(markup));
    }
}
