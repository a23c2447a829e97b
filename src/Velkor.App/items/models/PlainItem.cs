namespace Velkor.DisplayableItems;

/// <summary>What items without templates of their own answer.</summary>
static class PlainItem
{
    public static IReadOnlyDictionary<string, (string SubTemplateKey, string TemplateId)> SubTemplates { get; } =
        new Dictionary<string, (string, string)> { ["front"] = ("UIFront", "0"), ["back"] = ("UIBack", "0") };
}
