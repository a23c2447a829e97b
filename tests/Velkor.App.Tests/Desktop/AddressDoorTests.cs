using Velkor.Desktop;

namespace Velkor.App.Tests.Desktop;

public sealed class AddressDoorTests : AppRunTest
{
    [Fact]
    public void The_app_that_runs_takes_addresses_over_until_it_ends()
    {
        var taken = new List<string>();
        var folder = Run.DataFolder;
        Assert.False(AddressDoor.TryHandOver(folder, "velkor://store"));
        // on a busy machine the door may take a moment to open again, as it may for a second start
        void HandOver(string address) => Assert.Contains(Enumerable.Range(0, 50), _ => AddressDoor.TryHandOver(folder, address));
        var door = AddressDoor.Open(Run, folder, taken.Add);
        HandOver("velkor://contests:details:77");
        Assert.False(AddressDoor.TryHandOver(folder, "velkor://two words"));
        Assert.False(AddressDoor.TryHandOver(folder, "velkor://" + new string('a', 5000)));
        Assert.False(AddressDoor.TryHandOver(folder + "2", "velkor://store"));
        // a start without an address only asks the window to come forward
        HandOver("");
        HandOver("velkor://missions");
        Assert.Empty(taken);
        // what came last is told just after it was acknowledged
        for (var tries = 0; tries < 20_000 && taken.Count < 3; tries++)
        {
            Thread.Sleep(5);
            Step();
        }
        Assert.Equal(["velkor://contests:details:77", "", "velkor://missions"], taken);
        Run.Dispose();
        Assert.ThrowsAny<AggregateException>(() => door.Wait(TimeSpan.FromSeconds(100)));
        Assert.False(AddressDoor.TryHandOver(folder, "velkor://store"));
    }

    [Theory]
    [InlineData("velkor://missions", true)]
    [InlineData("https://cards.example.org/?deeplink=store", true)]
    [InlineData("velkor://a\nb", false)]
    [InlineData("--scene=a://b", false)]
    [InlineData("velkor:missions", false)]
    public void Only_addresses_are_taken_for_one(string text, bool isAddress)
    {
        Assert.Equal(isAddress, AddressDoor.IsAddress(text));
        if (isAddress) Assert.Equal(text, CommandLine.Read(["--edition", "zenquo", text]).Address);
        else Assert.Null(CommandLine.Read([]).Address);
    }
}
