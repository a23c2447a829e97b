namespace Velkor.Tempates;

/// <summary>Flat, as part of a page, or a thing in space that can be turned.</summary>
public enum TemplateType { UITemplate, MeshTemplate }

public enum TemplateSize { Small, Normal }

/// <summary>A look under a name. It is built anew or taken from those that are not used now, and is known by its identity.</summary>
/// <param name="Small">For cells: lighter, with small pictures. Without one the normal look serves.</param>
public sealed record Template<TView>(string Id, Func<SceneObject, TView> Normal, Func<SceneObject, TView>? Small = null) where TView : Component
{
    public Func<SceneObject, TView> For(TemplateSize size) => size == TemplateSize.Small ? Small ?? Normal : Normal;
}
