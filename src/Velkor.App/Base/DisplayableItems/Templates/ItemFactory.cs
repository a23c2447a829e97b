using Velkor.Core.PropertyField;
using Velkor.DisplayableItems;
using Velkor.Pooling;

namespace Velkor.Tempates;

/// <summary>
/// Makes items of one kind for everybody: "show this card here, so large". It lends what was given back before it builds anew, and notices what was
/// destroyed with a screen that forgot to give it back.
/// </summary>
public abstract class ItemFactory<TSelf, TController, TModel, TSettings, TKey> : ComponentSingleton<TSelf>, IFaceSource<TModel, TSettings, TKey>
    where TSelf : ItemFactory<TSelf, TController, TModel, TSettings, TKey>
    where TController : DisplayableItemController<TController, TModel, TSettings, TKey>
    where TModel : class, IDisplayableItemModel, IPropertyFieldModel<TKey>
    where TSettings : DisplayableItemCreationData
    where TKey : struct, Enum
{
    /// <summary>The look for whatever has none of its own.</summary>
    public const string DefaultTemplate = "0";

    readonly Dictionary<TController, DisplayableItemView<TModel, TSettings, TKey>> lent = [];
    ComponentPool<TController, object> controllerPool = null!;
    ComponentPool<Component, object> viewPool = null!;
    bool hasDestroyed;

    /// <summary>The looks that all editions share.</summary>
    protected abstract TemplateGroup<TController, TModel, TSettings, TKey> CommonTemplates { get; }

    /// <summary>The looks of the edition that runs; none for one that is content with the common ones.</summary>
    protected virtual TemplateGroup<TController, TModel, TSettings, TKey>? EditionTemplates => null;

    protected override void OnCreate()
    {
        base.OnCreate();
        controllerPool = new(Owner);
        viewPool = new(Owner);
    }

    /// <summary>Shows a model below a parent, and loads what its look needs. None, with a line in the log, when there is no look for it.</summary>
    /// <param name="selectionController">Counts what is chosen of all items that are given the same one.</param>
    public TController? Create(TModel model, TSettings creationData, SceneObject parent, DisplayableItemSelectionController<TModel>? selectionController = null)
    {
        ForgetDestroyed();
        if ((EditionTemplates?.Controllers.GetValueOrDefault(creationData.Type) ?? CommonTemplates.Controllers.GetValueOrDefault(creationData.Type)) is not { } build)
        {
            GELog.LogError($"{Name} has no controller for {creationData.Type}");
            return null;
        }
        var controller = Lend(controllerPool, build, parent);
        var id = creationData.Type == TemplateType.MeshTemplate ? model.MeshTemplateId : model.UITemplateId;
        var template = Find(creationData.Type, string.IsNullOrEmpty(id) ? DefaultTemplate : id);
        if (template is null)
        {
            controllerPool.ReleaseObject(controller);
            return null;
        }
        var view = Lend(viewPool, template.For(creationData.Size), controller.ViewRoot ?? controller.Owner);
        view.Owner.MoveToBack();
        view.Build(model, creationData);
        lent.Add(controller, view);
        controller.Initialize(view, model, creationData);
        controller.SetSelectionController(selectionController);
        return controller;
    }

    /// <summary>Takes an item back. One that is not lent is left alone.</summary>
    public void Destroy(TController? controller)
    {
        if (controller is null || !lent.Remove(controller, out var view)) return;
        hasDestroyed |= controller.IsDestroyed;
        controller.Cleanup();
        DestroyView(view);
        if (!controllerPool.ReleaseObject(controller)) controller.Live()?.Owner.Destroy();
    }

    public DisplayableItemViewBase<TModel, TSettings, TKey>? GetOrCreateView(string subTemplateKey, string templateId, TModel model, TSettings creationData, SceneObject parent)
    {
        var template = EditionTemplates?.FindFace(subTemplateKey, templateId) ?? CommonTemplates.FindFace(subTemplateKey, templateId)
            ?? Missing(CommonTemplates.FindFace(subTemplateKey, DefaultTemplate), $"{subTemplateKey} '{templateId}' of {model.Id}");
        if (template is null) return null;
        var face = Lend(viewPool, template.For(creationData.Size), parent);
        face.Build(model, creationData);
        return face;
    }

    public void DestroyView(DisplayableItemViewBase<TModel, TSettings, TKey> view)
    {
        if (view.Live() is null) return;
        view.Cleanup();
        if (!viewPool.ReleaseObject(view)) view.Owner.Destroy();
    }

    string Name => GetType().Name;

    Template<DisplayableItemView<TModel, TSettings, TKey>>? Find(TemplateType type, string id) =>
        EditionTemplates?.FindView(type, id) ?? CommonTemplates.FindView(type, id) ?? Missing(CommonTemplates.FindView(type, DefaultTemplate), $"{type} '{id}'");

    T? Missing<T>(T? fallback, string what) where T : class
    {
        GELog.LogError($"{Name} has no template {what}{(fallback is null ? "" : " and takes the default one")}");
        return fallback;
    }

    // Copies are kept by the function that builds them: it is what makes them alike.
    T Lend<T, TKept>(ComponentPool<TKept, object> pool, Func<SceneObject, T> build, SceneObject parent) where T : TKept where TKept : Component
    {
        if (pool.TryAcquireObject(parent, build) is T idle) return idle;
        var made = build(parent);
        pool.AddAndAcquireObject(made, build);
        return made;
    }

    void ForgetDestroyed()
    {
        if (!hasDestroyed && lent.Keys.All(static controller => !controller.IsDestroyed)) return;
        hasDestroyed = false;
        foreach (var (controller, view) in lent.Where(static pair => pair.Key.IsDestroyed).ToList())
        {
            GELog.LogWarning($"{Name} was not given {controller.Model?.Id} back before it was destroyed");
            lent.Remove(controller);
            controller.Cleanup();
            DestroyView(view);
        }
        controllerPool.RemoveDestroyedSceneObjects();
        viewPool.RemoveDestroyedSceneObjects();
    }
}
