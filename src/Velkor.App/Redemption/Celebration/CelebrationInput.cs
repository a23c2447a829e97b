using System.Numerics;

namespace Velkor.Redemption;

/// <summary>The whole room is one button, which goes on. What is drawn across it tears a pack.</summary>
sealed class CelebrationInput : Button, IDragBegun, IDragged
{
    public required Func<CelebrationStep?> Step { get; init; }

    public static CelebrationInput Make(SceneObject room, Func<CelebrationStep?> step)
    {
        room.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        var input = room.Add(new CelebrationInput { Step = step, Colors = null });
        input.Clicked.Add(() => step()?.Iterate());
        return input;
    }

    protected override string OwnLabel => Step()?.Says ?? "";

    // the release at the end of a drag is no press
    public void OnDragBegun(PointerEvent e) => e.PressedObject = null;

    public void OnDragged(PointerEvent e) => Step()?.Drag((Transform.PlanePoint(e.Position) - Transform.PlanePoint(e.Position - e.Delta)) ?? Vector2.Zero);
}
