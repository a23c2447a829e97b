/*
 * Checks that a report is taken only with a known reason and about an existing profile other than
 * one's own.
 */
namespace Velkor.Backend.Tests;

public sealed class ReportTests : BackendTest
{
    [Theory]
    [InlineData("""{"profile_id": "OTHER", "reasons": ["spam", "other"], "notes": "again and again"}""", true)]
    [InlineData("""{"profile_id": "OTHER", "reasons": []}""", false)]
    [InlineData("""{"profile_id": "OTHER", "reasons": ["rude"]}""", false)]
    [InlineData("""{"profile_id": "ME", "reasons": ["spam"]}""", false)]
    [InlineData("""{"profile_id": "nobody", "reasons": ["spam"]}""", false)]
    public async Task Only_somebody_else_is_reported_and_for_a_reason(string body, bool isTaken)
    {
        // The same client becomes a guest twice, and the second sign-in replaces the first. The
        // order matters: OTHER is the profile left behind, and ME is the one that sends the
        // report.
        var other = (await Client.BecomeGuest()).Profile;
        var me = (await Client.BecomeGuest()).Profile;
        var answer = await Client.Post("users://profiles/report", body.Replace("OTHER", other).Replace("ME", me));
        Assert.Equal(isTaken, (int)answer.Http == 200);
    }
}
