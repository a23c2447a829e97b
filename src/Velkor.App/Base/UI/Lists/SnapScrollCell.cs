namespace Velkor.UI;

/// <summary>A place of a carousel. Beside the middle a shield lies over it: a press there turns the carousel instead, and keys pass by.</summary>
sealed class SnapScrollCell : Component, IFocusGate
{
    /// <summary>Whether it is the one in the middle.</summary>
    public bool LetsFocusIn { get; set; }

    public required SceneObject Thing { get; init; }
    public required SceneObject Shield { get; init; }

    public static SceneObject Make(SceneObject content, Action<SceneObject> build, Action<SceneObject> shieldPressed)
    {
        var cell = content.New("Cell");
        var thing = cell.New("Thing").Fill();
        build(thing);
        var shield = cell.New("Shield").Fill();
        shield.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        shield.Add<SideButton>().Clicked.Add(() => shieldPressed(cell));
        cell.Add(new SnapScrollCell { Thing = thing, Shield = shield });
        return cell;
    }

    sealed class SideButton : Button
    {
        public override bool CanFocus => false;
    }
}
