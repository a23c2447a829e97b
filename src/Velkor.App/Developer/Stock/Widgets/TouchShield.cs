namespace Velkor.UI;

/// <summary>Lies unseen over a thing and takes the taps that would reach what is in it.</summary>
public sealed class TouchShield : Button
{
    Panel ground = null!;

    public static TouchShield Make(SceneObject parent, string label)
    {
        var item = parent.New("Shield").Fill();
        var ground = item.Add<Panel>();
        (ground.Color, ground.CatchesPointer) = (Color.Clear, true);
        return item.Add(new TouchShield { ground = ground, Label = label, Colors = null });
    }

    /// <summary>Switched off, it lets everything through.</summary>
    public void SetShieldEnabled(bool enabled) => Interactable = ground.CatchesPointer = enabled;

    // what was added meanwhile lies below as well
    protected override void OnStart() => Owner.MoveToFront();
}
