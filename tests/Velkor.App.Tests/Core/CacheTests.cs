namespace Velkor.App.Tests;

public sealed class CacheTests : AppRunTest
{
    void Pass(double seconds) => Clock.Now += TimeSpan.FromSeconds(seconds);

    [Fact]
    public void Values_expire_and_can_be_asked_to_last()
    {
        var cache = new Cache<string, int>(expirationInterval: 10) { ["a"] = 1 };
        Pass(9.5);
        Assert.True(cache.TryGetValue("a", out var value));
        Assert.Equal(1, value);
        Assert.False(cache.TryGetValue("a", out _, minimumRemainingExpiration: 1));
        cache["b"] = 2;
        Pass(1);
        Assert.False(cache.ContainsKey("a"));
        Assert.Equal((0, 2), (cache["a"], cache.Count));
        Assert.True(cache.ContainsKey(key => key is "a" or "b"));
        Assert.False(cache.TryGetValue(key => key is "a" or "b", out _));
        cache.ExpirationInterval = null;
        Assert.Equal(1, cache["a"]);
    }

    [Fact]
    public void A_full_cache_drops_down_to_leave_its_slack()
    {
        var cache = new Cache<int, int>(maxCount: 3, maxCountDelta: 2);
        for (var i = 1; i <= 4; i++, Pass(1)) cache.Add(i, i);
        Assert.Equal(4, cache.Count);
        cache.Add(5, 5);
        Assert.Equal([3, 4, 5], Enumerable.Range(1, 5).Where(key => cache.ContainsKey(key)));
    }

    [Fact]
    public void Expired_entries_go_before_those_long_unused()
    {
        var cache = new Cache<string, int>(expirationInterval: 10, maxCount: 2);
        cache.Add("a", 1);
        Pass(6);
        cache.Add("b", 2);
        Pass(1);
        Assert.Equal(1, cache["a"]);
        cache.Add("c", 3);
        Assert.True(cache.ContainsKey("a"));
        Assert.False(cache.ContainsKey("b"));
        Pass(5);
        Assert.Equal(0, cache["a"]);
        cache.Add("d", 4);
        Assert.True(cache.ContainsKey("c") && cache.ContainsKey("d"));
    }
}
