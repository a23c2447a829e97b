namespace Velkor;

/// <summary>The scenes of the app by name. Each can be opened alone.</summary>
public static class AppScenes
{
    /// <summary>The scene that the app begins with.</summary>
    public const string Start = "Start";

    public static void Register(Stage stage) => stage.Scenes.Register(Start, BuildStart);

    static void BuildStart(SceneObject scene)
    {
        var ground = scene.New("ground").Fill().Add<Panel>();
        (ground.Color, ground.LowerColor) = (Color.Parse("#1B2233"), Color.Parse("#0C0F18"));
        var card = scene.New("card").At(Point.Centre, 368, 512).Add<Panel>();
        (card.Color, card.LowerColor, card.Radius, card.Shadow) = (Color.Parse("#F2B544"), Color.Parse("#C9622B"), 32, 24);
    }
}
