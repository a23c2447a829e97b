using Velkor.Collectibles;
using Velkor.Contests;

namespace Velkor.App.Tests.Contests;

/// <summary>What can be changed in a lineup, and what it costs.</summary>
public sealed class LineupRulesTests : AppRunTest
{
    /// <param name="lineup">The cards in the slots, a letter each; a dot is an empty one.</param>
    LineupDraft Draft(string status, int? limit, int used, string lineup, double startsIn = 3600, bool isSettled = false) => new(new JoinedLineup(new JoinedContestInfo(new ContestInstanceDTO
    {
        SwapCount = used,
        Initialized = isSettled,
        ContestDefinition = new ContestDefinitionDTO
        {
            Status = status, MaxSwapCount = limit, ContestStart = Run.Clock.GetUtcNow().UtcDateTime.AddSeconds(startsIn),
            ContestEntrySlots = [.. lineup.Select(static (_, place) => new ContestSlotDTO(place + 1, null, null))],
        },
        CurrentLineup = new LineupDTO(lineup.Index().Where(static slot => slot.Item != '.')
            .ToDictionary(static slot => $"player {slot.Item}", static slot => new LineupPlayerDTO("", "", new() { [$"{slot.Item}"] = [slot.Index + 1] }))),
    }), lineup.Where(static card => card != '.').Distinct().ToDictionary(static card => $"{card}", Card)));

    static CollectibleModel Card(char name) => new(new UnopenableCollectibleDefinitionDTO { Id = $"{name}", Options = new OptionsDTO { ExternalKey = $"player {name}" } }, "");

    static void PutUp(LineupDraft draft, string lineup)
    {
        for (var slot = 0; slot < lineup.Length; slot++) draft[slot] = lineup[slot] == '.' ? null : Card(lineup[slot]);
    }

    [Theory]
    [InlineData("enrolling", 3, 0, "AB..", "CDEF", 3, true)]    // before the start nothing costs a swap
    [InlineData("in_progress", 3, 1, "AB..", "BA..", 2, true)]  // who changes places is not new
    [InlineData("in_progress", 3, 1, "AB..", "ABCD", 0, true)]
    [InlineData("in_progress", 3, 2, "AB..", "ACD.", -1, true)]
    [InlineData("in_progress", 3, 0, "....", "ABCD", 3, true)]  // the first lineup is free, also when it comes late
    [InlineData("in_progress", 3, 3, "AB..", "AC..", -1, false)]
    [InlineData("in_progress", null, 9, "AB..", "CDEF", null, true)]
    [InlineData("scoring", null, 0, "AB..", "CDEF", null, false)]
    [InlineData("enrolling", 0, 0, "AB..", "CD..", 0, true)]
    [InlineData("in_progress", 0, 0, "AB..", "ABC.", 0, false)] // quick play: what stands there at the start stays
    [InlineData("in_progress", 0, 0, "....", "ABC.", 0, true)]
    public void Swaps_are_counted_as_the_rules_say(string status, int? limit, int used, string lineup, string wanted, int? left, bool canConfirm)
    {
        var draft = Draft(status, limit, used, lineup);
        Assert.False(draft.HasChanges);
        PutUp(draft, wanted);
        Assert.Equal((left, canConfirm), (draft.RemainingSwapCount, draft.CanConfirm));
    }

    [Fact]
    public void The_next_slot_is_the_next_empty_one_as_long_as_there_are_swaps()
    {
        var draft = Draft("enrolling", 3, 0, "A.B.");
        Assert.Equal((1, 3, 1), (draft.NextAfter(0), draft.NextAfter(1), draft.NextAfter(3)));
        PutUp(draft, "ACBD");
        Assert.Null(draft.NextAfter(3));
        draft = Draft("in_progress", 2, 1, "A...");
        PutUp(draft, "AB..");
        Assert.Null(draft.NextAfter(1));
        Assert.False(draft.CanFill(2));
        Assert.True(draft.CanClear(1));
    }

    [Fact]
    public void Who_was_taken_out_can_come_back_when_all_swaps_are_planned()
    {
        var draft = Draft("in_progress", 1, 0, "ABC");
        PutUp(draft, "DB.");
        Assert.Equal((0, true), (draft.RemainingSwapCount, draft.CanFill(2)));
        Assert.False(draft.CanFill(1));
        PutUp(draft, "DBC");
        Assert.Equal((0, true), (draft.RemainingSwapCount, draft.CanConfirm));
    }

    [Fact]
    public void The_start_closes_a_lineup_without_a_word_from_the_server()
    {
        Assert.True(Draft("enrolling", 0, 0, "A", startsIn: 0.2).CanClear(0));
        Assert.False(Draft("enrolling", 0, 0, "A", startsIn: 0.05).CanClear(0));
        Assert.True(Draft("enrolling", 0, 0, ".", startsIn: 0.05).CanFill(0));
        // whoever comes late puts up all at once
        foreach (var (limit, empty) in new[] { (0, 2), (3, 0) })
        {
            var late = Draft("in_progress", limit, 0, "...");
            PutUp(late, "A..");
            Assert.Equal(empty, late.EmptyForGood);
        }
    }
}
