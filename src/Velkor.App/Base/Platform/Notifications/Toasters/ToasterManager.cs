using Velkor.Guides;
using Velkor.InspectMode;
using Velkor.Redemption;

namespace Velkor.Notifications;

/// <summary>The layer of short banners was shown, held or hidden.</summary>
public sealed record ToasterStateChangedEvent(ToasterManager.State State) : IEvent;

/// <summary>
/// Decides when short banners may be seen: not over a celebration, the open menu or whatever else asks for quiet. Meanwhile they wait.
/// </summary>
public sealed class ToasterManager : ComponentSingleton<ToasterManager>
{
    /// <summary>A paused banner is seen and neither runs out nor answers presses.</summary>
    public enum State { Active, Paused, Hidden }

    readonly Dictionary<State, int> stateCount = new() { [State.Paused] = 0, [State.Hidden] = 0 };
    readonly List<float> feet = [];
    ToasterController toasterController = null!;

    internal static void BuildScene(SceneObject scene)
    {
        scene.Add<Canvas>().Order = Layer.Toasters;
        var controller = ToasterController.Make(scene);
        scene.Add<ToasterManager>().toasterController = controller;
    }

    public static State GetCurrentState() => Instance is not { } manager ? State.Active
        : manager.stateCount[State.Hidden] > 0 ? State.Hidden
        : manager.stateCount[State.Paused] > 0 ? State.Paused
        : State.Active;

    /// <summary>Holds or hides the layer until <see cref="DecrementState"/>, however many others do so too.</summary>
    public void IncrementState(State state) => ChangeStateCount(state, +1);
    public void DecrementState(State state) => ChangeStateCount(state, -1);

    /// <summary>Keeps banners above the foot of a screen as long as it is seen: see <see cref="ClearFoot"/>.</summary>
    internal void Lift(float height, bool isSeen)
    {
        if (isSeen) feet.Add(height);
        else feet.Remove(height);
        toasterController.Foot = feet.DefaultIfEmpty().Max();
    }

    /// <summary>Takes away the banners that lead to where the person is by now.</summary>
    public void Dismiss(string deeplink) => toasterController.Dismiss(deeplink);

    /// <summary>Takes away all banners, also those that wait.</summary>
    public void DismissAll() => toasterController.DismissAll();

    public void Show(IToaster toaster) => toasterController.AddToaster(toaster);

    protected override void OnStart()
    {
        this.Hear<WebSocketEvent>(OnNews);
        this.Hear<RedemptionCelebrationStartedEvent>(_ => IncrementState(State.Hidden));
        this.Hear<RedemptionCelebrationCompletedEvent>(_ => DecrementState(State.Hidden));
        this.Hear<InspectModeOpenedEvent>(_ => IncrementState(State.Hidden));
        this.Hear<InspectModeClosedEvent>(_ => DecrementState(State.Hidden));
        this.Hear<GuideStartedEvent>(_ => IncrementState(State.Hidden));
        this.Hear<GuideCompleteEvent>(_ => DecrementState(State.Hidden));
        this.Hear<FTUECompletedEvent>(_ => DecrementState(State.Hidden));
        NavigationLocks.Current.Changed.Add(OnLocked);
        NavMenuToggle.Instance?.Toggled.Add(OnMenu);
        if (!QurelPlayerPrefs.FtueCompleted.p_Value) IncrementState(State.Hidden);
        if (NavigationLocks.Current.IsLocked) IncrementState(State.Paused);
    }

    protected override void OnDestroy()
    {
        NavigationLocks.Current.Changed.Remove(OnLocked);
        NavMenuToggle.Instance?.Toggled.Remove(OnMenu);
    }

    void OnNews(WebSocketEvent news)
    {
        foreach (var toaster in news.Model.Toasters) Show(toaster);
    }

    void OnLocked(bool isLocked) => ChangeStateCount(State.Paused, isLocked ? +1 : -1);
    void OnMenu(bool isOpen) => ChangeStateCount(State.Hidden, isOpen ? +1 : -1);

    void ChangeStateCount(State state, int delta)
    {
        if (state == State.Active) return;
        var before = GetCurrentState();
        stateCount[state] = Math.Max(0, stateCount[state] + delta);
        var now = GetCurrentState();
        if (now == before) return;
        toasterController.SetState(now);
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ToasterStateChangedEvent(now));
    }
}
