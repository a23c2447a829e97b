using Material.Icons;
using Velkor.Engine.Text;

namespace Velkor.UI;

public static partial class Kit
{
    const float RimWidth = 3;
    internal const float OffAlpha = 0.8f;

    /// <summary>A button with a text of the app, which follows its language.</summary>
    public static Button AddAction(this SceneObject parent, string term, Action clicked, ButtonLook look = ButtonLook.Plain, MaterialIconKind? icon = null) =>
        parent.AddButton("", clicked, look, icon).Localized(term);

    public static Button AddButton(this SceneObject parent, string text, Action clicked, ButtonLook look = ButtonLook.Plain, MaterialIconKind? icon = null)
    {
        var item = parent.AddPanel("Button").Asks(height: Space.Touch + Space.Half);
        var row = item.Stacked(Axis.Horizontal, Space.One, new Margins(Space.Two, 0));
        row.Align = Point.Centre;
        row.ControlHeight = true;
        var sign = icon is { } kind ? item.AddIcon(kind, 40) : null;
        var label = item.AddText(text, TypeSize.Body, align: TextAlign.Centre, weight: Bold).OneLine();
        label.SmallestFontSize = TypeSize.Small;
        var button = Pressable(item, () => Sounds.Play(Sound.Press), offAlpha: 1);
        button.Clicked.Add(clicked);
        if (look == ButtonLook.Quiet) button.Colors = SeenWhenTouched with { Disabled = Color.White };
        var dress = item.Add(new ButtonDress { Theme = Theme.Of(parent), Look = look, Label = label, Sign = sign });
        button.StateChanged += (state, _) => dress.Show(state == ControlState.Disabled);
        dress.Show(false);
        return button;
    }

    /// <summary>Lets a button call, or no longer.</summary>
    public static void SetLook(this Button button, ButtonLook look)
    {
        if (button.Owner.Get<ButtonDress>() is not { } dress || dress.Look == look) return;
        dress.Look = look;
        dress.Show(!button.IsInteractable);
    }

    /// <summary>Gives the symbol of a button a colour of its own while it can be pressed.</summary>
    public static void SetSignColor(this Button button, Color color)
    {
        var dress = button.Owner.Get<ButtonDress>()!;
        dress.SignColor = color;
        dress.Show(!button.IsInteractable);
    }

    sealed class ButtonDress : Component
    {
        public required Theme Theme { get; init; }
        public required ButtonLook Look { get; set; }
        public required Label Label { get; init; }
        public required VectorIcon? Sign { get; init; }
        public Color? SignColor { get; set; }

        // what is off is an empty frame: it no longer calls, and can still be read
        public void Show(bool isOff)
        {
            var (ground, ink) = Colors(Theme, Look);
            var (rim, rimWidth) = Rim(Theme, Look);
            var panel = Owner.Get<Panel>()!;
            (panel.Color, panel.LineColor, panel.LineWidth) = isOff ? (Color.Clear, Theme.Line, 2) : (ground, rim, rimWidth);
            panel.Shadow = isOff || Look == ButtonLook.Quiet ? 0 : 5;
            Label.Color = isOff ? Theme.QuietText.WithAlpha(OffAlpha) : ink;
            Sign?.Color = isOff ? Label.Color : SignColor ?? ink;
        }
    }

    /// <summary>Changes what is written on a button.</summary>
    public static void SetText(this Button button, string? text) => button.Owner.GetBelow<Label>(withInactive: true)?.Markup = text ?? "";

    /// <summary>What is switched off fades as a whole, so its ground needs no tint of its own.</summary>
    internal static readonly StateColors Touched = new() { Hovered = new(1.15f, 1.15f, 1.15f), Selected = new(1.15f, 1.15f, 1.15f), Disabled = Color.White };

    /// <summary>The ground shows only while the pointer is over it.</summary>
    internal static readonly StateColors SeenWhenTouched = new()
    {
        Normal = Color.Clear, Hovered = Color.White.WithAlpha(0.7f), Selected = Color.White.WithAlpha(0.7f), Disabled = Color.Clear,
    };

