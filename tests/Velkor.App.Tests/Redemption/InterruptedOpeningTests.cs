using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Services.Packs;
using Velkor.Testing;

namespace Velkor.App.Tests.Redemption;

/// <summary>Whenever the app is killed while a pack is opened: it is sealed and waits, or its cards are in the collection.</summary>
public sealed class InterruptedOpeningTests : IDisposable
{
    const int WelcomeCards = 5, PackCards = 5;

    readonly string folder = Directory.CreateTempSubdirectory("velkor-interrupted-").FullName;

    AppDriver Open() => new AppDriver(new AppDriverOptions { DataFolder = folder }) { WatchesCelebrations = true }.PrepareApp();

    [Theory]
    [InlineData(0)]
    [InlineData(0.05)]
    [InlineData(0.3)]
    [InlineData(1)]
    [InlineData(3)]
    public void A_pack_is_sealed_or_its_cards_are_there(double killedAfter)
    {
        using (var app = Open())
        {
            app.StartAsGuest();
            app.Until(() => app.Sees(Role.Button, "Open"));
            app.Backend.Controls.Delay("packs://pack_instances/open", TimeSpan.FromSeconds(0.2));
            app.Find(Role.Button, "Open").Press();
            app.Wait(killedAfter);
        }
        using var next = Open();
        next.Start();
        next.UntilHome();
        var profile = ProfileManager.Existing.ProfileId;
        var packs = next.Await(() => PacksService.Instance.FindPacksAsync("profile", profile))!.Count;
        var mine = new CollectibleFindRequest { Mode = CollectionMode.MY_CARDS, PageCount = 50, ProfileId = profile };
        var cards = next.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(mine))!.Sum(static card => card.OwnedCount);
        Assert.Equal(WelcomeCards + 3 * PackCards, cards + packs * PackCards);
        next.Until(() => next.Sees(Role.Button, "Open") == packs > 0);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
