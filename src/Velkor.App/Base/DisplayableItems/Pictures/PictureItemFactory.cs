using Velkor.Core.PropertyField;
using Velkor.Tempates;
using Velkor.UI;

namespace Velkor.DisplayableItems;

/// <summary>Shows things of a kind whose look is one picture, such as packs. They lie there, and can be pressed and chosen.</summary>
/// <param name="normal">The address of the picture.</param>
/// <param name="small">That of the one for cells.</param>
public abstract class PictureItemFactory<TSelf, TController, TModel, TSettings, TKey>(TKey normal, TKey small, PictureCategory category, Func<TModel, string?> name)
    : ItemFactory<TSelf, TController, TModel, TSettings, TKey>
    where TSelf : PictureItemFactory<TSelf, TController, TModel, TSettings, TKey>
    where TController : DisplayableItemController<TController, TModel, TSettings, TKey>, new()
    where TModel : class, IDisplayableItemModel, IPropertyFieldModel<TKey>
    where TSettings : DisplayableItemCreationData
    where TKey : struct, Enum
{
    protected sealed override TemplateGroup<TController, TModel, TSettings, TKey> CommonTemplates => field ??= new TemplateGroup<TController, TModel, TSettings, TKey>()
        .Controller(TemplateType.UITemplate, static parent => parent.New("Item").Fill().Add<TController>())
        .View(TemplateType.UITemplate, new Template<DisplayableItemView<TModel, TSettings, TKey>>(DefaultTemplate, parent => Build(parent, normal), parent => Build(parent, small)));

    PictureItemView<TModel, TSettings, TKey> Build(SceneObject parent, TKey address)
    {
        var item = parent.New($"{category}").Fill();
        var button = item.Pressable(static () => { });
        var picture = Thing.Make(item.New("Picture").Fill(), null, above: 12);
        picture.StandIn = FallbackPictures.Of(category);
        return item.Add(new PictureItemView<TModel, TSettings, TKey> { FaceSource = this, Places = [], Trigger = button, Address = address, Picture = picture, NameOf = name });
    }
}

/// <summary>One thing whose look is a picture.</summary>
public sealed class PictureItemView<TModel, TSettings, TKey> : DisplayableItemView<TModel, TSettings, TKey>
    where TModel : class, IDisplayableItemModel, IPropertyFieldModel<TKey> where TSettings : DisplayableItemCreationData where TKey : struct, Enum
{
    public required TKey Address { get; init; }
    public required Func<TModel, string?> NameOf { get; init; }
    public required Thing Picture { get; init; }

    public override void Build(TModel model, TSettings creationData)
    {
        base.Build(model, creationData);
        Trigger!.Label = NameOf(model) ?? "";
        Picture.Show(model.GetPropertyFieldValue(Address) as string);
        Await(Picture.Loading);
    }

    protected override void SetDisabled(bool disabled)
    {
        base.SetDisabled(disabled);
        Picture.Grey = disabled ? 1 : 0;
    }

    public override void Cleanup()
    {
        base.Cleanup();
        Picture.Live()?.Show(null);
    }
}
