using System.Numerics;
using Velkor.Engine;

namespace Velkor.App.Tests;

public sealed class ObjectHelperTests : AppRunTest
{
    [Serializable]
    class Offer
    {
        public string? Note;
        public Dictionary<string, Card> Cards = [];
        public Card[] Order = [];
        public Offer? Answer;
        public (Card Card, DateTime Since) Best;
        [NonSerialized] public Action? Changed;
    }

    [Serializable]
    sealed record Card(string Name) { public List<int> Numbers { get; } = [1, 2]; }

    [Serializable]
    sealed class Counter : Offer { public Component? Shown; }

    sealed class Unmarked;

    [Fact]
    public void A_deep_copy_shares_nothing_and_keeps_its_shape()
    {
        var owl = new Card("Owl");
        var source = new Offer { Note = "?", Cards = { ["owl"] = owl }, Order = [owl, new("Fox")], Best = (owl, DateTime.UnixEpoch), Changed = () => { } };
        source.Answer = source;
        var copy = Clone.DeepClone(source)!;
        Assert.NotSame(owl, copy.Cards["owl"]);
        Assert.Same(copy.Cards["owl"], copy.Order[0]);
        Assert.Same(copy.Order[0], copy.Best.Card);
        Assert.Same(copy, copy.Answer);
        Assert.Null(copy.Changed);
        Assert.Equal(("?", "Fox", DateTime.UnixEpoch), (copy.Note, copy.Order[1].Name, copy.Best.Since));
        copy.Order[0].Numbers.Add(3);
        copy.Cards["new"] = owl;
        Assert.Equal([1, 2], owl.Numbers);
        Assert.Single(source.Cards);
    }

    [Fact]
    public void Only_what_is_marked_is_copied()
    {
        Assert.Null(Clone.DeepClone<Offer>(null));
        Assert.StartsWith("The type must be serializable.", Assert.Throws<ArgumentException>(() => Clone.DeepClone<Unmarked>(null)).Message);
        Assert.Throws<ArgumentException>(() => Clone.DeepClone(new Counter { Shown = Stage.Root.New("Item").Add<Panel>() }));
    }

    [Fact]
    public void Nothing_is_told_from_something()
    {
        Assert.True(((string?)null).IsNullOrDefault());
        Assert.True(0f.IsNullOrDefault());
        Assert.True(((object)0).IsNullOrDefault());
        Assert.True(default((List<int>?, List<int>?)).IsNullOrDefault());
        Assert.False("".IsNullOrDefault());
        Assert.False(((object)2.5).IsNullOrDefault());
        Assert.False(((int?)0).IsNullOrDefault());
    }

    [Fact]
    public void Places_are_counted_from_the_first_that_fits()
    {
        IEnumerable<string> words = ["a", "B", "b"];
        Assert.Equal(2, words.IndexOf("b"));
        Assert.Equal(1, words.IndexOf("b", StringComparer.OrdinalIgnoreCase));
        Assert.Equal(1, words.IndexOf(word => word != "a"));
        Assert.Equal(-1, words.IndexOf("c"));
    }

    [Fact]
    public void Parts_that_a_builder_forgot_are_named()
    {
        var panel = Stage.Root.New("Item").Add<Panel>();
        Label? title = null;
        Assert.False(panel.Check(title));
        Assert.True(panel.Check(panel));
        Assert.True(panel.Check(0));
        Assert.Equal("Panel has invalid 'title' value", Assert.Single(Lines, line => line.Severity == LogSeverity.Warning).Text);
        Assert.Equal("{}", ListExtensions.ToJsonString(null));
        Assert.Equal("""{"own_card":true}""", ListExtensions.ToJsonString(new { OwnCard = true }));
    }

    [Fact]
    public void Points_are_projected_onto_the_plane_before_the_eye()
    {
        var item = Stage.Root.New("Item").Transform;
        item.SetSize(0, 0);
        item.AnchorMin = item.AnchorMax = Vector2.Zero;
        var plane = new Vector3(0, 0, 10);
        var (centre, corners) = item.GetProjectedBounds(Vector3.Zero, plane, [new(-1, -2, 5), new(4, 6, 20), new(9, 9, -1)]);
        Assert.True(VectorTools.IsAproximately(new Vector3(-2, -4, 10), corners[0]));
        Assert.True(VectorTools.IsAproximately(new Vector3(2, 3, 10), corners[2]));
        Assert.True(VectorTools.IsAproximately(new Vector3(0, -0.5f, 10), centre));
        Assert.All(item.GetProjectedBounds(Vector3.Zero, plane, []).Corners, corner => Assert.Equal(plane, corner));
        Assert.Equal((new Vector3(-1, -2, 0), new Vector3(3, 2, 5)), item.GetOffset([new(-1, 2, 5), new(3, -2, 0)]));
    }
}
