using Material.Icons;
using Velkor.Core.PropertyField;
using Velkor.InspectMode;
using Velkor.UI;
using static Velkor.Collectibles.CollectibleModel;

namespace Velkor.Collectibles;

/// <summary>The back of a card: its picture, and over it the last games, for cards that take part in any.</summary>
sealed class ScoringBackView : CollectibleSubView
{
    SceneObject panel = null!;
    Button opener = null!;
    bool hasGameData;

    protected override bool IsBack => true;

    public static ScoringBackView Make(SceneObject parent)
    {
        var face = FaceSheet.Make(parent, "Back");
        face.AddLayer(Property.Image_BackNormal);
        // where the numbers of the career are printed; its button covers the line below them
        var panel = face.Ground.AddPanel("Panel", Theme.Paper.Surface, 26).Themed(Theme.Paper).Fill(52, 196, 52, 140);
        face.Values.Show(Property.Scoring_Games, panel.New("Games").Fill().Add<GameScorePanelPropertyField>())
            .Show(Property.Heat_Index, AddHeat(panel));
        var opener = face.Ground.New("Opener").At(Point.Bottom, 612, Space.Touch, 0, 28).Themed(Theme.Current)
            .AddButton("", () => face.Owner.Get<ScoringBackView>()!.Toggle(), ButtonLook.Paper, MaterialIconKind.ChartBar);
        opener.Owner.Fill();
        return face.Owner.Add(new ScoringBackView
        {
            PropertyGroup = face.Values, panel = panel, opener = opener,
            InteractionControls = [(InteractionLayer.Nested, opener)],
        });
    }

    /// <summary>How well the player does at the moment, in the upper corner.</summary>
    static HeatPropertyField AddHeat(SceneObject panel)
    {
        var place = panel.New("Heat").At(Point.TopRight, 260, Space.Three, -Space.Two, -Space.OneAndHalf);
        place.Stacked(Axis.Horizontal, Space.Half).Align = Point.Right;
        var sign = place.AddIcon(MaterialIconKind.Fire, 32);
        return place.Add(new HeatPropertyField { HeatIndexDisplayObjects = [place], HeatIndexColor = sign, HeatIndexDisplayText = place.AddText("", weight: Kit.Bold).OneLine() });
    }

    public override void Build(CollectibleModel model, CollectibleCreationData creationData)
    {
        hasGameData = model.IsScoring && model.Scores is { GameModels.Count: > 0 };
        base.Build(model, creationData);
        Show(false);
    }

    public override bool HasInteractionLayer(InteractionLayer layer) => layer == InteractionLayer.Nested ? hasGameData : base.HasInteractionLayer(layer);

    /// <summary>What cannot be pressed now would only cover the print.</summary>
    public override void EnableInteraction(InteractionLayer layer, bool enable)
    {
        base.EnableInteraction(layer, enable);
        if (layer == InteractionLayer.Nested) opener.Owner.Parent!.SetActive(enable && hasGameData);
    }

    void Toggle() => Show(!panel.ActiveSelf);

    void Show(bool isOpen)
    {
        panel.SetActive(isOpen);
        opener.SetText(I2Loc.Get(isOpen ? "Cards/CAREER" : "Cards/GAMES"));
    }
}
