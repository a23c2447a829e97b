/*
 * Tests how an Animator walks through the states of its graph: by triggers, conditions, following
 * states and a parameter in place of time. Window builds the graph, Make puts it on an object with
 * a child named Body, and Place reads where the clips have moved that child. Events and ends of
 * states are written into one list in the order they come, and Take hands them over and empties
 * it, so each check sees only what is new since the last.
 */
using System.Numerics;

namespace Velkor.Engine.Tests;

public sealed class AnimatorTests : EngineTest
{
    readonly List<string> said = [];

    /// <summary>
    /// Setting x also puts y to 0; the tests read x alone.
    /// </summary>
    static readonly MotionProperty<SceneObject, float> Across =
        new(item => item.Transform.AnchoredPosition.X, (item, x) => item.Transform.AnchoredPosition = new Vector2(x, 0));

    /// <summary>
    /// Distances are chosen so that the place tells the time: Open moves 100 in a second, Pulse 10
    /// in 0.4 seconds, and Bar 50 over its progress. Nudge moves nothing and leaves Body where it
    /// was. The second event of Open has no text.
    /// </summary>
    static AnimatorGraph Window() => new AnimatorGraph()
        .Add(new AnimatorState("Closed"))
        .Add(new AnimatorState("Open", new MotionClip().Move("Body", Across, new Curve<float>(0).To(100, 1)).Event(0.5f, "half").Event(1)))
        .Add(new AnimatorState("Pulse", new MotionClip().Move("Body", Across, new Curve<float>(0).To(10, 0.4f)).Event(0)) { Loops = true })
        .Add(new AnimatorState("Nudge", new MotionClip(0.2f)) { Next = "Closed" })
        .Add(new AnimatorState("Bar", new MotionClip().Move("Body", Across, new Curve<float>(0).To(50, 1))) { Progress = "progress" })
        .AddFloat("progress")
        .AddBool("Visible")
        .OnTrigger("open", "Open")
        .OnTrigger("nudge", "Nudge", from: "Open")
        .When(animator => animator.GetBool("Visible"), "Pulse", fade: 0.2f);

    Animator Make(SceneObject parent, AnimatorGraph graph)
    {
        var item = parent.New("window");
        // Body has to be there before the animator is added, since clips look for their parts by
        // name.
        item.New("Body");
        var animator = item.Add(new Animator { Graph = graph });
        // An event without text would end in a space; trimmed, it reads just "event".
        animator.EventReached.Add(text => said.Add($"event {text}".Trim()));
        animator.StateEnded.Add(state => said.Add($"end of {state.Name}"));
        return animator;
    }

    static float Place(Animator animator) => animator.Owner.Find("Body")!.Transform.AnchoredPosition.X;

    string Take()
    {
        var all = string.Join(", ", said);
        said.Clear();
        return all;
    }

    [Fact]
    public void Triggers_lead_from_state_to_state_and_each_copy_moves_its_own_parts()
    {
        var graph = Window();
        var first = Make(Stage.Root, graph);
        var second = Make(Stage.Root, graph);
        Step();
        // Closed has no clip, so it is over in the first step.
        Assert.Equal("end of Closed, end of Closed", Take());
        // Nudge leads only from Open, so its trigger, though set first, waits until "open" has led
        // there. The first step enters Open and runs it for 0.05 seconds, the second goes on to
        // Nudge.
        first.SetTrigger("nudge");
        first.SetTrigger("open");
        Step(2, 0.05);
        Assert.Equal("Nudge", first.Current!.Name);
        Assert.Equal("Closed", second.Current!.Name);
        Assert.Equal(0, Place(second));
        // Nudge lasts 0.2 seconds and then hands over to Closed, which ends at once.
        Step(5, 0.05);
        Assert.Equal("end of Nudge, end of Closed", Take());
        Assert.Equal("Closed", first.Current!.Name);
        // A trigger can also be set by the number of its name.
        second.SetTrigger(new NameId("open").Value);
        Step(5, 0.125);
        Assert.Equal("event half", Take());
        Assert.Equal(0.625f, second.NormalisedTime, 4);
        Assert.Equal(62.5f, Place(second), 0.01f);
        // Still the 100 * 0.05 that Open reached before Nudge took over.
        Assert.Equal(5, Place(first), 0.01f);
        Step(3, 0.125);
        Assert.Equal("event, end of Open", Take());
        Assert.Equal(1, second.NormalisedTime);
    }

