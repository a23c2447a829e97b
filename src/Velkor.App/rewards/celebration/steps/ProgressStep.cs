using System.Numerics;
using Velkor.Collections;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>How far the new cards have brought the versions of a set: one after the other, with a place for each card of it.</summary>
sealed class ProgressStep : CelebrationStep
{
    const int MostPlaces = 28;

    readonly List<VariantProgressModel> models = [];

    public required SetProgressTracker SetTracker { get; init; }

    public override async Task<bool> Prepare(CancellationToken token)
    {
        var found = await SetTracker.GetExecuteTask().WaitAsync(token);
        models.AddRange(found.SelectMany(static set => set.VariantData).Where(static model => model.ProgressChange > 0));
        return models.Count > 0;
    }

    public override async Task Play(CancellationToken token)
    {
        foreach (var model in models)
        {
            if (model.IsComplete) AnalyticsManager.Instance?.TrackEventMetadata("store.purchase.completed_set", "set_id", model.SetId, "set_name", model.SetName);
            if (model.IsComplete) AnalyticsManager.Instance?.TrackEvent("store.purchase.completed_set");
            var page = Owner.New("Progress").Fill();
            Room.Shine(Color.Parse("#FFB870").WithAlpha(0.4f));
            await Show(page, model, token);
            await Press(token);
            page.Destroy();
        }
    }

    async Task Show(SceneObject page, VariantProgressModel model, CancellationToken token)
    {
        var picture = page.AddPicture("Set");
        picture.Owner.At(Point.Centre, 590, 369, 0, 250);
        picture.Owner.Transform.EulerDegrees = new Vector3(0, 0, -2);
        picture.Show(URLs.GetSetCollectionImageUrl(model.SetImage));
        page.AddTitle(model.SetName, 60, TextAlign.Centre).OneLine().Owner.At(Point.Centre, 690, 70, 0, -10);
        page.AddText($"{model.GetPropertyFieldValue(VariantProgressModel.Property.Name_WaveVariant)}", align: TextAlign.Centre).OneLine().Owner.At(Point.Centre, 690, 44, 0, -64);
        var places = model.TotalCount <= MostPlaces ? Places(page, model.TotalCount) : [];
        var count = page.AddTitle("", TypeSize.Headline, TextAlign.Centre);
        count.Owner.At(Point.Centre, 690, 60, 0, -350);
        page.AddButton(I2Loc.Get("Rewards/VIEW_SET"), () => Open(model)).Owner.At(Point.Centre, 300, 88, 0, -450);
        for (var i = 0; i < Math.Min(places.Count, model.PreviousOwnedCount); i++) places[i].Color = Theme.Paper.Background;
        count.Text = $"{model.PreviousOwnedCount} / {model.TotalCount}";
        for (var i = model.PreviousOwnedCount; i < model.CurrentOwnedCount; i++)
        {
            await Pause(0.2, token);
            count.Text = $"{i + 1} / {model.TotalCount}";
            if (i >= places.Count) continue;
            places[i].Color = Theme.Current.Accent;
            places[i].Transform.Scale = new Vector3(1.9f, 1.9f, 1);
            places[i].Owner.ScaleTo(1, 0.24f, Easing.BackOut);
        }
    }

    static List<Panel> Places(SceneObject page, int total)
    {
        var places = new List<Panel>();
        var perRow = total <= 12 ? total : (total + 1) / 2;
        for (var i = 0; i < total; i++)
        {
            var (row, column) = (i / perRow, i % perRow);
            var inRow = Math.Min(perRow, total - row * perRow);
            var step = Math.Min(72, 686f / perRow);
            places.Add(page.New("Place").At(Point.Centre, step - 14, (step - 14) * 1.38f, (column - (inRow - 1) / 2f) * step, -160 - row * 94)
                .Add(new Panel { Color = Color.White.WithAlpha(0.1f), Radius = 7, LineColor = Color.White.WithAlpha(0.35f), LineWidth = 2 }));
        }
        return places;
    }

    static void Open(VariantProgressModel model)
    {
        RedemptionCelebrationManager.Instance?.ForceComplete();
        Navigator.Open(LayoutDefinitions.GetSetDetailScreen(new SetDetailInitializationData(model.SetId, model.WaveId, model.VariantId)));
        AnalyticsManager.Instance?.TrackEventMetadata("store.purchase.clicked_view_set_progress",
            "set_id", model.SetId, "set_name", model.SetName, "variant_name", model.VariantName, "variant_id", model.VariantId);
        AnalyticsManager.Instance?.TrackEvent("store.purchase.clicked_view_set_progress");
    }
}
