using Velkor.UI;

namespace Velkor.Arcade;

/// <summary>What the prizes lie on. It moves for as long as nobody knows yet what was won, and then shows it exactly.</summary>
interface IArcadeView
{
    /// <summary>Where a prize lies, on a square of <see cref="PrizeWheel.PlaceSide"/>.</summary>
    SceneObject GetAttachPoint(int prize);

    /// <summary>Whether a prize lies on something light, so that words beside it are ink.</summary>
    bool IsLight(int prize);

    void BeginArcadeAction();

    /// <summary>Nothing was won: it comes to rest.</summary>
    void EndArcadeAction();

    /// <summary>Ends when everybody has seen which prize it is.</summary>
    Task RevealArcadeReward(int prize, CancellationToken token);

    /// <summary>A prize that was won is no longer there.</summary>
    void RemoveFromArcade(int prize);

    /// <summary>Other prizes come. Their places are empty when they are laid.</summary>
    void Refresh(Action lay);

    /// <summary>The thing itself can be pressed, as the button beside it can.</summary>
    void MakePushable(string name, Action push);
}

/// <summary>The prizes lie on a wheel.</summary>
sealed class PrizeWheelView(PrizeWheel wheel) : IArcadeView
{
    public SceneObject GetAttachPoint(int prize) => wheel.Place(prize);
    public bool IsLight(int prize) => prize % 2 == 1;
    public void BeginArcadeAction() => wheel.Roll();
    public void EndArcadeAction() => wheel.Stop();
    public Task RevealArcadeReward(int prize, CancellationToken token) => wheel.SpinTo(prize, token);
    public void RemoveFromArcade(int prize) => wheel.Empty(prize);
    public void Refresh(Action lay) => wheel.TurnOver(lay);
    public void MakePushable(string name, Action push) => wheel.MakePushable(name, push);
}
