using System.Numerics;
using Velkor.DisplayableItems;
using Velkor.InspectMode;

namespace Velkor.Collectibles;

/// <summary>
/// A card with a body, to be held: it leans after the pointer, turns over, is turned about both axes, and what is on its faces can be pressed however it
/// lies. An <see cref="Eye"/> looks at its <see cref="Stand"/>.
/// </summary>
public sealed class BasicCardMeshCollectibleView : MainCollectibleView
{
    /// <summary>What lies over whatever face comes onto a side.</summary>
    internal const string Rim = "Rim";

    const float FlipSeconds = 0.5f;

    readonly FaceAngles angles = new();

    /// <summary>Lies flat where the card is, at its size.</summary>
    public required SceneObject Stand { get; init; }

    /// <summary>Whoever holds the card tilts it here, about its horizontal axis.</summary>
    public required SceneObject VerticalRotationRoot { get; init; }

    /// <summary>Here it is spun, about its upright axis.</summary>
    public required SceneObject HorizontalRotationRoot { get; init; }

    public required SceneObject OrientationRoot { get; init; }

    /// <summary>What it casts onto whatever it lies above.</summary>
    public required SceneObject Shadow { get; init; }

    /// <summary>Lets the card follow the pointer.</summary>
    public required GyroRotation Leaning { get; init; }

    /// <summary>All that is seen of each side. Other surfaces and effects may show it as well.</summary>
    public required Sheet FrontSheet { get; init; }
    public required Sheet BackSheet { get; init; }

    public bool Simulate => Leaning.Enabled;

    protected override void OnCreate()
    {
        base.OnCreate();
        Owner.Add(angles);
    }

    public override void Build(CollectibleModel model, CollectibleCreationData creationData)
    {
        ResetInspectable();
        base.Build(model, creationData);
        RegisterAction(new(DisplayableItemAction.FOCUS, Focus));
        SetFocus(1);
        foreach (var sheet in new[] { FrontSheet, BackSheet }) sheet.Owner.Find(Rim)!.MoveToFront();
        angles.Show(Front, Back);
    }

    public override void Cleanup()
    {
        angles.Show();
        base.Cleanup();
    }

    /// <summary>Brings the card back as it was before somebody held it.</summary>
    public void ResetInspectable()
    {
        SetOrientation(Orientation.Portrait);
        VerticalRotationRoot.Transform.Rotation = HorizontalRotationRoot.Transform.Rotation = Quaternion.Identity;
        EnableSimulation(true);
    }

    /// <summary>Lets it lean by itself, or leaves that to whoever holds it.</summary>
    public void EnableSimulation(bool enable)
    {
        Leaning.Enabled = enable;
        if (!enable) Leaning.Owner.TurnTo(Vector3.Zero, 0.2f);
    }

    public void SetOrientation(Orientation target)
    {
        foreach (var part in new[] { OrientationRoot, Shadow }) part.TurnTo(new Vector3(0, 0, target == Orientation.Landscape ? 90 : 0), Stand.IsActive ? 0.3f : 0);
    }

    protected override void ResetOrientation()
    {
        // each side is seen from its own direction alone
        PlaceOf(BACK_VIEW_TEMPLATE_KEY)?.Attach.SetActive(true);
        Rest(front: true);
    }

    protected override void Rest(bool front)
    {
        IsFrontShowing = front;
        HorizontalRotationRoot.Get<Motions>()?.Finish();
        HorizontalRotationRoot.Transform.EulerDegrees = new Vector3(0, front ? 0 : 180, 0);
    }

    /// <summary>However long it is asked to take, a card in space turns as fast as any other.</summary>
    protected override Task<bool> FlipAsync(bool rotateFront, float time, CancellationToken token)
    {
        if (!HasBack) return Task.FromResult(false);
        var mine = BeginFlip();
        IsFrontShowing = rotateFront;
        var now = HorizontalRotationRoot.Transform.EulerDegrees.Y;
        // the shorter way, from however it is held now
        var way = MathF.IEEERemainder((rotateFront ? 0 : 180) - now, 360);
        HorizontalRotationRoot.TurnTo(new Vector3(0, (now > 180 ? now - 360 : now) + way, 0), FlipSeconds, Easing.BackOut, () => mine.TrySetResult(true));
        return mine.Task;
    }

    Task<bool> Focus(DisplayableItemActionParams? parameters, CancellationToken token)
    {
        SetFocus(parameters?.GetParam<float>(DisplayableItemActionParams.FOCUS_VALUE) ?? 0);
        return Task.FromResult(true);
    }

    // effects go on glowing over a dimmed card
    void SetFocus(float focus)
    {
        const float Dimmed = 0.35f;
        var grey = Dimmed + (1 - Dimmed) * Math.Clamp(focus, 0, 1);
        FrontSheet.Color = BackSheet.Color = new Color(grey, grey, grey);
    }
}
