using Velkor.DisplayableItems;

namespace Velkor.Customization;

/// <summary>One's own faces among the kinds of things that are chosen together.</summary>
public sealed class AvatarsSelectionTabController : ItemsSelectionTabController<AvatarsSelectionController, AvatarCustomizationDefinition>
{
    public static void Build(SceneObject view) => view.Add<AvatarsSelectionTabController>();

    protected override AvatarsSelectionController Make(SceneObject view) => AvatarsSelectionController.Make(view.New("Faces").Fill());
    protected override void Init() => ItemsSelectionController.Init(new() { ListType = AvatarListType.Mine });
}
