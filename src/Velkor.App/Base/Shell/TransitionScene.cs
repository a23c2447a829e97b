using Velkor.UI;

namespace Velkor;

static class TransitionScene
{
    public static void Build(SceneObject scene)
    {
        scene.Add<Canvas>().Order = Layer.Transition;
        var cover = scene.New("Fade").Fill();
        // the same table as below the screens: nothing goes through the dark
        var ground = cover.New(TransitionAnimation.Ground).Fill();
        ground.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        ground.AddWood();
        cover.Add<Group>().Alpha = 0;
        cover.Add<Animator>().Graph = TransitionAnimation.Fade();
        scene.Add<TransitionManager>().Transitions.Add(cover.Add<TransitionAnimation>());
    }
}
