using System.Numerics;
using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.Notifications;

namespace Velkor.UI;

/// <summary>
/// The moment when two people have agreed: it grows dark, the cards cross the table from exactly where they lie, and what one has got comes near. Then a band
/// says what has happened, and <see cref="Foot"/> rises with whatever belongs to it.
/// </summary>
public sealed class CardSwap : Component
{
    const float Dims = 0.25f, Crosses = 0.5f, Apart = 0.05f, CalmFade = 0.2f, Patience = 1.5f, Gap = 24;
    static readonly Vector2 band = new(620, 124);

    readonly List<(CardPlace Card, SeenPlace From, SeenPlace To)> crossing = [];
    SceneObject room = null!, light = null!, word = null!;
    bool isOver, isLeaving;

    /// <summary>Told when the person goes on, by whatever way.</summary>
    public Signal Left { get; } = new();

    /// <summary>A column along the lower edge: for a rating, and the button that calls <see cref="Leave"/>.</summary>
    public SceneObject Foot { get; private set; } = null!;

    /// <summary>Has the keyboard once the foot has risen: who presses on in rhythm must see first what it does.</summary>
    public Selectable? FirstChoice { get; set; }

    /// <param name="got">The cards that one has got, and what lies where each of them lay before.</param>
    /// <param name="given">The same for what one has given.</param>
    /// <param name="says">What has happened, in two or three words.</param>
    public static CardSwap Play(IReadOnlyList<(CollectibleModel Card, SceneObject Lies)> got, IReadOnlyList<(CollectibleModel Card, SceneObject Lies)> given, string says)
    {
        var cover = AppRun.Current.Stage.Root.New("Swap").Fill();
        cover.Add<Canvas>().Order = Layer.Celebration;
        cover.Add<FocusTrap>();
        var swap = cover.Add<CardSwap>();
        swap.room = cover.New("Room").Fill();
        swap.room.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        swap.room.Add<Group>().Alpha = 0;
        swap.room.AddRoom(got.Concat(given).Select(static card => card.Card.GetPropertyFieldValue(CollectibleModel.Property.Image_FrontSmall) as string).FirstOrDefault());
        // what is drawn for the first time takes long: before anything moves
        const float unseen = Redemption.RedemptionCelebrationManager.Unseen;
        swap.light = cover.New("Light").Fill();
        swap.light.Add<Sheet>();
        swap.light.Add<Group>().Alpha = unseen;
        swap.word = cover.AddFoilBand().At(Point.Centre, band.X, band.Y);
        swap.word.AddHeadline(says, TypeSize.Display, align: TextAlign.Centre).OneLine().Owner.Fill(56, 0, 56, 0);
        swap.word.GetBelow<Label>()!.SmallestFontSize = TypeSize.Title;
        swap.word.Add<Group>().Alpha = unseen;
        swap.Foot = cover.AddPage(Space.OneAndHalf).AddColumn(Space.One, name: "Foot").Bottom(0, Space.Two).Fits(width: false);
        swap.Foot.Add<Group>().Alpha = 0;
        swap.Lay(got, given);
        BackButtonManager.Instance?.AddHandler(swap.OnBack);
        swap.Run(swap.Cross);
        return swap;
    }

    // what one has got stands in the middle, what one has given leaves beyond the upper edge
    void Lay(IReadOnlyList<(CollectibleModel Card, SceneObject Lies)> got, IReadOnlyList<(CollectibleModel Card, SceneObject Lies)> given)
    {
        var window = Transform.Size;
        var height = Math.Min(612, window.Y * 0.46f);
        Spread(given, Math.Min(190, window.X / 4), window.Y / 2, 10, 1);
        Spread(got, height / CardPlace.Shape, window.Y * 0.06f, 6, 3);
        var below = window.Y * 0.06f - height / 2;
        word.Transform.AnchoredPosition = new Vector2(0, below - band.Y * 0.1f);
        light.AddGlow(Theme.Current.Raised.WithAlpha(0.9f), window.Y, window.Y, Point.Centre, 0, window.Y * 0.06f).Rays = 22;

        void Spread(IReadOnlyList<(CollectibleModel Card, SceneObject Lies)> cards, float largest, float y, float turn, float lift)
        {
            var width = Math.Min(largest, Math.Max((window.X - 2 * Gap) / Math.Max(1, cards.Count), largest / 3));
            var step = cards.Count < 2 ? 0 : Math.Min(width + Gap / 2, (window.X - 2 * Gap - width) / (cards.Count - 1));
            for (var i = 0; i < cards.Count; i++)
            {
                var side = i - (cards.Count - 1) / 2f;
                var card = Owner.AddCardPlace(width);
                card.Owner.At(Point.Centre, width, width * CardPlace.Shape);
                card.Lift = lift;
                card.Show(cards[i].Card);
                crossing.Add((card, SeenPlace.Of(cards[i].Lies, Owner), new SeenPlace(new(side * step, y), new(width), cards.Count == 1 ? 3 : -side * turn)));
            }
        }
    }

