namespace Velkor.DisplayableItems;

/// <summary>An item of which there is one, with nothing special about it, and without templates of its own.</summary>
public interface IPlainItemModel : IDisplayableItemModel
{
    static readonly IReadOnlyDictionary<string, (string SubTemplateKey, string TemplateId)> plainFaces =
        new Dictionary<string, (string, string)> { ["front"] = ("UIFront", "0"), ["back"] = ("UIBack", "0") };

    string ITemplatableModel.UITemplateId => "0";
    string ITemplatableModel.MeshTemplateId => "0";
    IReadOnlyDictionary<string, (string SubTemplateKey, string TemplateId)> ITemplatableModel.SubTemplates => plainFaces;
    IReadOnlySet<LayerTemplateType>? IDisplayableItemModel.LayerTemplateTypes => null;
    bool IDisplayableItemModel.IsMyInstance => true;
    int IDisplayableItemModel.MyOwnedCount => 1;
    int IDisplayableItemModel.OwnedCount => 1;
    string? IDisplayableItemModel.Availability => null;
    string? IDisplayableItemModel.BoostDisplay => null;
    string? IDisplayableItemModel.HeatIndexId => null;
    int IDisplayableItemModel.RestrictedCount => 0;
}
