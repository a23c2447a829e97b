using Material.Icons;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor;

/// <summary>An amount with its sign, which counts up or down to every new value.</summary>
public sealed class CountingLabel : Component
{
    const float Seconds = 1, Height = 56, NoteHeight = 44, Stays = 2.2f;

    Label text = null!;
    SceneObject? note;
    Routine? counting;
    int? shown;
    int written, noted;
    string? whose;

    /// <param name="thing">"coin" or "gem".</param>
    internal static CountingLabel Make(SceneObject parent, string thing, MaterialIconKind icon, string term)
    {
        var item = parent.AddPanel(term, Theme.Current.Background.WithAlpha(0.55f), Height / 2).Asks(height: Height);
        item.Stacked(Axis.Horizontal, Space.Half, new Margins(6, 0, Space.One + 2, 0));
        item.AddThing(URLs.GetPropImageUrl(thing), 44, 44, above: 2).StandIn = icon;
        var made = item.Add<CountingLabel>();
        made.text = item.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine();
        return made;
    }

    /// <summary>Makes the whole a button that leads to more. Off, it only shows the amount.</summary>
    internal Button AddGetMore(Action getMore)
    {
        var (item, ground) = (Owner, Owner.Get<Panel>()!);
        var sign = item.AddIcon(MaterialIconKind.Plus, 28, Theme.Current.AccentLine).Owner;
        var button = item.Add(new Button { Target = ground, Colors = Kit.Touched });
        button.Clicked.Add(getMore);
        button.StateChanged += (state, _) => sign.SetActive(state != ControlState.Disabled);
        item.Add<FocusRing>().Corner = Height / 2;
        item.Reaches(Height);
        return button;
    }

    public void Show(int amount)
    {
        if (shown == amount && counting is { IsRunning: true }) return;
        // what somebody else has is no gain
        var owner = ProfileManager.Instance?.ProfileId;
        var isKnown = shown is not null && owner == whose && IsRunning;
        (shown, whose) = (amount, owner);
        counting?.Stop();
        if (!isKnown || written == amount) Write(noted = amount);
        else counting = Run(async token =>
        {
            await RedemptionCelebrationManager.UntilSeen(token);
            if (amount > noted) ShowGain(amount - noted);
            noted = amount;
            await UIUtility.CountOverTime(written, amount, Seconds, value => Write((int)value), token);
        });
    }

    void Write(int amount) => text.Text = UIUtility.FormatAmount(written = amount);

    /// <summary>A small note below says how much has come.</summary>
    void ShowGain(int gained)
    {
        // it would lie under the new one, and be longer
        note.Live()?.Destroy();
        note = Owner.AddNote($"+{UIUtility.FormatAmount(gained)}", size: TypeSize.Small).Owner.Parent!;
        note.GetOrAdd<LayoutElement>().IgnoreLayout = true;
        note.At(Point.Bottom, 0, NoteHeight, 0, -NoteHeight - Space.Half).Fits(height: false);
        note.FadeTo(0, Stays, static time => time < 0.8f ? 0 : (time - 0.8f) * 5, note.Destroy);
    }
}