    async Task Cross(CancellationToken token)
    {
        word.MoveToFront();
        Foot.Parent!.Parent!.MoveToFront();
        var isCalm = Kit.WantsCalm;
        foreach (var (card, from, to) in crossing) Place(card.Owner, isCalm ? to with { Degrees = 0 } : from);
        if (isCalm) foreach (var (card, _, _) in crossing) card.Owner.GetOrAdd<Group>().Alpha = 0;
        // the large picture must be there when it lies where the small one was
        await Task.WhenAny(Task.WhenAll(crossing.Select(static card => card.Card.Loading)), Wait.Seconds(Patience, token).AsTask());
        room.FadeTo(1, Dims);
        Sounds.Play(Sound.Slide);
        foreach (var (card, _, to) in crossing)
        {
            if (isCalm)
            {
                card.Owner.FadeTo(1, CalmFade);
                continue;
            }
            card.Owner.MoveTo(to.Middle, Crosses, Easing.CubicInOut);
            card.Owner.ScaleTo(1, Crosses, Easing.CubicInOut);
            card.Owner.TurnTo(new Vector3(0, 0, to.Degrees), Crosses, Easing.CubicInOut);
            await Wait.Seconds(Apart, token);
        }
        await Wait.Seconds(Dims, token);
        Redemption.RedemptionCelebrationManager.ShowScreens(false);
        if (!isCalm) await Wait.Seconds(Crosses - Dims, token);
        Sounds.Play(Sound.Stamp);
        word.FadeTo(1, isCalm ? CalmFade : 0.1f);
        if (!isCalm)
        {
            light.FadeTo(1, 0.4f);
            word.Transform.Scale = new Vector3(0.5f);
            word.ScaleTo(1, 0.3f, Easing.BackOut);
            await Wait.Seconds(0.35, token);
            Foot.Transform.AnchoredPosition -= new Vector2(0, 120);
            Foot.MoveTo(Foot.Transform.AnchoredPosition + new Vector2(0, 120), 0.28f, Easing.BackOut);
        }
        Foot.FadeTo(1, CalmFade);
        isOver = true;
        FirstChoice.Live()?.Select();
    }

    static void Place(SceneObject card, SeenPlace place)
    {
        card.Transform.AnchoredPosition = place.Middle;
        card.Transform.Scale = new Vector3(place.Size.X / card.Transform.Width);
        card.Transform.EulerDegrees = new Vector3(0, 0, place.Degrees);
    }

    // no banner lies over it
    protected override void OnEnable() => ToasterManager.Instance?.IncrementState(ToasterManager.State.Hidden);
    protected override void OnDisable() => ToasterManager.Instance?.DecrementState(ToasterManager.State.Hidden);

    // nobody goes back behind the dark room
    bool OnBack()
    {
        if (isOver) Leave();
        return true;
    }

    /// <summary>The light comes back.</summary>
    public void Leave()
    {
        if (isLeaving) return;
        isLeaving = true;
        Redemption.RedemptionCelebrationManager.ShowScreens(true);
        BackButtonManager.Instance?.RemoveHandler(OnBack);
        Left.Invoke();
        Owner.FadeTo(0, Dims, ended: Owner.Destroy);
    }

    protected override void OnDestroy()
    {
        if (!isLeaving) Redemption.RedemptionCelebrationManager.ShowScreens(true);
        if (!isLeaving) BackButtonManager.Instance?.RemoveHandler(OnBack);
    }
}
