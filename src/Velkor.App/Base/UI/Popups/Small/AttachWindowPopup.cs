using System.Numerics;
using Material.Icons;
using Velkor.UI;

namespace Velkor;

/// <summary>Lifts something out of its screen into a window above everything. When the person has seen it, it goes back to where it was.</summary>
public sealed class AttachWindowPopup : Popup
{
    const float Margin = 40, Head = 96;

    static readonly MotionProperty<AttachWindowPopup, float> progress = new(static popup => popup.raised, static (popup, raised) => popup.Place(raised));

    SceneObject window = null!;
    Button exit = null!;
    SceneObject? lifted, home;
    int sibling;
    (Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 Position, Vector2 Size, Vector3 Scale) before;
    (Vector2 Middle, Vector2 Size, float Scale) from;
    Action<SceneObject?>? exitEvent;
    float raised, seconds;

    public override string Label => lifted.Live()?.Name ?? "";
    protected override Selectable? FirstChoice => exit;

    public static void Build(SceneObject root)
    {
        root.Fill();
        var popup = root.Add<AttachWindowPopup>();
        root.Add<FocusTrap>();
        var overlay = root.AddPanel("Overlay", Theme.Current.Shade, 0).Fill();
        overlay.Get<Panel>()!.CatchesPointer = true;
        popup.window = root.New("Window").Fill(Margin, Margin + Head, Margin, Margin);
        popup.exit = root.AddIconButton(MaterialIconKind.Close, I2Loc.Get("Common/CLOSE"), popup.OnExit);
        popup.exit.Owner.At(Point.TopRight, Space.Touch, Space.Touch, -Margin, -Margin);
        popup.exit.Owner.Add<BackButtonTrigger>();
    }

    /// <param name="objectToAttach">Has to stay where it is put: nothing that a column or a row places.</param>
    /// <param name="timeToResize">How many seconds it takes to get there, and back.</param>
    /// <param name="exitCb">Told when it is in its place again.</param>
    public void Initialize(SceneObject? objectToAttach, float timeToResize, Action<SceneObject?>? exitCb)
    {
        (exitEvent, seconds) = (exitCb, timeToResize);
        if (objectToAttach?.Parent is not { } parent)
        {
            GELog.LogWarning("Trying to attach an object that is null!");
            Finish();
            return;
        }
        var place = objectToAttach.Transform;
        (lifted, home, sibling) = (objectToAttach, parent, objectToAttach.SiblingIndex);
        before = (place.AnchorMin, place.AnchorMax, place.Pivot, place.AnchoredPosition, place.SizeDelta, place.Scale);
        var seen = SeenPlace.Of(objectToAttach, window);
        from = (seen.Middle, place.Size, place.Width > 0 ? seen.Size.X / place.Width : 1);
        objectToAttach.SetParent(window);
        Place(0);
        Move(1, null);
    }

    // whatever takes the window away leaves the thing where it belongs
    protected override void OnDisable()
    {
        base.OnDisable();
        PutBack();
    }

    void Move(float to, Action? ended)
    {
        if (seconds > 0) Owner.GetOrAdd<Motions>().Start(this, progress, to, seconds, null, ended);
        else
        {
            Place(to);
            ended?.Invoke();
        }
    }

    void Place(float share)
    {
        raised = share;
        if (lifted.Live() is not { } thing) return;
        var (size, middle) = (Vector2.Lerp(from.Size, window.Transform.Size, share), Vector2.Lerp(from.Middle, Vector2.Zero, share));
        thing.At(Point.Centre, size.X, size.Y, middle.X, middle.Y);
        var scale = float.Lerp(from.Scale, 1, share);
        thing.Transform.Scale = new(scale, scale, 1);
    }

    void OnExit()
    {
        exit.Owner.SetActive(false);
        Move(0, Finish);
    }

    void Finish()
    {
        PutBack();
        exitEvent?.Invoke(lifted.Live());
        End(PopupEnd.Dismissed);
    }

    void PutBack()
    {
        if (lifted.Live() is not { } thing || home.Live() is not { } parent || thing.Parent != window) return;
        thing.SetParent(parent);
        thing.SiblingIndex = sibling;
        (thing.Transform.AnchorMin, thing.Transform.AnchorMax, thing.Transform.Pivot, thing.Transform.SizeDelta, thing.Transform.AnchoredPosition, thing.Transform.Scale) =
            (before.AnchorMin, before.AnchorMax, before.Pivot, before.Size, before.Position, before.Scale);
    }
}
