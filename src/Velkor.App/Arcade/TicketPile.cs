using System.Numerics;
using Velkor.UI;

namespace Velkor.Arcade;

/// <summary>The tickets of somebody, and the empty places for those that are still to come.</summary>
sealed class TicketPile : Component
{
    const float Size = 124, Step = 46;

    readonly List<Thing> tickets = [];
    Label count = null!, earned = null!;
    TimerView next = null!;

    public static TicketPile Make(SceneObject parent)
    {
        var item = parent.New("Tickets");
        var made = item.Add<TicketPile>();
        var words = item.AddRow(Space.One, name: "Words").Bottom(40);
        words.Get<StackGroup>()!.Align = Point.Left;
        made.count = words.AddText("", weight: Kit.Bold).OneLine();
        made.earned = words.AddText("", weight: Kit.Bold).OneLine();
        made.earned.Color = Theme.Current.Accent;
        made.next = words.AddQuietText("").OneLine().Owner.Add<TimerView>();
        return made;
    }

    /// <param name="due">Told when the next ticket should be there.</param>
    public void Show(ArcadeState state, Action? due)
    {
        while (tickets.Count < state.MaxTickets)
            tickets.Add(Owner.AddThing(URLs.GetPropImageUrl("ticket"), Size, Size, Point.TopLeft, tickets.Count * Step - 8, tickets.Count % 2 * -6 + 12, tickets.Count * 4 - 8, 6));
        for (var i = 0; i < tickets.Count; i++) tickets[i].Grey = i < state.NumberTickets ? 0 : 1;
        count.Text = $"{state.NumberTickets} / {state.MaxTickets}";
        earned.Text = $"+{UIUtility.FormatAmount(state.EarnedTickets)}";
        earned.Owner.SetActive(state.EarnedTickets > 0);
        var isWaiting = !state.TicketsFull && state.Wallet.Tickets!.NextUpdateTs > default(DateTime);
        next.Owner.SetActive(isWaiting);
        if (!isWaiting) next.StopCountdown();
        else next.StartTimer(state.Wallet.Tickets!.NextUpdateTs, I2Loc.Get("Arcade/NEXT_IN"), completedCb: due);
    }

    /// <summary>Shows what is missing: the empty places shake.</summary>
    public void Shake() => Run(async token =>
    {
        if (Kit.WantsCalm) return;
        const float Way = 9, Once = 0.05f;
        var missing = tickets.FindAll(static ticket => ticket.Grey > 0).ConvertAll(static ticket => (ticket.Owner, Home: ticket.Transform.AnchoredPosition));
        foreach (var way in new[] { Way, -Way, Way, -Way, 0 })
        {
            foreach (var (ticket, home) in missing) ticket.MoveTo(home + new Vector2(way, 0), Once);
            await Wait.Seconds(Once, token);
        }
    });
}
