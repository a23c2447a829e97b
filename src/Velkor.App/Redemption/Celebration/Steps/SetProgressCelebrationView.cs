using System.Numerics;
using Material.Icons;
using Velkor.Engine.Text;
using Velkor.SetCollection;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>One version of a set: a place for each card of it, cream where it was owned, lime where it was won just now, and how many there are.</summary>
sealed class SetProgressCelebrationView : Component
{
    const int MostPlaces = 28;
    const float PlaceShape = 1.38f, RowHeight = 214, RowGap = Space.One;

    readonly List<Panel> places = [];
    VariantProgressModel model = null!;
    Label count = null!;
    Label? percent;
    int shown;

    static SetProgressCelebrationView Make(SceneObject item, VariantProgressModel model) =>
        item.Add(new SetProgressCelebrationView { model = model, shown = model.PreviousOwnedCount });

    public static SetProgressCelebrationView MakeLarge(SceneObject parent, VariantProgressModel model)
    {
        var item = parent.New("Progress").Fill(top: -Space.Six, bottom: Space.Six);
        var view = Make(item, model);
        item.AddThing(URLs.GetSetCollectionImageUrl(model.SetImage), 590, 369, Point.Centre, 0, 250, -2, 26);
        item.AddTitle(model.SetName, 60, TextAlign.Centre).OneLine().Owner.At(Point.Centre, 686, 74, 0, -10);
        item.AddText(NameOf(model), align: TextAlign.Centre).OneLine().Owner.At(Point.Centre, 686, 44, 0, -64);
        view.AddPlaces(item.New("Places").At(Point.Centre, 686, 190, 0, -206));
        var line = item.AddRow(Space.One, name: "Count").At(Point.Centre, 686, 60, 0, -350);
        line.Get<StackGroup>()!.Align = Point.Centre;
        view.count = line.AddTitle("", TypeSize.Headline);
        view.percent = line.AddQuietText("", TypeSize.Body);
        if (MayLeave) item.AddButton(I2Loc.Get("Rewards/VIEW_SET"), view.OnClick).Owner.At(Point.Centre, 320, 88, 0, -444);
        view.Say();
        return view;
    }

    /// <summary>Makes one of several that lie below each other; all of them can be scrolled when they are many.</summary>
    public static Func<VariantProgressModel, SetProgressCelebrationView> MakeRows(SceneObject parent, int number)
    {
        parent.AddTitle(I2Loc.Get("Rewards/YOUR_SETS"), TypeSize.Display, TextAlign.Centre).Owner.Top(96, 150);
        var height = number * (RowHeight + RowGap) - RowGap;
        var area = parent.New("Versions").At(Point.Centre, 686, Math.Min(height, 780), 0, -20);
        var content = area.Scrolls().Content!;
        content.Transform.SetHeight(height);
        var made = 0;
        return model => MakeRow(content.AddPanel("Version", Theme.Current.Surface.WithAlpha(0.8f)).Top(RowHeight, made++ * (RowHeight + RowGap)), model);
    }

    static SetProgressCelebrationView MakeRow(SceneObject row, VariantProgressModel model)
    {
        var view = Make(row, model);
        row.AddThing(URLs.GetSetCollectionImageUrl(model.SetImage), 170, 106, Point.TopLeft, 18, -18, -4);
        var name = row.AddTitle(model.SetName).OneLine();
        name.SmallestFontSize = TypeSize.Small;
        name.Owner.Top(46, 22, 208, 226);
        row.AddQuietText(NameOf(model)).OneLine().Owner.Top(36, 74, 208, 96);
        view.count = row.AddTitle("", TypeSize.Title, TextAlign.Right);
        view.count.Owner.At(Point.TopRight, 130, 46, -96, -22);
        // whoever goes on with presses in the middle of the window must not end up in a set
        if (MayLeave) row.AddIconButton(MaterialIconKind.ChevronRight, $"{model.SetName}, {NameOf(model)}", view.OnClick).Owner.At(Point.TopRight, Space.Touch, Space.Touch, -4, -20);
        view.AddPlaces(row.New("Places").Bottom(70, 14, Space.OneAndHalf, Space.OneAndHalf));
        view.Say();
        return view;
    }

    static string NameOf(VariantProgressModel model) => $"{model.GetPropertyFieldValue(VariantProgressModel.Property.Name_WaveVariant)}";

    // more cards than these would be too small to be told apart: the number is enough
    void AddPlaces(SceneObject area)
    {
        if (model.TotalCount is 0 or > MostPlaces) return;
        var rows = area.Transform.SizeDelta.Y > 100 && model.TotalCount > 12 ? 2 : 1;
        var perRow = (model.TotalCount + rows - 1) / rows;
        var width = area.Transform.SizeDelta.X > 0 ? area.Transform.SizeDelta.X : 686 + area.Transform.SizeDelta.X;
        var step = Math.Min(Math.Min(72, width / perRow), area.Transform.SizeDelta.Y / rows / PlaceShape + 8);
        var size = new Vector2(step * 0.82f, step * 0.82f * PlaceShape);
        for (var i = 0; i < model.TotalCount; i++)
        {
            var (row, column) = (i / perRow, i % perRow);
            var inRow = Math.Min(perRow, model.TotalCount - row * perRow);
            var place = area.New("Place").At(Point.Centre, size.X, size.Y, (column - (inRow - 1) / 2f) * step, ((rows - 1) / 2f - row) * (size.Y + step * 0.18f));
            places.Add(place.Add(new Panel { Radius = size.X * 0.12f, Color = Color.White.WithAlpha(0.1f), LineColor = Color.White.WithAlpha(0.35f), LineWidth = 2 }));
            if (i < model.PreviousOwnedCount) Fill(i, Theme.Paper.Background, 4);
        }
    }

    void Fill(int at, Color color, float shadow)
    {
        (places[at].Color, places[at].LineWidth, places[at].Shadow) = (color, 0, shadow);
    }

    /// <summary>One more card drops into its place. False when all are there.</summary>
    public bool Rise()
    {
        if (shown >= model.CurrentOwnedCount) return false;
        if (shown < places.Count)
        {
            Fill(shown, Theme.Current.Accent, 10);
            places[shown].Owner.GrowFrom(1.9f, 0.24f);
        }
        shown++;
        Say();
        return true;
    }

    void Say()
    {
        count.Text = $"{shown} / {model.TotalCount}";
        percent?.Text = I2Loc.Get("Sets/PERCENT_COMPLETE", (shown * 100.0 / Math.Max(1, model.TotalCount)).ToString("0.#", CultureUtility.Current));
    }

    void OnClick() => Open(model);

    internal static bool MayLeave => RedemptionCelebrationManager.Instance is not { LockSequenceFlow: true };

    /// <summary>Leaves the celebration for the set.</summary>
    public static void Open(VariantProgressModel model)
    {
        const string Clicked = "store.purchase.clicked_view_set_progress";
        RedemptionCelebrationManager.Instance?.ForceComplete();
        SetCollectionManager.OpenSetDetails(model.SetId, model.WaveId, model.VariantId);
        AnalyticsManager.Instance?.Track(
            Clicked, "set_id", model.SetId, "set_name", model.SetName, "variant_name", model.VariantName, "variant_id", model.VariantId);
    }
}