    [Fact]
    public void A_state_entered_at_its_end_says_so_in_the_next_step_though_nothing_is_drawn()
    {
        var canvas = Stage.Root.New("canvas").Add<Canvas>();
        var animator = Make(canvas.Owner, Window());
        // With the canvas off and no drawing, the animator has to be moved by the step alone.
        canvas.Enabled = false;
        Stage.Draw = null;
        Assert.True(animator.Play("Open", 1));
        // Play puts the parts in place at once but tells nothing yet. The next step tells the
        // event at the end and the end itself, not "half", which was jumped over.
        Assert.Equal(100, Place(animator));
        Assert.Equal("", Take());
        Step();
        Assert.Equal("event, end of Open", Take());
        Step(3);
        Assert.Equal("", Take());
        // A state that has ended no longer writes to its parts, so other code can move them.
        animator.Owner.Find("Body")!.Transform.AnchoredPosition = new Vector2(7, 0);
        Step();
        Assert.Equal(7, Place(animator));
        Assert.False(animator.Play("Nowhere"));
        Assert.Contains(Lines, line => line.Text.Contains("Nowhere"));
    }

    [Fact]
    public void A_condition_fades_in_from_what_is_seen_and_a_loop_counts_its_passes()
    {
        var animator = Make(Stage.Root, Window());
        animator.Play("Open", 1);
        Step();
        Take();
        animator.SetBool("Visible", true);
        Step(1, 0.1);
        // half faded from 100 to a quarter of the way to 10
        Assert.Equal(51.25f, Place(animator), 0.01f);
        Step(2, 0.1);
        // The fade of 0.2 seconds is over at 0.3, and only Pulse counts: 10 * 0.3 / 0.4.
        Assert.Equal(7.5f, Place(animator), 0.01f);
        Step(2, 0.1);
        // 0.5 seconds are 1.25 passes of 0.4. The condition is still true but does not start Pulse
        // anew, or the count would be lower.
        Assert.Equal(1.25f, animator.NormalisedTime, 3);
        Assert.Equal(2.5f, Place(animator), 0.01f);
        Assert.Equal("event, end of Pulse, event", Take());
    }

    [Fact]
    public void A_parameter_can_take_the_place_of_time()
    {
        var animator = Make(Stage.Root, Window());
        animator.Play("Bar");
        animator.SetFloat("progress", 0.5f);
        Step();
        Assert.Equal(25, Place(animator));
        animator.SetFloat("progress", 1);
        Step();
        Assert.Equal("end of Bar", Take());
        // Progress may go back after the end was told: 0.2 of 50 is 10.
        animator.SetFloat("progress", 0.2f);
        Step();
        Assert.Equal(10, Place(animator), 0.001f);
    }

    /// <summary>
    /// Switching only the component off and on keeps the state in both cases. Only putting the
    /// object itself away makes the difference.
    /// </summary>
    [Theory, InlineData(false, "Closed"), InlineData(true, "Open")]
    public void An_object_put_away_begins_anew_unless_it_keeps_its_state(bool keeps, string state)
    {
        var animator = Make(Stage.Root, Window());
        animator.KeepsStateWhileInactive = keeps;
        animator.Play("Open");
        Step(3, 0.1);
        animator.Enabled = false;
        animator.Enabled = true;
        Assert.Equal("Open", animator.Current!.Name);
        animator.Owner.SetActive(false);
        animator.Owner.SetActive(true);
        Assert.Equal(state, animator.Current!.Name);
    }

    [Fact]
    public void Misspelt_names_are_found_at_once()
    {
        var graph = new AnimatorGraph().Add(new AnimatorState("A") { Next = "B" });
        // A following state that does not exist throws as soon as the graph is given to an
        // animator. A clip part that is not found can be known only on an object, and is logged as
        // an error without throwing.
        Assert.Contains("'B'", Assert.Throws<InvalidOperationException>(() => new Animator { Graph = graph }).Message);
        var lost = new MotionClip().Move("Header/Title", MotionProperty.Color, new Curve<Color>(Color.White));
        Stage.Root.New("page").Add(new Animator { Graph = new AnimatorGraph().Add(new AnimatorState("A", lost)) });
        Assert.Contains(Lines, line => line.Severity == LogSeverity.Error && line.Text.Contains("Header/Title"));
    }
}
