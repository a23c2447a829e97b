using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>Panels that open and a show that can be skipped, to be looked at and tried out.</summary>
public static class MotionScene
{
    public static void Build(SceneObject root)
    {
        var page = root.AddScrollingPage(Space.Two);
        page.AddTitle("Motion", TypeSize.Headline);
        page.AddFoldingPanel("What is in a pack?", out var first);
        first.AddText("Five cards, one of them rare or better. Doubles can be traded, or crafted into something new.");
        page.AddFoldingPanel("Who can see my collection?", out var second, isOpen: true);
        second.AddText("Everybody, unless you say otherwise.");
        second.AddButton("Change that", () => second.AddText("Only friends, then."));
        Show(page);
    }

    static void Show(SceneObject page)
    {
        var panel = page.AddPanel();
        panel.Stacked(Axis.Vertical, Space.One, new Margins(Space.Two));
        var coins = panel.AddTitle("", TypeSize.Display, TextAlign.Centre);
        var meter = ComplexMeter.Make(panel);
        var done = panel.AddText("Set complete", color: Theme.Current.Good, align: TextAlign.Centre);
        var hop = new MotionClip().Move("", MotionProperty.Scale, new Curve<float>(1).To(1.25f, 0.15f).To(1, 0.5f, Easing.BackOut));
        var dancer = done.Owner.Add(new Animator { Graph = new AnimatorGraph().Add(new AnimatorState("still")).Add(new AnimatorState("hop", hop)) });

        var steps = page.New("Steps");
        var count = steps.Add(new SequenceActionIncrementCountTransition { TextField = coins, Duration = 1.5, Ease = Easing.CubicOut });
        var progress = steps.Add(new SequenceActionMeterProgress { Meter = meter, Duration = 1.5 });
        var both = steps.Add(new SequenceActionGroup());
        both.SetActions(count, progress);
        var end = steps.Add(new SequenceActionObjectVisibility { Objects = [done.Owner] });
        var words = steps.Add(new SequenceActionTextSetter { TextField = done, TargetText = "The award waits at home" });
        var show = steps.Add(new SequenceActionChain());
        show.SetActions(both, end, steps.Add(new SequenceActionTrigger { Callback = static () => Sounds.Play(Sound.Press) }),
            steps.Add(new SequenceActionAnimator { Animator = dancer, AnimationName = "hop" }), words);

        Prepare();
        Task? run = null;
        var buttons = page.AddRow();
        buttons.AddButton("Play", Play, ButtonLook.Main).Owner.Asks(0, flexibleWidth: 1);
        buttons.AddButton("Skip", () => show.Iterate()).Owner.Asks(0, flexibleWidth: 1);

        void Play()
        {
            if (run is { IsCompleted: false }) return;
            Prepare();
            run = show.Execute();
        }

        void Prepare()
        {
            done.Owner.SetActive(false);
            words.Init("Set complete");
            count.Init(12500);
            progress.Init(new ProgressValue(20, 20, 12));
        }
    }
}
