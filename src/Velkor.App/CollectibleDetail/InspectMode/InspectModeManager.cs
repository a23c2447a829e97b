using System.Numerics;
using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Settings;
using Velkor.Tempates;

namespace Velkor.InspectMode;

/// <summary>Whether the card is held, or what is on it can be touched.</summary>
public enum Mode { Inspect, Interact }

/// <summary>Somebody has taken a card into their hand, or has put it back: nothing else may disturb them meanwhile.</summary>
public sealed class InspectModeOpenedEvent : Event;
public sealed class InspectModeClosedEvent : Event;

/// <summary>
/// A card in the person's hand, over the whole window. It comes from where it lies and goes back there; meanwhile it is spun, tilted, brought nearer and
/// moved, or what is on it is touched.
/// </summary>
public sealed class InspectModeManager : Component, ISizeWatcher
{
    const float TransitionTime = 0.5f, GreatestTilt = 70, Friction = 2, FastestSwipe = 1.5f;

    static readonly CollectibleCreationData creationData = new() { Type = TemplateType.MeshTemplate, Size = TemplateSize.Normal, AllowRotation = true };

    readonly InspectModeItem item = new();
    CollectibleModel model = null!;
    SceneObject place = null!;
    Scene scene = null!;
    Eye eye = null!;
    Group dark = null!;
    InspectModeView view = null!;
    InspectModeInputController input = null!;
    CollectibleController? card;
    BasicCardMeshCollectibleView? held;
    Action? closed;
    Vector2 momentum;
    Orientation orientation;
    float sensitivity = 1;
    bool isClosing, isMoving = true, wasFrontSeen = true;

    public Mode Mode { get; private set; }

    /// <summary>Takes a card into the hand.</summary>
    /// <param name="place">Where it lies: it is not seen there meanwhile.</param>
    /// <param name="showsFront">Which side is seen there.</param>
    /// <param name="closed">Called when the card lies in its place again.</param>
    public static InspectModeManager Inspect(CollectibleModel model, SceneObject place, Mode mode, bool showsFront = true, Action? closed = null)
    {
        var scene = AppRun.Current.Stage.Scenes.Create(SceneNames.InspectMode);
        scene.Root.Add<Canvas>().Order = Layer.Inspection;
        var made = new InspectModeManager { model = model, place = place, scene = scene, closed = closed, Mode = mode };
        made.BuildView(scene.Root, showsFront);
        return scene.Root.Add(made);
    }

    void BuildView(SceneObject root, bool showsFront)
    {
        root.Add<FocusTrap>();
        var ground = root.New("Dark").Fill();
        ground.Add(new Panel { Color = Color.Parse("#2E2619"), LowerColor = Color.Parse("#07080D"), CatchesPointer = true });
        dark = ground.Add<Group>();
        dark.Alpha = 0;
        eye = root.New("Eye").Fill().Add<Eye>();
        input = root.New("Hand").Fill().Add(new InspectModeInputController { Swiped = Swipe, Moved = Move, Zoomed = Zoom, TouchingChanged = isTouching => view.SetVisibility(!isTouching) });
        input.Owner.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        view = InspectModeView.Make(root, this, input);
        card = CollectibleFactory.Existing.Create(model, creationData, eye.World);
        held = card?.Owner.GetBelow<BasicCardMeshCollectibleView>();
        if (!showsFront) _ = card?.ExecuteAction(DisplayableItemAction.ROTATE_180, new DisplayableItemActionParams(isImmediate: true).SetParam(DisplayableItemActionParams.ROTATE_FRONT, false));
    }

    protected override void OnStart()
    {
        GlobalEventDispatcher.Instance?.dispatcher.Dispatch(new InspectModeOpenedEvent());
        if (held is null)
        {
            CompleteClose();
            return;
        }
        sensitivity = (float)AppSettings.GetValueForSetting<double>(AppSettings.TOUCH_SENSITIVITY);
        eye.Pose = eye.PoseOver(held.Stand, place);
        Run(async token =>
        {
            // the card leaves its place as soon as it can be seen here
            var loading = card!.LoadingTask ?? Task.CompletedTask;
            await Task.WhenAny(loading, Wait.RealSeconds(1, token).AsTask());
            token.ThrowIfCancellationRequested();
            if (isClosing) return;
            if (place.Live() is null)
            {
                CompleteClose();
                return;
            }
            place.GetOrAdd<Group>().Alpha = 0;
            dark.Owner.FadeTo(1, 0.25f);
            held.EnableSimulation(false);
            _ = card.ExecuteAction(DisplayableItemAction.ACTIVATE);
            wasFrontSeen = IsFrontSeen;
            SetMode(CanInteract ? Mode : Mode.Inspect);
            view.SetVisibility(true);
            Stage.Input.Selection.Set(input.Owner);
            Frame(TransitionTime);
            // on a slow line, what can be touched comes after the card
            await loading.WaitAsync(token);
            view.SetMode(Mode);
        });
    }

    /// <summary>Whether there is anything to be touched on the side that is seen.</summary>
    public bool CanInteract => held?.CanBeTouched(IsFrontSeen) == true;

    // however it was spun
    bool IsFrontSeen => held is null || Vector3.Transform(Vector3.UnitZ, held.HorizontalRotationRoot.Transform.Rotation).Z >= 0;

    void LookAtSide()
    {
        if (IsFrontSeen == wasFrontSeen || isClosing) return;
        wasFrontSeen = !wasFrontSeen;
        view.SetMode(Mode);
    }

