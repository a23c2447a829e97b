/*
 * Tests property fields, which take one value each and show it, and the evaluator group that reads
 * the values from a model by key and passes them to its fields. The constructor gives each test a
 * fresh view with a label and an empty group. Field puts a field on an object of its own below
 * that view, and Show evaluates a whole Thing at once. The later tests set fields directly,
 * without the group, to check tables, triggers and split texts.
 */
using Velkor.Core.Art;
using Velkor.Core.PropertyField;
using Velkor.Engine;

namespace Velkor.App.Tests.DisplayableItems;

public sealed class PropertyFieldTests : AppRunTest
{
    enum Key { Name, Count, IsNew }

    /// <summary>
    /// The values are plain objects, so that a test can leave one out or hand over the wrong type.
    /// </summary>
    sealed record Thing(object? Name, object? Count = null, object? IsNew = null) : IPropertyFieldModel<Key>
    {
        public object? GetPropertyFieldValue(Key key) => key switch { Key.Name => Name, Key.Count => Count, _ => IsNew };
    }

    sealed class Slow : PropertyField
    {
        /// <summary>
        /// The test completes this by hand, so the binding stays unfinished for as long as it
        /// needs.
        /// </summary>
        public readonly TaskCompletionSource<(bool, string?)> Shown = new();
        public override Task<(bool Success, string? Error)> SetValue(object? value) => Shown.Task;
    }

    readonly SceneObject view;
    readonly Label label;
    readonly PropertyFieldEvaluatorGroup<Key> group;

    public PropertyFieldTests()
    {
        view = Stage.Root.New("View");
        label = view.New("Label").Add<Label>();
        group = view.Add<PropertyFieldEvaluatorGroup<Key>>();
    }

    /// <summary>
    /// Each field gets its own object, so hiding the owner of one field does not touch the others.
    /// </summary>
    T Field<T>(T field) where T : PropertyField => view.New(typeof(T).Name).Add(field);

    (bool Success, string? Error) Show(Thing? thing) => group.Evaluate(thing).Result;

    [Fact]
    public void A_group_shows_a_whole_model_and_takes_what_is_absent()
    {
        var (news, marked) = (view.New("News"), view.New("Marked"));
        group.Show(Key.Name, Field(new TextPropertyField { TextField = label }))
            .Show(Key.IsNew, Field(new ObjectTogglePropertyField { ShowIfTrue = [news], ShowIfFalse = [marked] }))
            .Show(Key.Name, Field(new ColorSetterPropertyField { ColorSetters = [new([label], Alpha: 1)] }));
        Assert.Equal((true, null), Show(new Thing("#F008", null, true)));
        Assert.Equal(("#F008", true, false, new Color(1, 0, 0, 1)), (label.Text, news.ActiveSelf, marked.ActiveSelf, label.Color));
        // An absent value is no failure: the text becomes empty, and a missing truth value counts
        // as false.
        Assert.Equal((true, null), Show(new Thing(null)));
        Assert.Equal(("", false, true), (label.Text, news.ActiveSelf, marked.ActiveSelf));
        Assert.True(group.FinishedLoading);
    }

    [Fact]
    public void What_fails_is_told_together_and_what_only_warns_is_not()
    {
        group.Show(Key.Count, Field(new NumericObjectTogglePropertyField { Evaluation = new(ComparisonType.LessThan, 3), ToggleObjects = [] }))
            .Show(Key.Count, Field(new MeterProgressPropertyField { MeterProgressAction = null! }))
            .Show(Key.Name, Field(new TextStringMapPropertyField { Text = label }));
        // The error holds what the fields for Count report about the text "3". The unknown key for
        // Name leaves only a line in the log and is no part of it.
        Assert.Equal((false, "Invalid data type, Value is not a ProgressValue!"), Show(new Thing("unknown", "3")));
        Assert.Contains(Lines, line => line.Text.Contains("could not setup Name property because failed to find key [unknown]", StringComparison.Ordinal));
        // A missing model fails as a whole, unlike a model whose values are null.
        Assert.False(Show(null).Success);
    }

    [Fact]
    public void Cleaning_up_ends_what_is_still_being_bound()
    {
        var slow = Field(new Slow());
        group.Show(Key.Name, slow);
        var showing = group.Evaluate(new Thing("a"));
        group.Cleanup();
        // The field reports success only after the cleanup. The group must still answer
        // "Cancelled" and not count as loaded, or an old binding could pass for a current one.
        slow.Shown.SetResult((true, null));
        Step(2);
        Assert.Equal((false, "Cancelled"), showing.Result);
        Assert.False(group.FinishedLoading);
    }

