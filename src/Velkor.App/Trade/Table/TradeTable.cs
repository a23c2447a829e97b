using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>
/// The cloth between two people: above lies what the person gets, below, near them, what they give, and a balance tells how the two weigh. Where there is room
/// the sides lie beside each other.
/// </summary>
sealed class TradeTable : Component, ISizeWatcher
{
    const float Margin = 30, Edge = 14, LowerEdge = 34, Caption = Space.Touch, BalanceHeight = 150, WideFrom = 1000, Gap = 10, NoteGap = 44, SmallestNote = 210, LargestNote = 380;
    const float NoteFrom = 36, NoteAbove = 34, NoteBelow = Space.OneAndHalf, Line = 40;
    const int MostLines = 6;

    TradeModel trade = null!;
    TradeSide theirs = null!, mine = null!;
    Balance balance = null!;
    SceneObject note = null!;
    bool hasNote;
    Avatar speaker = null!;
    Label words = null!;

    /// <summary>Told when somebody presses the last note.</summary>
    public Signal NotePressed { get; } = new();

    /// <summary>Told with what was chosen or counted for a side.</summary>
    public Signal<IReadOnlyDictionary<CollectibleModel, int>> TheirsChosen => theirs.Chosen;
    public Signal<IReadOnlyDictionary<CollectibleModel, int>> MineChosen => mine.Chosen;

    /// <summary>Told when as many copies as possible are wanted, and whether that is of the person's own card.</summary>
    public Signal<bool> MostWanted { get; } = new();

    public IReadOnlyList<(CollectibleModel Card, SceneObject Lies)> Got => theirs.Cards.Lying;
    public IReadOnlyList<(CollectibleModel Card, SceneObject Lies)> Given => mine.Cards.Lying;

    public static TradeTable Make(SceneObject cloth, SceneObject trays)
    {
        var made = cloth.Add<TradeTable>();
        made.theirs = TradeSide.Make(cloth, trays, isMine: false);
        made.balance = cloth.AddBalance();
        made.mine = TradeSide.Make(cloth, trays, isMine: true);
        foreach (var side in new[] { made.theirs, made.mine })
        {
            side.MostWanted.Add(() => made.MostWanted.Invoke(side == made.mine));
            side.LayoutChanged.Add(made.Arrange);
        }
        made.AddNote(cloth);
        return made;
    }

    void AddNote(SceneObject cloth)
    {
        note = cloth.AddPaper(PaperCut.Plain, 8);
        note.Stacked(Axis.Vertical, 0, new Margins(Space.OneAndHalf, NoteAbove, Space.OneAndHalf, NoteBelow));
        words = note.AddText("");
        words.Overflow = TextOverflow.Ellipsis;
        speaker = note.AddFace(64);
        speaker.Owner.GetOrAdd<LayoutElement>().IgnoreLayout = true;
        speaker.Owner.At(Point.TopLeft, 64, 64, -20, 30);
        note.Pressable(NotePressed.Invoke).Colors = Kit.Touched;
    }

    /// <summary>Whoever begins to put an offer together by keys finds them on the table, and not on the way out.</summary>
    public void GoOn()
    {
        if (Stage.Input.Selection.IsByKeyboard) theirs.Select();
    }

    public void Show(TradeModel shown, TradeCommentData? last, bool isEditable)
    {
        trade = shown;
        theirs.Show(shown, isEditable);
        mine.Show(shown, isEditable);
        balance.Show((I2Loc.Get("Trades/GET"), TradeModel.ValueOf(shown.Theirs)), (I2Loc.Get("Trades/GIVE"), TradeModel.ValueOf(shown.Mine)));
        hasNote = last is not null;
        if (last is not null)
        {
            words.Text = last.Comment ?? "";
            speaker.Show(OwnProfile.IsOwn(last.Commenter) ? new ProfileViewModel(ProfileManager.Existing.Current) : shown.Other);
            note.Get<Button>()!.Label = words.Text;
        }
        Arrange();
    }

    public void OnSizeChanged()
    {
        if (trade is not null) Arrange();
    }

    void Arrange()
    {
        var (width, height) = (Transform.Width, Transform.Height);
        if (width <= 0) return;
        if (width >= WideFrom)
        {
            var (half, cards) = ((width - 3 * Margin) / 2, height - BalanceHeight - Edge - LowerEdge);
            theirs.Place(Margin, Edge, half, cards, 544, endsRight: false);
            mine.Place(2 * Margin + half, Edge, half, cards, 544, endsRight: true);
            balance.Owner.At(Point.Bottom, 622, BalanceHeight, 0, Edge);
        }
        else
        {
            var (inner, cards) = (width - 2 * Margin, height - Edge - LowerEdge - BalanceHeight - 2 * Gap);
            var upper = Caption + (cards - 2 * Caption) * 0.57f;
            theirs.Place(Margin, Edge, inner, upper, 246, endsRight: false);
            balance.Owner.At(Point.Top, 622, BalanceHeight, 0, -Edge - upper - Gap);
            mine.Place(Margin, Edge + upper + BalanceHeight + 2 * Gap, inner, cards - upper, 190, endsRight: false);
        }
        PlaceNote(width);
    }

    // beside their cards, else beside one's own; where neither leaves room, the button above leads to what was said
    void PlaceNote(float width)
    {
        note.SetActive(hasNote);
        if (!hasNote) return;
        var sideWidth = width >= WideFrom ? (width - 3 * Margin) / 2 : width - 2 * Margin;
        foreach (var side in new[] { theirs, mine })
        {
            var room = sideWidth - side.Taken - NoteGap;
            if (room < SmallestNote) continue;
            var (place, size) = (side.Owner.Transform.AnchoredPosition, Math.Min(room, LargestNote));
            note.At(Point.TopLeft, size, 0, place.X + (side.Cards.EndsRight ? sideWidth - side.Taken - NoteGap - size : side.Taken + NoteGap), place.Y - Caption - NoteFrom);
            // the note never reaches the buttons below the cloth
            words.MaxLines = Math.Clamp((int)((side.Transform.Height - Caption - NoteFrom - NoteAbove - NoteBelow + Edge) / Line), 1, MostLines);
            note.Fits(width: false);
            return;
        }
        note.SetActive(false);
    }
}
