using Material.Icons;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Notifications;

/// <summary>One banner: a ticket with the thing that it is about. Only the one in front counts down and answers.</summary>
sealed class ToasterItemView : Component, IAnimated
{
    public const float Width = 702, Height = 116;
    const float CrossSide = 52, SmallestWords = 18, Leaves = 0.3f, FallsBy = -60;

    float displayTime, left;
    Arc ring = null!;
    Group whole = null!;

    public required IToaster Toaster { get; init; }

    /// <summary>Whether its time runs.</summary>
    public bool IsTimeRunning { get; set; }
    public bool IsInFront { get; private set; }

    public Signal<ToasterItemView> Pressed { get; } = new();
    public Signal<ToasterItemView> Closed { get; } = new();
    public Signal<ToasterItemView> RanOut { get; } = new();

    public static ToasterItemView Make(SceneObject pile, IToaster toaster)
    {
        var item = pile.New("Toaster").Fill();
        var made = item.Add(new ToasterItemView { Toaster = toaster });
        made.whole = item.Add<Group>();
        made.whole.Interactable = false;
        var ticket = item.AddPaper(PaperCut.Ticket, above: 14).Fill();
        ticket.Get<Paper>()!.CatchesPointer = true;
        ticket.AddThing(URLs.GetPropImageUrl(PropOf(toaster.Icon)), 108, 108, Point.Left, 14, 16, turn: -6, above: 6);
        var words = ticket.New("Words").Fill(148, Space.One, 124, Space.One);
        var column = words.Stacked(Axis.Vertical, 2);
        column.Align = Point.Left;
        if (toaster.Title != "")
        {
            var title = words.AddTitle(toaster.Title, TypeSize.Body).OneLine();
            // what has happened stands at the end, behind a name
            (title.SmallestFontSize, title.MaxLines) = (SmallestWords, 2);
        }
        if (toaster.Body != "") words.AddText(toaster.Body, TypeSize.Small).OneLine().SmallestFontSize = SmallestWords;
        if (toaster.Deeplink != "")
        {
            // what lies behind it must not shine through
            var button = ticket.Pressable(() => made.Pressed.Invoke(made), offAlpha: 1);
            button.Label = $"{toaster.Title} {toaster.Body}".Trim();
            button.Colors = null;
        }
        made.AddCross(ticket);
        return made;
    }

    /// <summary>The tab of the pile that clears it.</summary>
    public static Button AddTab(SceneObject pile, Action clicked)
    {
        var tab = pile.AddPaper(above: 8).At(Point.TopRight, 168, Space.Touch, -24, 156);
        tab.AddText("", TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold).OneLine().Localized("Notifications/CLEAR_ALL").Owner.Fill(0, Space.One, 0, Space.Half);
        return tab.Pressable(clicked);
    }

    static string PropOf(ToasterData.IconType icon) => icon switch
    {
        ToasterData.IconType.CampaignTierComplete => "box",
        ToasterData.IconType.CampaignRequirementComplete => "stamps",
        _ => "mail",
    };

    void AddCross(SceneObject ticket)
    {
        var theme = Theme.Of(ticket);
        var place = ticket.New("Close").At(Point.Right, Space.Touch, Space.Touch, -Space.One);
        ring = place.New("Time").At(Point.Centre, CrossSide, CrossSide).Add(new Arc { Width = 4, Color = theme.QuietText });
        place.AddIcon(MaterialIconKind.Close, 28, theme.Text).Owner.At(Point.Centre, 28, 28);
        place.Pressable(() => Closed.Invoke(this)).Label = I2Loc.Get("Common/CLOSE");
    }

    /// <summary>This one is in front now.</summary>
    public void Activate(float seconds, bool isTimeRunning)
    {
        (IsInFront, IsTimeRunning, displayTime, left) = (true, isTimeRunning, seconds, seconds);
        whole.Interactable = true;
    }

    public void Animate(float seconds)
    {
        if (!IsTimeRunning || left <= 0 || ToasterController.IsCovered) return;
        left -= seconds;
        ring.Sweep = 360 * Math.Max(0, left) / displayTime;
        if (left <= 0) RanOut.Invoke(this);
    }

    /// <summary>Slides away and is gone.</summary>
    public void Leave()
    {
        IsTimeRunning = false;
        whole.Interactable = whole.BlocksPointer = false;
        Owner.FadeTo(0, Leaves, Easing.CubicIn, Owner.Destroy);
        Owner.MoveTo(Owner.Transform.AnchoredPosition + new System.Numerics.Vector2(0, FallsBy), Leaves, Easing.CubicIn);
    }
}
