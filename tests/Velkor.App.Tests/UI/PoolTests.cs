using System.Numerics;
using Velkor.Engine;
using Velkor.Pooling;

namespace Velkor.App.Tests;

public sealed class PoolTests : AppRunTest
{
    [Fact]
    public void A_lower_maximum_deletes_the_oldest_of_each_tag_in_turn()
    {
        var pool = new ObjectPool<string, char>();
        string[] all = ["A1", "A2", "A3", "B1", "B2"];
        foreach (var item in all) Assert.True(pool.AddAndAcquireObject(item, item[0]));
        foreach (var item in all) Assert.True(pool.ReleaseObject(item));
        pool.MaxCount = 2;
        Assert.Equal("A3", pool.TryAcquireObject('A'));
        Assert.Null(pool.TryAcquireObject('A'));
        Assert.Equal("B2", pool.TryAcquireObject('B'));
    }

    [Fact]
    public void A_pool_full_of_idle_things_refuses_more_until_one_is_taken()
    {
        var pool = new ObjectPool<string, int>(2);
        foreach (var item in new[] { "one", "two", "three" }) Assert.True(pool.AddAndAcquireObject(item, 0));
        Assert.False(pool.AddAndAcquireObject("two", 1));
        Assert.True(pool.ReleaseObject("one") && pool.ReleaseObject("two"));
        Assert.False(pool.ReleaseObject("two"));
        Assert.False(pool.DeleteObject("two"));
        Assert.False(pool.ReleaseObject("three"));
        Assert.False(pool.AddAndAcquireObject("three", 0));
        Assert.Equal("one", pool.TryAcquireObject(0));
        Assert.True(pool.AddAndAcquireObject("three", 0));
        pool.MaxCount = -5;
        Assert.Equal((0, 0), (pool.Count, pool.MaxCount));
    }

    [Fact]
    public void What_comes_back_stands_as_it_was_handed_in_and_what_was_destroyed_is_passed_over()
    {
        var (idle, stage) = (Stage.Root.New("Idle"), Stage.Root.New("In use"));
        var pool = new KeltaObjectPool<int>(idle);
        var (first, second) = (stage.New("First"), stage.New("Second").At(Point.Centre, 10, 10, 3, 4));
        foreach (var item in new[] { first, second }) pool.AddAndAcquireObject(item, 7);
        second.Transform.Scale = new Vector3(2);
        second.Transform.AnchoredPosition = new Vector2(50);
        Assert.True(pool.ReleaseObject(first) && pool.ReleaseObject(second));
        Assert.Equal((idle, false, new Vector2(3, 4), Vector3.One),
            (second.Parent, second.ActiveSelf, second.Transform.AnchoredPosition, second.Transform.Scale));

        first.DestroyNow();
        Assert.Same(second, pool.TryAcquireObject(stage, 7));
        Assert.Equal((stage, true, 0), (second.Parent, second.ActiveSelf, pool.Count));
        second.DestroyNow();
        Assert.False(pool.ReleaseObject(second));
        Assert.Null(pool.TryAcquireObject(stage, 7));
    }

    [Fact]
    public void Copies_of_a_template_are_lent_kept_and_destroyed_beyond_the_maximum()
    {
        var (storage, place) = (Stage.Root.New("Storage"), Stage.Root.New("Place"));
        var pool = Stage.Root.New("Pool").Add(new SceneObjectPool { Storage = storage, Template = Stage.Root.Template("Row", _ => { }), InitialPoolCount = 2, MaxPoolCount = 2 });
        Assert.All(storage.Children, copy => Assert.False(copy.ActiveSelf));
        var lent = Enumerable.Range(0, 3).Select(_ => pool.GetSceneObject(place)).ToList();
        Assert.Equal((0, 3), (pool.Count, place.Children.Count));
        lent.ForEach(pool.ReturnToPool);
        Step();
        Assert.Equal((2, 2, 0), (pool.Count, storage.Children.Count, place.Children.Count));
        storage.Children[0].DestroyNow();
        pool.ReturnToPool(pool.GetSceneObject(place));
        Assert.Equal(1, pool.Count);
    }
}