    /// <summary>
    /// Equality has a tolerance: 0.019 away from 10 still passes, 0.03 does not. NaN counts as not
    /// equal, and the limit itself passes "greater than or equal" but not "less than".
    /// </summary>
    [Theory]
    [InlineData(ComparisonType.IsEqual, 10.019f, true)]
    [InlineData(ComparisonType.IsEqual, 10.03f, false)]
    [InlineData(ComparisonType.NotEqual, float.NaN, true)]
    [InlineData(ComparisonType.GreaterThanOrEqual, 10, true)]
    [InlineData(ComparisonType.LessThan, 10, false)]
    public void Numbers_are_compared(ComparisonType comparison, float number, bool passes) =>
        Assert.Equal(passes, new PropertyFieldNumericObject(comparison, 10).Evaluate(number));

    [Fact]
    public void A_trigger_for_a_hidden_view_waits_until_it_is_seen()
    {
        var animator = view.New("Animated").Add<Animator>();
        animator.Graph = new AnimatorGraph().Add(new AnimatorState("Still")).Add(new AnimatorState("Moved")).OnTrigger("Go", "Moved").OnTrigger("Rest", "Still");
        var field = Field(new AnimatorTriggerPropertyField { Animator = animator, Lookup = new KeyTable<string>().With("x", "Go") });
        // Only the field is hidden; the animator sits on another object and stays active. It is
        // therefore the field that holds the trigger back, although SetValue reports success at
        // once.
        field.Owner.SetActive(false);
        Assert.Equal((true, null), field.SetValue("x").Result);
        Step(2);
        Assert.Equal("Still", animator.Current?.Name);
        field.Owner.SetActive(true);
        Step(2);
        Assert.Equal("Moved", animator.Current?.Name);
        // An unknown key without a default is a failure, but one without a message.
        Assert.Equal((false, null), field.SetValue("unknown").Result);

        // others wait until somebody presses
        var later = new AnimatorTriggerGroup(animator);
        // The key puts both triggers into the group without playing them. Play counts from zero,
        // so 1 is "Rest", which leads from "Moved" back to "Still".
        _ = Field(new AnimatorTriggerGroupMapPropertyField { AnimatorTriggerGroup = later, Lookup = new KeyTable<IReadOnlyList<NameId>>().With("x", ["Go", "Rest"]) }).SetValue("x");
        Step(2);
        Assert.Equal("Moved", animator.Current?.Name);
        later.Play(1);
        Step(2);
        Assert.Equal("Still", animator.Current?.Name);
    }

    [Fact]
    public void Tables_choose_by_key_and_have_a_default()
    {
        var (level, other) = (view.New("Level").Add(new Velkor.UI.Enhanceable()), view.New("Other").Add<Label>());
        var fields = new PropertyField[]
        {
            Field(new GraphicColorMapPropertyField { Graphics = [label], DefaultColor = Color.Black, Lookup = new KeyTable<Color>().With("gold", Color.White) }),
            Field(new EnhanceableValueMapPropertyField { Enhanceable = level, DefaultValue = 0.25f, Lookup = new KeyTable<float>().With("gold", 1) }),
            Field(new TextStringMapPropertyField { Text = other, DefaultValue = "Paper", Lookup = new KeyTable<string>().With("gold", "Gold") }),
        };
        (Color, float, string) Shown(object? key)
        {
            // A key outside the table, and null too, must succeed here, because each of these
            // fields has a default.
            Assert.All(fields, field => Assert.Equal((true, null), field.SetValue(key).Result));
            return (label.Color, level.Level, other.Text);
        }
        Assert.Equal((Color.White, 1, "Gold"), Shown("gold"));
        Assert.Equal((Color.Black, 0.25f, "Paper"), Shown("silver"));
        // Gold is set again so that the defaults for null are seen to be applied and are not left
        // over from silver.
        Assert.Equal((Color.White, 1, "Gold"), Shown("gold"));
        Assert.Equal((Color.Black, 0.25f, "Paper"), Shown(null));
    }

    [Fact]
    public void Texts_are_cut_into_pieces()
    {
        var (first, second) = (view.New("First").Add<Label>(), view.New("Second").Add<Label>());
        var splitter = Field(new TextSplitterPropertyField { Delimeter = ", ", TextFields = [first, second] });
        // There are three pieces for two labels, so "Edith" is dropped.
        _ = splitter.SetValue("Ada, Grace, Edith");
        _ = splitter.SetValue("Nour");
        // A shorter text leaves the remaining labels alone: the second still shows "Grace" from
        // before.
        Assert.Equal(("Nour", "Grace"), (first.Text, second.Text));

        var words = Field(new TextTemplatePropertyField { Template = static parent => parent.New("Word").Add<Label>() });
        _ = words.SetValue("one two three");
        _ = words.SetValue("four");
        // The three labels made for the longer text are reused. "four" goes into the first, and
        // the others are hidden with their old words instead of being removed.
        Assert.Equal([("four", true), ("two", false), ("three", false)], words.Owner.Children.Select(static word => (word.Get<Label>()!.Text, word.ActiveSelf)));
    }
}
