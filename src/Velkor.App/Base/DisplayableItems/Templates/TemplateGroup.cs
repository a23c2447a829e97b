using Velkor.Core.PropertyField;
using Velkor.DisplayableItems;

namespace Velkor.Tempates;

/// <summary>
/// The looks of one kind of item: whole views, and faces by the group that models name. An edition has a group of its own beside the common one,
/// whose looks it adds to or replaces.
/// </summary>
public sealed class TemplateGroup<TController, TModel, TSettings, TKey>
    where TController : Component
    where TModel : class, IDisplayableItemModel, IPropertyFieldModel<TKey>
    where TSettings : DisplayableItemCreationData
    where TKey : struct, Enum
{
    readonly Dictionary<(TemplateType Type, string Id), Template<DisplayableItemView<TModel, TSettings, TKey>>> views = [];
    readonly Dictionary<(string Group, string Id), Template<DisplayableItemViewBase<TModel, TSettings, TKey>>> faces = [];

    internal Dictionary<TemplateType, Func<SceneObject, TController>> Controllers { get; } = [];

    /// <summary>Makes what stands for an item of a type on the screen.</summary>
    public TemplateGroup<TController, TModel, TSettings, TKey> Controller(TemplateType type, Func<SceneObject, TController> build)
    {
        Controllers[type] = build;
        return this;
    }

    public TemplateGroup<TController, TModel, TSettings, TKey> View(TemplateType type, Template<DisplayableItemView<TModel, TSettings, TKey>> template)
    {
        views.Add((type, template.Id), template);
        return this;
    }

    public TemplateGroup<TController, TModel, TSettings, TKey> Face(string group, Template<DisplayableItemViewBase<TModel, TSettings, TKey>> template)
    {
        faces.Add((group, template.Id), template);
        return this;
    }

    internal Template<DisplayableItemView<TModel, TSettings, TKey>>? FindView(TemplateType type, string id) => views.GetValueOrDefault((type, id));
    internal Template<DisplayableItemViewBase<TModel, TSettings, TKey>>? FindFace(string group, string id) => faces.GetValueOrDefault((group, id));
}