    /// <summary>A button that is only a symbol. Its name is for those who cannot see it, and for the hint under the pointer.</summary>
    public static Button AddIconButton(this SceneObject parent, MaterialIconKind icon, string name, Action clicked, Color? color = null, float size = 48)
    {
        var item = parent.AddPanel("Icon button", Theme.Of(parent).Raised, Space.Touch / 2).Sized(Space.Touch, Space.Touch).Asks(Space.Touch, Space.Touch);
        item.AddIcon(icon, size, color).Owner.At(Point.Centre, size, size);
        var button = Pressable(item, clicked, offAlpha: 0.4f);
        button.Label = name;
        button.Colors = SeenWhenTouched;
        // many stand at the edge of the window: the ring is seen whole there too
        (button.Owner.Get<FocusRing>()!.Corner, button.Owner.Get<FocusRing>()!.Inset) = (Space.Touch / 2, Space.Half);
        return button;
    }

    /// <summary>Turns an object with a look into a button.</summary>
    /// <param name="offAlpha">How much is seen of it while it is switched off. Words must still be readable.</param>
    public static Button Pressable(this SceneObject item, Action clicked, float offAlpha = OffAlpha) => item.Pressable<Button>(clicked, offAlpha);

    internal static T Pressable<T>(this SceneObject item, Action clicked, float offAlpha = OffAlpha) where T : Button, new()
    {
        var graphic = item.Get<Graphic>() ?? item.Add(new Panel { Color = Color.Clear });
        graphic.CatchesPointer = true;
        var button = item.Add<T>();
        button.Target = graphic;
        button.Colors = Touched;
        button.Clicked.Add(clicked);
        var whole = item.Add<Group>();
        button.StateChanged += (state, _) => whole.Alpha = state == ControlState.Disabled ? offAlpha : 1;
        GivesWay(item, button);
        item.Add<FocusRing>();
        return button;
    }

    /// <summary>Each press counts, however quickly they follow, as on a plus sign.</summary>
    public static Button TakingEveryPress(this Button button)
    {
        button.TakesEveryPress = true;
        return button;
    }

    static void GivesWay(SceneObject item, Button button)
    {
        var isDown = false;
        button.StateChanged += (state, _) =>
        {
            if (isDown == (state == ControlState.Pressed)) return;
            isDown = !isDown;
            item.ScaleTo(isDown ? 0.97f : 1, isDown ? 0.06f : 0.18f);
        };
    }

    /// <summary>Lets fingers press a little beside what is seen, where that is lower than a finger.</summary>
    /// <param name="above">How far up at most, where the words above can be pressed, too.</param>
    internal static void Reaches(this SceneObject item, float height, float above = Space.Touch)
    {
        var beyond = (Space.Touch - height) / 2;
        var room = item.New("Room").Fill(0, -Math.Min(beyond, above), 0, -beyond);
        room.Add<LayoutElement>().IgnoreLayout = true;
        room.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
    }

    /// <summary>On paper what calls is framed in ink, and any other choice more softly.</summary>
    static (Color Color, float Width) Rim(Theme theme, ButtonLook look) => look switch
    {
        ButtonLook.Quiet => (Color.Clear, 0),
        _ when theme.Rim.A == 0 => (Color.Clear, 0),
        ButtonLook.Main or ButtonLook.Danger => (theme.Rim, RimWidth),
        _ => (theme.Line, 2),
    };

    static (Color Ground, Color Ink) Colors(Theme theme, ButtonLook look) => look switch
    {
        ButtonLook.Main => (theme.Accent, theme.OnAccent),
        ButtonLook.Danger => (theme.Bad, theme.OnBad),
        ButtonLook.Paper => (Theme.Paper.Background, Theme.Paper.Text),
        ButtonLook.Quiet => (theme.Raised, theme.QuietText),
        _ => (theme.Raised, theme.Text),
    };
}
