using Velkor.DisplayableItems;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Customization;

/// <summary>A face among others. One that is still to be won is grey and says how.</summary>
sealed class FacePlace : Component, IChosenItem<AvatarCustomizationDefinition>
{
    public const float Height = 176;

    const float Size = 144, NoteHeight = 40;

    static readonly AvatarCreationData choosable = new() { LayerTypes = [LayerType.Selection], SelectionMode = SelectionMode.Single };

    Thing face = null!;
    Button button = null!;
    Label how = null!;
    SceneObject note = null!, ring = null!;
    DisplayableItemSelectionController<AvatarCustomizationDefinition>? choice;

    public AvatarCustomizationDefinition? Model { get; private set; }
    public DisplayableItemLayerController? LayerController { get; private set; }

    public static FacePlace Build(SceneObject cell, Action<AvatarCustomizationDefinition> pressed)
    {
        var made = cell.Add<FacePlace>();
        made.face = cell.AddThing(null, Size, Size, Point.Top, 0, -Space.Half, above: 8);
        made.face.StandIn = Material.Icons.MaterialIconKind.AccountCircleOutline;
        made.ring = cell.New("Chosen").At(Point.Top, Size + 14, Size + 14, 0, -1);
        made.ring.Add(new Panel { Color = Color.Clear, LineColor = Theme.Current.Accent, LineWidth = 8, Radius = Size / 2 + 7 });
        made.note = cell.AddPaper(PaperCut.Plain, 4).At(Point.Bottom, Size + Space.One, NoteHeight, 0, Space.Half);
        made.how = made.note.AddText("", TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold).OneLine();
        made.how.SmallestFontSize = 16;
        made.how.Owner.Fill(Space.Half, 0, Space.Half);
        made.button = cell.Pressable(() => pressed(made.Model!));
        return made;
    }

    public void Show(AvatarCustomizationDefinition shown, bool isLocked)
    {
        Model = shown;
        face.Show(isLocked && shown.IsUnknown ? null : shown.GetPropertyFieldValue(AvatarCustomizationDefinition.Property.Image_Small) as string);
        face.Grey = isLocked ? 1 : 0;
        note.SetActive(isLocked);
        how.Text = isLocked ? WaysToWin.ShortOf(shown) : "";
        button.Label = isLocked ? $"{shown.Name}, {how.Text}" : shown.Name ?? "";
    }

    public bool IsChosen { set => ring.SetActive(value); }

    /// <summary>Lets the face be one of those that are chosen together.</summary>
    public void BeChoosable(DisplayableItemSelectionController<AvatarCustomizationDefinition> controller)
    {
        var model = Model!;
        LayerController ??= DisplayableItemLayerController.Make(Owner.New("Choice").Fill(Space.Half, Space.Half, Space.Half, Space.Two));
        LayerController.Initialize(model, choosable);
        LayerController.OnSelectionChanged = (by, _) => controller.ApplySelectionChange(model.Id, by);
        (choice = controller).Register(this);
    }

    public void Clear()
    {
        if (Model is not null) choice?.Unregister(this);
        LayerController?.Cleanup();
        (choice, Model) = (null, null);
        face.Show(null);
    }
}
