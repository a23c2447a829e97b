using Material.Icons;

namespace Velkor.UI;

/// <summary>Leads back to the top of a long list, and to what is new there. It comes when somebody is far down, and goes when they rest.</summary>
public sealed class ScrollJumpButton : Component
{
    const float ShiftToShow = 1000, ShiftToHide = 850, ShowDuration = 2, Fades = 0.2f, Moves = 2;

    VirtualCells cells = null!;
    SceneObject button = null!;
    Routine? leaving;
    float lastDown;

    /// <param name="jumped">Told when the list is at its top again.</param>
    public static void Add(VirtualCells cells, Action jumped)
    {
        var made = cells.Owner.New("To the top").At(Point.Bottom, Space.Touch, Space.Touch, 0, Space.One).Add(new ScrollJumpButton { cells = cells });
        made.button = made.Owner.AddPanel("Button", Theme.Current.Raised, Space.Touch / 2, Space.Half).Fill();
        made.button.AddIcon(MaterialIconKind.ArrowUp, 44).Owner.At(Point.Centre, 44, 44);
        made.button.Pressable(() =>
        {
            cells.View.StopMovement();
            cells.ScrollTo(0);
            made.button.SetActive(false);
            jumped();
        }).Localized("Popups/TO_THE_TOP");
        made.button.SetActive(false);
        cells.Owner.Get<ScrollView>()!.Changed.Add(_ => made.Follow());
    }

    void Follow()
    {
        var down = cells.View.DistanceFromTop;
        if (down < ShiftToHide) button.SetActive(false);
        // rows that are measured or fetched anew move nothing
        var hasMoved = Math.Abs(down - lastDown) > Moves;
        lastDown = down;
        if (down <= ShiftToShow || !hasMoved) return;
        button.SetActive(true);
        button.FadeTo(1, 0);
        RestartWhileActive(ref leaving, async token =>
        {
            await Wait.RealSeconds(ShowDuration, token);
            button.FadeTo(0, Fades);
            await Wait.RealSeconds(Fades, token);
            button.SetActive(false);
        });
    }
}
