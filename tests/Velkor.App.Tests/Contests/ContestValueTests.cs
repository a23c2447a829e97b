using System.Globalization;
using Velkor.Contests;
using Velkor.Settings;

namespace Velkor.App.Tests.Contests;

public sealed class ContestValueTests : AppRunTest
{
    [Theory]
    [InlineData("100 200 300", 0, 0)]
    [InlineData("100 200 300", 100, 33)]
    [InlineData("100 200 300", 150, 50)]
    [InlineData("100 200 300", 450, 100)]
    [InlineData("200", 50, 25)]
    [InlineData("0 100", 0, 50)]
    public void Each_milestone_ends_an_equal_part_of_the_way(string thresholds, int points, int percent) =>
        Assert.Equal(percent, (int)Math.Round(100 * MilestoneWay.ShareOf([.. thresholds.Split(' ').Select(int.Parse)], points)));

    /// <summary>Where evenings last until midnight, on a Wednesday in summer.</summary>
    [Theory]
    [InlineData("2026-07-15 18:00", "2026-07-15 22:00", "Today 20:00 – 00:00")]
    [InlineData("2026-07-17 18:00", "2026-07-19 21:00", "Fri\u00A020:00\u00A0– Sun\u00A023:00")]
    [InlineData("2026-06-19 18:00", "2026-06-21 22:00", "June 19 – June 21")]
    [InlineData("2025-07-15 18:00", "2025-07-15 22:00", "15 Jul 2025 20:00 – 00:00")]
    public void Times_say_which_day_is_meant(string start, string end, string expected)
    {
        (Clock.Now, Clock.Zone) = (new DateTimeOffset(2026, 7, 15, 9, 0, 0, TimeSpan.Zero), TimeZoneInfo.CreateCustomTimeZone("test", TimeSpan.FromHours(2), "test", "test"));
        Assert.Equal(expected, ContestTexts.Span(DateTime.Parse(start, CultureInfo.InvariantCulture), DateTime.Parse(end, CultureInfo.InvariantCulture)));
    }

    /// <summary>Seasons of the configuration, what was saved, and what is on, the newest first.</summary>
    [Theory]
    [InlineData("[1, 2, 3]", null, "3+ 2- 1-")]
    [InlineData("[1, 2, 3]", """[{"Key": 1, "Value": true}, {"Key": 2, "Value": true}]""", "3+ 2+ 1+")]
    [InlineData("[1, 2, 3]", """[{"Key": 1, "Value": false}, {"Key": 2, "Value": false}]""", "3- 2- 1-")]
    [InlineData("[1, 2]", """[{"Key": 1, "Value": false}]""", "2- 1-")]
    [InlineData("[1, 2, 3]", """[{"Key": 1, "Value": true}, {"Key": 2, "Value": false}, {"Key": 9, "Value": true}]""", "3+ 2- 1+")]
    [InlineData("[1, 2, 3]", "broken", "3- 2- 1-")]
    [InlineData("[]", """[{"Key": 1, "Value": true}]""", "")]
    public void Chosen_seasons_outlive_new_ones(string known, string? saved, string expected)
    {
        Settings($"[Config]\nContestSeasonFilter = {known}");
        if (saved is not null) AppSettings.JoinedContestsSeasonsFilter.p_Value = saved;
        var choice = JoinedContestsChoice.Load();
        Assert.Equal(expected, string.Join(' ', choice.Seasons.Select(static season => $"{season.Season}{(season.IsOn ? '+' : '-')}")));
        choice.Save();
        Assert.Equal(choice.Seasons, JoinedContestsChoice.Load().Seasons);
    }

    [Fact]
    public void A_choice_of_an_older_version_is_taken_over()
    {
        new PlayerPrefRecord<int>("JOINED_CONTESTS_FILTER_TYPE").p_Value = (int)JoinedContestsInfoFilterType.COMPLETED;
        Assert.Equal(JoinedContestsInfoFilterType.COMPLETED, JoinedContestsChoice.Load().Type);
        Assert.Equal(JoinedContestsInfoFilterType.COMPLETED, JoinedContestsChoice.Load().Type);
    }
}
