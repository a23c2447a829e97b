namespace Velkor.UI;

/// <summary>The buttons at the foot of a popup: side by side, or, when a text is too long for that, one under the other with the last on top.</summary>
public sealed class PopupButtons : Component, ISizeWatcher
{
    StackGroup group = null!;

    public static SceneObject Make(SceneObject panel)
    {
        var row = panel.AddRow(Space.One, new Margins(0, Space.One, 0, 0), "Buttons");
        row.Add<PopupButtons>().group = row.Get<StackGroup>()!;
        row.Get<StackGroup>()!.ExpandWidth = true;
        return row;
    }

    public void OnSizeChanged() => Arrange();

    /// <summary>Decides anew after a text or the number of buttons has changed.</summary>
    public void Arrange()
    {
        float widest = 0;
        var count = 0;
        foreach (var button in Owner.Children.Where(child => child.ActiveSelf))
        {
            widest = Math.Max(widest, button.GetBelow<Label>()!.Measure(Axis.Horizontal).Preferred + 2 * Space.Two);
            // all of them are as wide as the widest
            button.Asks(0, flexibleWidth: 1);
            count++;
        }
        var fits = count * (widest + group.Spacing) - group.Spacing <= Transform.Width;
        group.Direction = fits ? Axis.Horizontal : Axis.Vertical;
        group.Reverse = !fits;
    }
}
