/*
 * Opens a view over the root in which an eye looks at a living card, with a shade behind it and
 * buttons below. The card itself stays put: the eye's pose moves, from one where the card covers
 * its cell to a near one, and back on closing. Open builds everything, OnStart begins the flight
 * and loads the film, and Close ends with the caller's callback and the destruction of the view.
 */
using System.Numerics;
using Material.Icons;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>Shows one card over the whole window. It comes out of its cell and goes back there.</summary>
sealed class NearCard : Component
{
    const float FlightSeconds = 0.45f, FieldOfView = 40;

    Eye eye = null!;
    SceneObject cell = null!;
    Panel shade = null!;
    Action closed = null!;
    /// <summary>
    /// Set once and never cleared, as the view is destroyed after closing.
    /// </summary>
    bool isClosing;

    public LivingCard Card { get; private set; } = null!;

    public static NearCard Open(SceneObject root, SceneObject cell, string name, Action closed)
    {
        var view = root.New("Near").Fill();
        // the keyboard stays here, and what lies behind cannot be pressed
        view.Add<FocusTrap>();
        var near = view.Add(new NearCard { cell = cell, closed = closed });
        near.shade = view.New("Shade").Fill().Add(new Panel { Color = Color.Black.WithAlpha(0), CatchesPointer = true });
        // The last inset leaves a strip free for the row of buttons.
        near.eye = view.New("Eye").Fill(0, 0, 0, Space.Touch + Space.Three).Add<Eye>();
        near.Card = LivingCard.Make(near.eye.World, name);
        // Painting writes into the very material that the front sheet shows, the one the foil
        // slider also changes.
        near.Card.Front.Owner.Add(new Painting { Foil = near.Card.Front.Material! });

        var sparks = view.New("Sparks").Fill().Add(new Particles
        {
            Blend = Blend.Add, Emitter = near.Card.Like.Owner, Area = new Vector2(120, 40), Life = new(0.4f, 1.3f), Size = new(10, 44), Speed = new(200, 900),
            Direction = new(30, 150), Pull = new Vector2(0, -900), Drag = 1.2f,
            Colors = new Curve<Color>(Color.White).To(Color.Parse("#FFD27A"), 0.3f).To(Color.Parse("#FF5FA8").WithAlpha(0), 1), Sizes = new Curve<float>(1).To(0.2f, 1),
        });
        near.Card.Like.Clicked.Add(() => sparks.Emit(60));

        var bar = view.AddRow().Bottom(Space.Touch + Space.Half, Space.Two, Space.Two, Space.Two);
        bar.AddButton("Turn over", near.TurnOver, icon: MaterialIconKind.Rotate3dVariant).Owner.Asks(0, flexibleWidth: 1);
        bar.AddButton("Put back", near.Close, ButtonLook.Main).Owner.Asks(0, flexibleWidth: 1).Add<BackButtonTrigger>();
        return near;
    }

    // the layout of the first frame is known: from where does the card look as it does in its cell?
    protected override void OnStart()
    {
        eye.Pose = eye.PoseOver(Card.Stand, cell, FieldOfView);
        eye.MoveTo(eye.PoseOf(Card.Stand, 0.84f, FieldOfView), FlightSeconds, Easing.CubicInOut);
        shade.ColorTo(Color.Black.WithAlpha(0.75f), FlightSeconds);
        // Runs beside the flight, so opening does not wait for the film. The sound is computed
        // only after the picture has been awaited.
        Run(async token => await Card.Film.Load(await SampleFilm.Picture(token), SampleFilm.Sound(), token));
    }

    void TurnOver()
    {
        // From 0 it goes to 180, the back with the film; from 180 on to 360, so it keeps turning
        // the same way.
        var goal = Card.Turn < 90 ? 180 : 360f;
        if (goal == 180) Card.Film.Play();
        else Card.Film.Pause();
        // Brings 360 back to 0 and leaves 180 alone; without it the next press would take the
        // front for the back.
        Turn(goal, () => Card.Turn %= 360);
    }

    void Turn(float goal, Action? ended = null) => Owner.GetOrAdd<Motions>().Start(Card, LivingCard.TurnProperty, goal, 0.5f, Easing.BackOut, ended);

    void Close()
    {
        // A second press during the flight would otherwise start it again and could call the
        // callback twice.
        if (isClosing) return;
        isClosing = true;
        Card.Film.Pause();
        Card.Tilt.FollowsPointer = false;
        if (Card.Turn > 0) Turn(360);
        shade.ColorTo(Color.Black.WithAlpha(0), FlightSeconds);
        eye.MoveTo(eye.PoseOver(Card.Stand, cell, FieldOfView), FlightSeconds, Easing.CubicInOut, () =>
        {
            // Called before the destruction, because the cell's print draws from this card's front
            // sheet and has to be put away first.
            closed();
            Owner.Destroy();
        });
    }
}
