using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Customization;

/// <summary>A drum of brass plates with words. The one in the middle counts; those that are still to be won are bare metal.</summary>
sealed class WordDrum : Component
{
    const float Row = 84, Plate = 72;

    static readonly Color brass = Color.Parse("#E3B04A"), steel = Color.Parse("#AEB2BE");

    IReadOnlyList<UserTitleCustomizationDefinition?> words = [];
    SnapScrollView drum = null!;

    /// <summary>Told with the word that has come into the middle; none for no word.</summary>
    public Signal<UserTitleCustomizationDefinition?> Turned { get; } = new();

    public static WordDrum Make(SceneObject parent, string term)
    {
        var item = parent.New(term).Asks(0, 0, 1, 1);
        var made = item.Add<WordDrum>();
        item.AddQuietText("", align: TextAlign.Centre).OneLine().Localized(term);
        item.Children[0].Top(44);
        var area = item.New("Words").Fill(top: 48);
        made.drum = ScrollView.Make(area, Axis.Vertical, new SnapScrollView
        {
            Direction = Axis.Vertical, CellLength = static _ => Row, Coasts = true, SnapTime = 0.16f, BuildCell = BuildPlate, Fill = made.Fill,
            Placed = static (cell, from) =>
            {
                var scale = 1 - 0.14f * Math.Min(1, MathF.Abs(from));
                cell.Transform.Scale = new(scale, scale, 1);
            },
        });
        var frame = area.New("Chosen").At(Point.Left, 0, Row);
        (frame.Transform.AnchorMin, frame.Transform.AnchorMax, frame.Transform.SizeDelta) = (new(0, 0.5f), new(1, 0.5f), new(0, Row));
        var line = frame.Add(new Panel { Color = Color.Clear, LineColor = Theme.Current.Accent, LineWidth = 6, Radius = 14 });
        made.drum.Owner.Add(new WheelFocus { Band = area.AddPanel("Focus", Color.Clear, 14).Fill().Get<Panel>()! });
        made.drum.CellSelected.Add(index => made.Turned.Invoke(index < 0 ? null : made.words[index]));
        return made;
    }

    static void BuildPlate(SceneObject cell)
    {
        var plate = cell.AddFoilStrip(brass).At(Point.Left, 0, Plate);
        (plate.Transform.AnchorMin, plate.Transform.AnchorMax, plate.Transform.SizeDelta) = (new(0, 0.5f), new(1, 0.5f), new(-Space.One, Plate));
        plate.Transform.AnchoredPosition = new(Space.Half, 0);
        var word = plate.AddTitle("", 38, TextAlign.Centre).OneLine();
        word.SmallestFontSize = 20;
        word.Owner.Fill(Space.Half, 0, Space.Half);
    }

    void Fill(SceneObject cell, int index)
    {
        var word = words[index];
        var isMine = word is null || CustomizationManager.Existing.Own.Has(word);
        cell.GetBelow<FoilStrip>()!.Color = isMine ? brass : steel;
        cell.GetBelow<Label>()!.Text = word is null ? I2Loc.Get("ProfileMenu/NO_WORD") : isMine || !word.IsUnknown ? word.Name ?? "" : "????";
    }

    /// <param name="chosen">The id of the word that stands in the middle.</param>
    public void Show(IEnumerable<UserTitleCustomizationDefinition> all, string? chosen)
    {
        words = [null, .. all];
        drum.Init(words.Count, Math.Max(0, words.ToList().FindIndex(word => word is not null && word.Id == chosen)), isRing: true);
    }
}
