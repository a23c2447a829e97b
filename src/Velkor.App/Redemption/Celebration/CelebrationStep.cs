using System.Numerics;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>
/// One moment of a celebration, such as the cards of a pack or a number of coins. It builds what it shows below its object, which goes with it.
/// </summary>
abstract class CelebrationStep : Component
{
    /// <summary>Where the buttons stand that are pressed in rhythm: not above those that lead elsewhere and are there again a moment later.</summary>
    protected const float EndsAt = NavigationBar.Height + Space.One;

    TaskCompletionSource pressed = new();

    public required CelebrationRoom Room { get; init; }

    /// <summary>Whether nothing follows, as far as that is known by now.</summary>
    public Func<bool> IsLast { get; set; } = static () => true;

    /// <summary>What a press does now, for those who cannot see it.</summary>
    public virtual string Says => I2Loc.Get("Rewards/NEXT");

    /// <summary>Fetches what it shows, while the step before still plays. False when there turns out to be nothing.</summary>
    public virtual Task<bool> Prepare(CancellationToken token) => Task.FromResult(true);

    /// <summary>Ends when all is made that it shows. It may begin before.</summary>
    public virtual Task Made => Task.CompletedTask;

    /// <summary>Draws ahead what it shows later, one thing after the other.</summary>
    public virtual Task Rehearse(CancellationToken token) => Task.CompletedTask;

    /// <summary>Ends when the person goes on.</summary>
    public abstract Task Play(CancellationToken token);

    /// <summary>Gives back what others lent, before its object goes.</summary>
    public virtual void Cleanup() { }

    /// <summary>The person wants to go on. Whatever moves at that moment is cut short.</summary>
    public void Iterate()
    {
        var waiting = pressed;
        pressed = new TaskCompletionSource();
        waiting.SetResult();
    }

    /// <summary>The button that says what a press anywhere does, too.</summary>
    protected void AddEnd(SceneObject page) =>
        page.AddButton(I2Loc.Get(IsLast() ? "Rewards/DONE" : "Rewards/NEXT"), Iterate, ButtonLook.Main).Owner.At(Point.Bottom, 420, 96, 0, EndsAt);

    /// <summary>What was just won can be put on at once.</summary>
    protected void AddPutOn(SceneObject page, Func<Task<bool>>? putOn)
    {
        if (putOn is null) return;
        Button button = null!;
        button = page.AddAction("Rewards/PUT_ON", () => Run(async _ =>
        {
            if (!await putOn()) return;
            button.Interactable = false;
            button.Localized("Rewards/IS_ON");
            if (Stage.Input.Selection.Current == button.Owner) LeaveKeysToRoom();
        }));
        button.Owner.At(Point.Bottom, 420, 88, 0, EndsAt + 112);
    }

    /// <summary>The next Enter goes on, by the room's button: that one stays, whatever was pressed last.</summary>
    protected void LeaveKeysToRoom() => Stage.Input.Selection.Set(Room.Owner);

    /// <summary>The pointer is drawn over the room; the way since the last time.</summary>
    public virtual void Drag(Vector2 way) { }

    protected Task Press(CancellationToken token) => pressed.Task.WaitAsync(token);

    /// <summary>Waits, but not beyond a press. Tells whether there was one.</summary>
    protected async Task<bool> Pause(double seconds, CancellationToken token)
    {
        var press = pressed.Task;
        var until = Stage.Time.Now + seconds;
        await Wait.Until(() => press.IsCompleted || Stage.Time.Now >= until, token);
        return press.IsCompleted;
    }

    /// <summary>Calls a step with how much of the time has passed, from 0 to 1, in each frame. A press jumps to the end.</summary>
    protected async Task Count(double seconds, Action<float> step, CancellationToken token)
    {
        var press = pressed.Task;
        for (var from = Stage.Time.Now; !press.IsCompleted && Stage.Time.Now - from is var passed && passed < seconds; await Wait.NextFrame(token))
            step((float)(passed / seconds));
        step(1);
    }
}
