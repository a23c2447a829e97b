using Velkor.DisplayableItems;

namespace Velkor.Trophies;

/// <summary>One's own trophies among the kinds of things that are chosen together.</summary>
public sealed class TrophiesSelectionTabController : ItemsSelectionTabController<TrophiesSelectionController, TrophyModel>
{
    public static void Build(SceneObject view) => view.Add<TrophiesSelectionTabController>();

    protected override TrophiesSelectionController Make(SceneObject view) => TrophiesSelectionController.Make(view.New("Trophies").Fill());
    protected override void Init() => ItemsSelectionController.Init(new() { EnableSelection = true });
}
