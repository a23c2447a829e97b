namespace Velkor.App.Tests.Harness;

public sealed class PlainWorkTests : AppRunTest
{
    [Fact]
    public void A_test_ends_also_while_an_answer_waits_for_the_next_frame()
    {
        var isGone = false;
        _ = Ask();
        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref isGone), TimeSpan.FromSeconds(100)));
        // the answer is queued right after
        Thread.Sleep(20);

        async Task Ask()
        {
            await Run.Outside.Run(() => Volatile.Write(ref isGone, true));
            Assert.Fail("No frame came.");
        }
    }
}
