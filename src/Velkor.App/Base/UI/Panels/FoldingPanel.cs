using Material.Icons;

namespace Velkor.UI;

public static class FoldingPanel
{
    /// <summary>A panel that shows its title, and its content only once the title is pressed. What comes after it glides along.</summary>
    /// <param name="content">A column for the content. It may grow and shrink at any time.</param>
    public static EnhanceablePanel AddFoldingPanel(this SceneObject parent, string title, out SceneObject content, bool isOpen = false)
    {
        var item = parent.AddPanel("Folding panel");
        item.Stacked(Axis.Vertical, 0);
        var header = item.New("Header").Asks(height: Space.Touch);
        header.Stacked(Axis.Horizontal, Space.One, new Margins(Space.Two, 0));
        header.AddText(title, weight: Kit.Bold).Owner.Asks(0, flexibleWidth: 1);
        var arrow = header.AddIcon(MaterialIconKind.ChevronDown, color: Theme.Of(parent).QuietText);
        var button = header.Pressable(static () => { });

        var window = item.New("Window");
        window.Add<Mask>();
        content = window.New("Content").Top(0);
        content.Stacked(Axis.Vertical, Space.One, new Margins(Space.Two, 0, Space.Two, Space.Two));
        content.Add<ContentFitter>().Vertical = Fit.Preferred;

        // one that is open from the beginning does not unfold each time that its page is filled
        var movement = item.Add(new TransitionEnhanceable { Level = isOpen ? 1 : 0 });
        // what is folded away takes no keys
        movement.AddSynchrony(item.Add(new ActiveToggleEnhanceable { ToggleObject = window }));
        var height = item.Add(new LayoutEnhanceable { Element = window.Add<LayoutElement>() });
        height.AddInput(LayoutProperty.MinHeight, new EnhanceableValue(0, 0) { MaxData = [new(content.Transform, RectProperty.Height)] });
        movement.AddSynchrony(height);
        var turn = item.Add(new RectTransformEnhanceable { Rect = arrow.Transform });
        turn.AddInput(RectProperty.Rotation, 0, 180);
        movement.AddSynchrony(turn);
        content.Add<RectTransformEnhanceableValueReference>().ValueModified.Add(() => height.SetLevel(height.Level));
        return item.Add(new EnhanceablePanel { Controller = movement, ToggleButton = button, Minimized = !isOpen });
    }
}
