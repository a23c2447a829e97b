using System.Text.Json;
using Velkor.Backend.Controls;
using Velkor.Backend.Worlds;
using Velkor.Collectibles;
using Velkor.Testing;

namespace Velkor.App.Tests.Collectibles;

public sealed class CollectibleLookupTests : AppTest
{
    const string Find = "collectibles://collectible_binder/find";

    static readonly string[] ids = [.. WorldCatalogue.Of("pellan").Cards.Where(static card => !card.IsAward).Take(400).Select(static card => card.Id)];

    public CollectibleLookupTests()
    {
        App.PrepareApp().StartAsGuest();
        App.Wait(1);
        App.Backend.Controls.ClearJournal();
    }

    static CollectibleManager Manager => CollectibleManager.Existing;
    static string Me => ProfileManager.Existing.ProfileId;

    /// <summary>The ids of each find since the last time.</summary>
    List<string[]> Asked()
    {
        var found = App.Backend.Controls.Journal.Where(static entry => entry.Route == Find).Select(static entry => JsonDocument.Parse(entry.Body).RootElement.GetProperty("filter_fields").GetProperty("id").EnumerateArray().Select(static id => id.GetString()!).ToArray()).ToList();
        App.Backend.Controls.ClearJournal();
        return found;
    }

    [Fact]
    public void Only_what_is_missing_on_a_page_is_fetched()
    {
        var hundred = ids[..100];
        App.Await(() => Manager.GetCollectiblesByIdAsync(hundred[80..90], Me, "here"));
        Asked();
        var (found, count) = App.Await(() => Manager.GetCollectiblesByIdAsync(hundred, Me, "here", default, 2, 75, keepOrder: true));
        Assert.Equal(hundred[75..], found!.Keys);
        Assert.Equal(100, count);
        Assert.Equal([.. hundred[75..80], .. hundred[90..]], Assert.Single(Asked()));
    }

    [Fact]
    public void More_cards_than_are_remembered_all_come()
    {
        App.Await(() => Manager.GetCollectiblesByIdAsync(ids[..150], Me, "here"));
        var found = App.Await(() => Manager.GetCollectiblesByIdAsync(ids[..340], Me, "here"));
        Assert.Equal(ids[..340], found!.Keys);
        found = App.Await(() => Manager.GetGroupedCollectiblesByIdAsync(ids, "here"));
        Assert.Equal(ids, found!.Keys);
    }

    [Fact]
    public void What_is_asked_for_in_one_frame_is_fetched_once()
    {
        using var gone = new CancellationTokenSource();
        var both = App.Await(() => Task.WhenAll(
            Manager.GetGroupedCollectiblesByIdAsync(ids[..2], "a"), Manager.GetGroupedCollectiblesByIdAsync([ids[2], ids[1]], null), Manager.GetGroupedCollectiblesByIdAsync(ids[..1], null, new CancellationToken(true))));
        Assert.Equal([ids[0], ids[1]], both[0]!.Keys);
        Assert.Equal([ids[2], ids[1]], both[1]!.Keys);
        Assert.Null(both[2]);
        Assert.Equal(ids[..3], Assert.Single(Asked()));
    }

    [Fact]
    public void A_find_that_could_not_be_read_is_sent_once_more()
    {
        App.ExpectError("HTTP 400");
        App.Backend.Controls.Fail(Find, new RouteFailure { Status = 400, Times = 1 });
        Assert.Single(App.Await(() => Manager.GetCollectiblesByIdAsync(ids[..1], Me, null))!);
        Assert.Equal(2, Asked().Count);
    }

    [Fact]
    public void Cards_that_arrive_are_counted_anew()
    {
        Assert.Equal(0, App.Await(() => Manager.GetCollectiblesByIdAsync(ids[..1], Me, "here"))![ids[0]].OwnedCount);
        var granted = JsonMapper.Read<Velkor.Redemption.RedemptionResponseData>(App.Meanwhile(() => App.Backend.Controls.Grant(Me, $$"""{"collectibles": {"{{ids[0]}}": 2} }""")))!;
        App.Await(() => Velkor.Redemption.RedemptionAcquisitionHelper.Acquire(granted));
        Assert.Equal(2, App.Await(() => Manager.GetCollectiblesByIdAsync(ids[..1], Me, "here"))![ids[0]].OwnedCount);
    }
}
