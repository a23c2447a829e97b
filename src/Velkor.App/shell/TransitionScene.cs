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
