using Material.Icons;
using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>Up to six things that can be done, as signs with their names. What cannot be done now stays readable.</summary>
public sealed class ActionBar : Component
{
    /// <summary>How high the bar is.</summary>
    public const float Height = 112;

    const float Widest = 760, SpinnerSize = 56, SmallestName = 17;

    readonly Dictionary<string, (Button Button, VectorIcon Icon, Label Name, MaterialIconKind Off, MaterialIconKind On)> actions = [];
    readonly Dictionary<string, SceneObject> waiting = [];

    internal static ActionBar Make(SceneObject parent)
    {
        var bar = parent.AddPanel("Actions", Theme.Current.Raised, Space.Corner, 8).Asks(height: Height).Themed(Theme.Current);
        bar.Stacked(Axis.Horizontal, 0, new Margins(Space.Half)).ExpandHeight = true;
        return bar.Add<ActionBar>();
    }

    /// <param name="term">Its name, by which it is set later.</param>
    /// <param name="whileOn">The sign while it is on, where that is another one.</param>
    public ActionBar Add(string term, MaterialIconKind icon, Action act, MaterialIconKind? whileOn = null)
    {
        var item = Owner.New(term).Asks(0, flexibleWidth: 1);
        item.Stacked(Axis.Vertical, 4, new Margins(2, Space.One, 2, Space.Half)).Align = Point.Centre;
        var sign = item.New("Sign").Asks(height: 44).AddIcon(icon);
        sign.Owner.At(Point.Centre, 44, 44);
        var name = item.AddText("", TypeSize.Small, align: TextAlign.Centre).OneLine().Localized(term);
        name.SmallestFontSize = SmallestName;
        var button = item.Pressable(act);
        button.Colors = Kit.SeenWhenTouched with { Disabled = Color.White };
        actions[term] = (button, sign, name, icon, whileOn ?? icon);
        return this;
    }

    /// <summary>Lays the bar along the lower edge of its parent; in a wide one its actions stay close together.</summary>
    public ActionBar AtFoot(float above = Space.One)
    {
        Owner.Parent!.Add(new Foot { Bar = Owner, Above = above });
        return this;
    }

    sealed class Foot : Component, ISizeWatcher
    {
        public required SceneObject Bar { get; init; }
        public required float Above { get; init; }
        protected override void OnEnable() => OnSizeChanged();
        public void OnSizeChanged() => Bar.At(Point.Bottom, Math.Min(Widest, Transform.Width - 2 * Space.One), Height, 0, Above);
    }

    /// <summary>Takes something away that is switched off for everybody, or brings it back.</summary>
    public void SetShown(string term, bool isShown) => actions[term].Button.Owner.SetActive(isShown);

    /// <summary>Says in the place of its name why something can't be done; none brings the name back.</summary>
    public void SetReason(string term, string? reason) => actions[term].Name.Localized(reason ?? term);

    /// <param name="can">Whether it can be done now.</param>
    /// <param name="isOn">Whether it is in force, as a heart that was given.</param>
    /// <param name="isWaiting">Whether a press has still to be answered.</param>
    public void Set(string term, bool can, bool isOn = false, bool isWaiting = false)
    {
        var (button, icon, name, off, on) = actions[term];
        var theme = Theme.Current;
        button.Interactable = can;
        button.Value = isOn ? "on" : "";
        icon.Path = Icons.Path(isOn ? on : off);
        icon.Color = isOn ? theme.AccentLine : can ? theme.Text : theme.QuietText;
        name.Color = can ? theme.Text : theme.QuietText;
        if (isWaiting == waiting.ContainsKey(term)) return;
        if (isWaiting) waiting[term] = icon.Owner.Parent!.AddSpinner(SpinnerSize).Owner;
        else if (waiting.Remove(term, out var spinner)) spinner.Destroy();
    }
}

public static partial class Kit
{
    /// <summary>A bar of things that can be done.</summary>
    public static ActionBar AddActions(this SceneObject parent) => ActionBar.Make(parent);
}