    protected override void OnEnable()
    {
        BackButtonManager.Instance?.AddHandler(OnBack);
        NavigationManager.BeginNavigatingEvent.Add(OnLeaving);
    }

    protected override void OnDisable()
    {
        BackButtonManager.Instance?.RemoveHandler(OnBack);
        NavigationManager.BeginNavigatingEvent.Remove(OnLeaving);
    }

    // a link leads to another screen, which must be seen
    void OnLeaving(UrlBuilder _) => CompleteClose();

    bool OnBack()
    {
        Close();
        return true;
    }

    public void SetMode(Mode mode)
    {
        Mode = mode;
        var isTouched = mode == Mode.Interact;
        input.Owner.SetActive(!isTouched);
        card?.EnableInteraction(InteractionLayer.Whole, false);
        card?.EnableInteraction(InteractionLayer.Nested, isTouched);
        card?.EnableInteraction(InteractionLayer.Vfx, isTouched);
        view.SetMode(mode);
    }

    internal void ToggleMode()
    {
        SetMode(Mode == Mode.Inspect ? Mode.Interact : Mode.Inspect);
        Track("inspect_mode.set_interaction_mode", "mode", $"{Mode}");
    }

    internal void ToggleOrientation()
    {
        orientation = orientation == Orientation.Portrait ? Orientation.Landscape : Orientation.Portrait;
        held?.SetOrientation(orientation);
        Frame(TransitionTime);
        Track("inspect_mode.set_orientation", "orientation", $"{orientation}");
    }

    /// <summary>Brings the card back as it lies on a table, its front to the person.</summary>
    internal void ResetView()
    {
        item.Reset();
        momentum = default;
        held?.VerticalRotationRoot.TurnTo(Vector3.Zero, TransitionTime, Easing.QuadraticOut);
        held?.HorizontalRotationRoot.TurnTo(Vector3.Zero, TransitionTime, Easing.QuadraticOut, LookAtSide);
        Frame(TransitionTime);
        Track("inspect_mode.reset");
    }

    internal void Track(string name, params string[] pairs) =>
        AnalyticsManager.Instance?.Track(name, [.. pairs, "collectible_id", model.Id]);

    /// <summary>Looks at the card from where it is held now.</summary>
    void Frame(float seconds)
    {
        if (held is null || isClosing) return;
        item.Measure(orientation == Orientation.Portrait ? held.Stand.Transform.Size : new(held.Stand.Transform.Height, held.Stand.Transform.Width), eye.Transform.Size);
        if (seconds <= 0 && !isMoving)
        {
            eye.Pose = item.Pose;
            return;
        }
        isMoving = true;
        eye.MoveTo(item.Pose, Math.Max(seconds, 0.1f), Easing.QuadraticOut, () => isMoving = false);
    }

    public void OnSizeChanged()
    {
        if (!isMoving) Frame(0);
    }

    void Swipe(Vector2 way, float seconds)
    {
        Turn(way);
        if (seconds <= 0) return;
        momentum = way / seconds;
        if (momentum.Length() > FastestSwipe) momentum *= FastestSwipe / momentum.Length();
    }

    void Turn(Vector2 way)
    {
        if (held is null || isClosing) return;
        var tilted = held.VerticalRotationRoot.Transform;
        var tilt = MathF.IEEERemainder(tilted.EulerDegrees.X, 360);
        tilted.EulerDegrees = new Vector3(Math.Clamp(tilt + sensitivity * way.Y * 2 * GreatestTilt, -GreatestTilt, GreatestTilt), 0, 0);
        var spun = held.HorizontalRotationRoot.Transform;
        spun.Rotation = Quaternion.Normalize(spun.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitY, -way.X * sensitivity * MathF.PI));
        LookAtSide();
    }

    /// <summary>Thrown, it goes on for a while.</summary>
    internal void Coast(float seconds)
    {
        if (momentum == default || seconds <= 0) return;
        Turn(momentum * seconds);
        var speed = momentum.Length();
        momentum = speed <= Friction * seconds ? default : momentum * (1 - Friction * seconds / speed);
    }

    void Move(Vector2 way)
    {
        item.Move(way);
        Frame(0);
    }

    void Zoom(float nearer, Vector2 at)
    {
        item.Zoom(nearer, at);
        Frame(0);
    }

    public void Close()
    {
        if (isClosing) return;
        isClosing = true;
        momentum = default;
        input.Owner.SetActive(false);
        view.SetVisibility(false);
        if (held is null || place.Live() is not { IsActive: true })
        {
            CompleteClose();
            return;
        }
        held.SetOrientation(Orientation.Portrait);
        // by the shorter way, and to the side that lies there
        var turned = held.IsFrontShowing ? 0 : 180;
        held.VerticalRotationRoot.TurnTo(Vector3.Zero, TransitionTime, Easing.QuadraticOut);
        held.HorizontalRotationRoot.TurnTo(new Vector3(0, turned, 0), TransitionTime, Easing.QuadraticOut);
        dark.Owner.FadeTo(0, TransitionTime);
        eye.MoveTo(eye.PoseOver(held.Stand, place), TransitionTime, Easing.QuadraticOut, CompleteClose);
    }

    void CompleteClose()
    {
        isClosing = true;
        _ = Stage.Scenes.Unload(scene);
    }

    protected override void OnDestroy()
    {
        CollectibleFactory.Instance?.Destroy(card);
        if (place.Live()?.Get<Group>() is { } hidden) hidden.Alpha = 1;
        GlobalEventDispatcher.Instance?.dispatcher.Dispatch(new InspectModeClosedEvent());
        closed?.Invoke();
    }
}
