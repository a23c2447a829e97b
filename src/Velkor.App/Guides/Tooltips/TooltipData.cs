using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Guides;

/// <summary>A button of a tip. Whatever it does, the tip goes.</summary>
public sealed record TooltipButtonData(string Term, Action? OnClick = null, ButtonLook Look = ButtonLook.Plain);

/// <summary>What a tip consists of, from above to below. Its words are terms, in the language of the moment in which it is shown.</summary>
public sealed class TooltipData
{
    /// <summary>Each makes one part in a column, whose words stand as the tip's do unless the part says otherwise.</summary>
    readonly List<Action<SceneObject, TextAlign>> blocks = [];

    public List<TooltipButtonData> Buttons { get; } = [];

    /// <summary>The address of the picture of what it is about. It lies over the edge of a leaf of its own.</summary>
    public string? Thing { get; init; }

    /// <summary>A title and a text; the title's term has "_TITLE" behind that of the text.</summary>
    public static TooltipData Of(string term, string? thing = null) => new TooltipData { Thing = thing }.AddTitle(term + "_TITLE").AddBody(term);

    public TooltipData AddTitle(string term, TextAlign? align = null) => Add((column, usual) => column.AddTitle(I2Loc.Get(term), align: align ?? usual));

    /// <param name="parameters">Terms that stand in the places of the text.</param>
    public TooltipData AddBody(string term, TextAlign? align = null, params string[] parameters) => Add((column, usual) =>
        column.AddText("", align: align ?? usual).Markup = I2Loc.Get(term, [.. parameters.Select(static parameter => I2Loc.Get(parameter))]));

    /// <summary>A picture with words beside it, or below it where all stands in the middle.</summary>
    public TooltipData AddImage(string? address, string titleTerm = "", string bodyTerm = "", TextAlign align = TextAlign.Left) => Add((column, _) =>
    {
        const float size = 120;
        var isMiddle = align == TextAlign.Centre;
        var place = isMiddle ? column.AddColumn(name: "Image") : column.AddRow(Space.OneAndHalf, name: "Image");
        var thing = (isMiddle ? place.New("Place").Asks(height: size) : place).AddThing(address, size, size);
        if (isMiddle) thing.Owner.At(Point.Centre, size, size);
        var words = place.AddColumn(Space.Half, name: "Words").Asks(0, flexibleWidth: 1);
        words.AddText("", align: align, weight: Kit.Bold).ShowOrHide(titleTerm == "" ? null : I2Loc.Get(titleTerm));
        words.AddText("", align: align).ShowOrHide(bodyTerm == "" ? null : I2Loc.Get(bodyTerm));
        if (align == TextAlign.Right) thing.Owner.MoveToFront();
    });

    public TooltipData AddDivider() => Add(static (column, _) => column.AddLine());

    public TooltipData AddButton(TooltipButtonData button)
    {
        Buttons.Add(button);
        return this;
    }

    /// <summary>Anything else.</summary>
    public TooltipData Add(Action<SceneObject> build) => Add((column, _) => build(column));

    TooltipData Add(Action<SceneObject, TextAlign> block)
    {
        blocks.Add(block);
        return this;
    }

    internal void Build(SceneObject column, TextAlign align)
    {
        foreach (var build in blocks) build(column, align);
    }
}

[Flags]
public enum CloseMode
{
    TapAnywhere = 1,
    /// <summary>With a button of its own.</summary>
    Button = 2,
    Timed = 4,
    /// <summary>By a press on what the tip is about; all else can't be pressed.</summary>
    ForceInteraction = 8,
}

/// <summary>What takes a tip away.</summary>
public sealed record TooltipDisplaySettings(CloseMode CloseModes = CloseMode.Button)
{
    /// <summary>In seconds, where time closes it.</summary>
    public double DisplayTime { get; init; }

    public string CloseTerm { get; init; } = "Guides/CLOSE";

    public bool CloseModeEnabled(CloseMode mode) => CloseModes.HasFlag(mode);
}
