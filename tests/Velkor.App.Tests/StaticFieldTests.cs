using System.Reflection;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class StaticFieldTests
{
    [Theory]
    [InlineData("Velkor.App")]
    [InlineData("Velkor.Engine")]
    public void No_static_field_can_change_since_all_runs_would_share_it(string assembly)
    {
        var changeable = StaticFields.FindChangeable(Assembly.Load(assembly));
        Assert.True(changeable.Count == 0, string.Join(Environment.NewLine, changeable));
    }

#pragma warning disable CS0169, CS0649, CS0414, IDE0044, IDE0052 // only the shape of these fields matters
    static class Samples
    {
        static int count;
        internal static readonly int[] numbers = [1];
        static readonly string[] table = ["a"];
        static readonly Dictionary<string, int> cache = [];
        static readonly (string Name, List<int> Places) pair;
        static readonly Holder holder = new();
        static readonly RunSlot<List<int>> slot = new();
        static readonly IReadOnlyList<string> names = ["a"];
        static readonly Color color = Color.White;
        static readonly Fixed fixedValue = new("a", null);
        const int constant = 1;
    }

    sealed class Holder { int count; }
    sealed record Fixed(string Name, Fixed? Next);

    [Fact]
    public void Changeable_fields_are_told_from_fixed_ones() =>
        Assert.Equal(["count", "numbers", "cache", "pair", "holder"], StaticFields.FindChangeable(typeof(StaticFieldTests).Assembly)
            .Where(field => field.Contains(nameof(Samples))).Select(field => field.Split(' ')[0].Split('.')[^1]));
}
