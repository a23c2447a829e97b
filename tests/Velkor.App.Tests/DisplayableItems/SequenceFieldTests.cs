using Velkor.Core.PropertyField;
using Velkor.UI;

namespace Velkor.App.Tests.DisplayableItems;

public sealed class SequenceFieldTests : AppRunTest
{
    enum Key { Name }

    sealed record Thing(string Name) : IPropertyFieldModel<Key>
    {
        public object? GetPropertyFieldValue(Key key) => Name;
    }

    sealed class Slow : PropertyField
    {
        public readonly TaskCompletionSource<(bool, string?)> Shown = new();
        public override Task<(bool Success, string? Error)> SetValue(object? value) => Shown.Task;
    }

    [Fact]
    public void A_step_plays_only_when_its_model_is_seen_and_a_cancelled_one_does_not()
    {
        var (slow, played) = (Stage.Root.New("Slow").Add(new Slow()), 0);
        var step = Stage.Root.New("Step").Add(new SequenceActionPropertyFieldEvaluator<Key>
        {
            PropertyEvaluator = slow.Owner.Add<PropertyFieldEvaluatorGroup<Key>>().Show(Key.Name, slow),
            Action = slow.Owner.Add(new SequenceActionTrigger { Callback = () => played++ }),
        });
        var shown = step.Init(new Thing("a"));
        var run = step.Execute();
        Step(3);
        Assert.True(step.Iterate());
        Assert.Equal((0, false), (played, run.IsCompleted));
        slow.Shown.SetResult((false, "no picture"));
        Step(3);
        Assert.Equal(((false, "no picture"), 1, true), (shown.Result, played, run.Result));

        var second = step.Execute();
        step.Cancel();
        Step(3);
        Assert.True(second.IsCompleted);
    }
}
