using Velkor.Services;

namespace Velkor.App.Tests.Net;

public sealed class ServiceCacheTests : AppRunTest
{
    sealed class Count : TimedServiceCache<int>
    {
        protected override float ExpirationTimeInSeconds => 60;
    }

    sealed class Counts : TimedServiceCache<int, string>
    {
        protected override float ExpirationTimeInSeconds => 60;
    }

    [Fact]
    public void One_value_is_clean_from_the_cleared_mark_until_it_expires()
    {
        var count = new Count();
        count.SetDirty(false);
        count.SetData(0);
        Assert.Equal((false, true), (count.HasData(), count.IsDirty()));
        count.SetData(5);
        Assert.False(count.IsDirty());
        Clock.Now += TimeSpan.FromSeconds(59);
        Assert.False(count.IsDirty());
        Clock.Now += TimeSpan.FromSeconds(1);
        Assert.Equal((true, 5), (count.IsDirty(), count.GetData()));
    }

    [Fact]
    public void Each_key_has_its_own_mark_which_outlives_its_value()
    {
        var counts = new Counts();
        counts.SetDirty("a", false);
        Assert.True(counts.IsDirty("a"));
        counts.SetData("a", 0);
        counts.SetData("b", 1);
        Assert.Equal((true, false, true), (counts.HasData("a"), counts.IsDirty("a"), counts.IsDirty("b")));
        counts.Remove("a");
        Assert.True(counts.IsDirty("a"));
        counts.SetData("a", 2);
        Assert.False(counts.IsDirty("a"));
        Clock.Now += TimeSpan.FromSeconds(60);
        Assert.True(counts.IsDirty("a"));
    }
}
