using Velkor.UI;

namespace Velkor;

static class TransitionScene
{
    public static void Build(SceneObject scene)
    {
        scene.Add<Canvas>().Order = Layer.Transition;
        var cover = scene.New("Fade").Fill();
        var ground = cover.New(TransitionAnimation.Ground).Fill().Add<Panel>();
        (ground.Color, ground.CatchesPointer) = (Theme.Current.Background, true);
        cover.Add<Group>().Alpha = 0;
        cover.Add<Animator>().Graph = TransitionAnimation.Fade();
        scene.Add<TransitionManager>().Transitions.Add(cover.Add<TransitionAnimation>());
    }
}

/// <summary>What covers what: the order of the canvases that lie above the screens.</summary>
public static class Layer
{
    public const int NavigationMenu = 10, Splash = 20, SignIn = 30, Tooltips = 40, Transition = 50, Toasters = 60, Popups = 70, Loading = 80,
        Browser = 90, Maintenance = 100, ForcedUpdate = 110, Debugger = 120;
}
