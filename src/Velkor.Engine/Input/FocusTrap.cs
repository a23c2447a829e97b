using System.Numerics;

namespace Velkor.Engine;

/// <summary>A control that the keyboard can reach.</summary>
public interface IFocusStop
{
    bool CanFocus { get; }

    /// <summary>Tab passes it on its way forwards, since whoever types goes on to the next field. Shift and Tab lead to it.</summary>
    bool IsAside => false;
}

/// <summary>Keeps the keyboard from all that lies below its object, such as what looks in at the edge.</summary>
public interface IFocusGate { bool LetsFocusIn { get; } }

/// <summary>Lies over all else in its parent while it is active: keys go to what is on it, and not to what lies below.</summary>
public sealed class FocusCover : Component;

/// <summary>The keyboard comes here before it comes to all else in its parent, such as a head that was made last because it lies over a page.</summary>
public sealed class FocusHead : Component;

/// <summary>Something that can bring a part of its content into view.</summary>
public interface IRevealer { void Reveal(SceneObject item); }

/// <summary>Keeps the keyboard among the controls below it while it is active, as a popup does. Then the keyboard returns to where it was.</summary>
public sealed class FocusTrap : Component
{
    (SceneObject? Last, Vector2 Place, SceneObject[] Around) memory;

    internal SceneObject? Before { get; set; }

    /// <summary>What had the keyboard here when something elsewhere took it.</summary>
    internal SceneObject? Left { get; set; }

    /// <summary>When it was first seen in front. A first picture can take long, and nobody reads what is still being drawn.</summary>
    internal double Since { get; private set; }

    /// <summary>It asks something: whoever goes on pressing Enter, as they did before it came, answers it only after a pause.</summary>
    public bool IsQuestion { get; set; }

    /// <summary>A control elsewhere that the keyboard reaches all the same, such as the one that a tip points at.</summary>
    public SceneObject? Beside { get; set; }

    protected internal override void OnEnable()
    {
        var selection = Stage.Input.Selection;
        (Before, memory) = (selection.Current, selection.Memory);
        (Left, Since) = (null, double.PositiveInfinity);
        Run(async token =>
        {
            await Wait.EndOfFrame(token);
            Since = Stage.Time.RealSeconds;
        });
        selection.Traps.Add(this);
        selection.Set(null);
        // here the keyboard begins at the beginning, and not near what it came from
        selection.Memory = (null, default, []);
    }

    protected internal override void OnDisable()
    {
        var selection = Stage.Input.Selection;
        selection.Traps.Remove(this);
        // what was opened from here may stay longer
        foreach (var other in selection.Traps)
            if (other.Before?.IsBelow(Owner) == true) (other.Before, other.memory) = (Before, memory);
        if (selection.Current.Live() is not { } now || now.IsBelow(Owner))
        {
            var back = Before.Live() is { IsActive: true } before ? before : null;
            selection.Return(back);
            // what was pressed may be gone, such as a reward that was taken: the next key goes on beside it
            if (back is null) selection.Memory = memory;
        }
        Before = null;
    }
}
