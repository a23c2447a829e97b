using System.Numerics;
using Velkor.UI;

namespace Velkor.Arcade;

/// <summary>The prizes hover like ships. When one is won it comes forward, and the others fly off until the next time.</summary>
sealed class ArcadeView : Component, IArcadeView, ISizeWatcher
{
    const int InARow = 3;
    const float Step = 216, Side = InARow * Step, RevealDelay = 2.2f, ComesForward = 1.1f, FliesOff = 0.8f, Rests = 0.7f, CalmSeconds = 0.6f, Away = 1400;

    readonly List<ArcadeCardShip> ships = [];
    SceneObject fleet = null!;

    public static ArcadeView Make(SceneObject place, int prizes)
    {
        var made = place.New("Ships").Fill().Add<ArcadeView>();
        made.fleet = made.Owner.New("Fleet").At(Point.Centre, Side, Side, 0, Space.Three);
        for (var i = 0; i < prizes; i++) made.ships.Add(made.AddShip(i));
        return made;
    }

    // the middle of the three rows is for the one that comes forward
    ArcadeCardShip AddShip(int index)
    {
        var place = index < InARow + 1 ? index : index + 1;
        var ship = fleet.New($"Ship {index}").At(Point.Centre, PrizeWheel.PlaceSide, PrizeWheel.PlaceSide, (place % InARow - 1) * Step, (1 - place / InARow) * Step);
        ship.Add<Group>();
        var ground = ship.New("Ground").At(Point.Centre, PrizeWheel.PlaceSide + 26, PrizeWheel.PlaceSide + 26);
        ground.Add(new Panel { Color = Theme.Current.Surface.WithAlpha(0.82f), Radius = Space.Corner, LineWidth = 3, LineColor = Theme.Current.Accent.WithAlpha(0.6f), Shadow = 14 });
        ship.New("Prize").Fill();
        return ship.Add(new ArcadeCardShip { Home = ship.Transform.AnchoredPosition });
    }

    public SceneObject GetAttachPoint(int prize) => ships[prize].Owner.Find("Prize")!;
    public bool IsLight(int prize) => false;

    public void BeginArcadeAction()
    {
        foreach (var ship in ships) ship.Restlessness = 6;
    }

    public void EndArcadeAction()
    {
        foreach (var ship in ships) ship.Restlessness = 1;
    }

    public async Task RevealArcadeReward(int prize, CancellationToken token)
    {
        BeginArcadeAction();
        var chosen = ships[prize];
        if (!Kit.WantsCalm) await Wait.Seconds(RevealDelay, token);
        if (chosen.Owner.Live() is null) return;
        Sounds.Play(Sound.Slide);
        chosen.IsOnItsWay = true;
        chosen.Owner.MoveToFront();
        var seconds = Kit.WantsCalm ? CalmSeconds : ComesForward;
        chosen.Owner.MoveTo(Vector2.Zero, seconds, Easing.CubicInOut);
        chosen.Owner.TurnTo(Vector3.Zero, seconds);
        chosen.Owner.ScaleTo(1.9f, seconds, Easing.CubicInOut);
        foreach (var ship in ships.Where(ship => ship != chosen))
        {
            ship.IsOnItsWay = true;
            if (Kit.WantsCalm) ship.Owner.FadeTo(0, CalmSeconds);
            else ship.Owner.MoveTo(ship.Transform.AnchoredPosition + new Vector2(0, Away), FliesOff, Easing.CubicIn);
        }
        await Wait.Seconds(seconds + Rests, token);
    }

    public void RemoveFromArcade(int prize)
    {
        ships[prize].Owner.SetActive(false);
        Gather();
    }

    public void Refresh(Action lay)
    {
        foreach (var ship in ships)
        {
            ship.Owner.SetActive(true);
            ship.Owner.Find("Prize")!.Clear();
        }
        Gather();
        lay();
    }

    public void MakePushable(string name, Action push)
    {
        // each prize can be pressed for itself here
    }

    public void OnSizeChanged() => fleet.Transform.Scale = new Vector3(Math.Max(0.01f, Math.Min(Transform.Width, Transform.Height) / (Side + Space.Six)));

    // whoever leaves in the middle finds all of them back
    protected override void OnDisable() => Gather();

    void Gather()
    {
        foreach (var ship in ships)
        {
            ship.Owner.Get<Motions>()?.Finish();
            ship.Owner.Get<Group>()!.Alpha = 1;
            ship.ComeBack();
        }
    }
}
