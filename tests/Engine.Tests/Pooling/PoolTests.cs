/*
 * Checks pooling at three levels: Pool for objects of one factory, ScenePoolingService for a pool
 * per named template, and CollectionPoolingService for lists. Each test returns an object, asks
 * again and compares references, which tells reuse from creation. The rule behind them all is that
 * nothing is ever handed to two users.
 */
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Tests.Pooling;

public sealed class PoolTests
{
    [Fact]
    public void Objects_come_back_as_they_were_and_are_returned_once()
    {
        using var test = new TestStage();
        var layer = test.Add(new SceneObject());
        var pool = new Pool<SceneObject>(test.Add(new SceneObject()), () => new());
        var pellet = pool.Take(layer);
        // The pool must not reset it: the name is still there after the next Take.
        pellet.Name = "coin";

        pool.Return(pellet);
        Assert.Throws<InvalidOperationException>(() => pool.Return(pellet));
        // A returned object is disabled and has left the layer it was used in.
        Assert.Equal((false, 0), (pellet.IsEnabled, layer.Children.Count));

        Assert.Same(pellet, pool.Take(layer));
        Assert.Equal(("coin", true, layer), (pellet.Name, pellet.IsEnabled, pellet.Parent));
        Assert.NotSame(pellet, pool.Take(layer));
    }

    [Fact]
    public void Each_template_has_a_pool_whose_disposal_spares_the_objects_in_use()
    {
        using var test = new TestStage();
        var templates = new Templates();
        templates.Register("spark", () => new() { Name = "spark" });
        var pools = test.Add(new ScenePoolingService(templates));
        var first = pools.GetOrCreateObject("spark");
        pools.ReturnToPool("spark", first);
        Assert.Equal("spark_Pool", first.Parent!.Name);

        // The template's object isn't an IUpdated. The refused request must not use up the pooled
        // object either, as the next line gets it.
        Assert.Throws<InvalidOperationException>(() => pools.GetOrCreateObject<IUpdated>("spark"));
        Assert.Same(first, pools.GetOrCreateObject("spark"));
        var second = pools.GetOrCreateObject("spark");
        pools.ReturnToPool("spark", second);
        // At this point second lies in the pool and first is in use, so only second may be
        // destroyed.
        pools.DisposePoolForAssetReference("spark");
        // Its pool is gone, and the late return has to leave the object enabled.
        pools.ReturnToPool("spark", first);
        Assert.True(first.IsEnabled);
        Assert.True(second.IsDestroyed);
    }

    [Fact]
    public void A_recycled_collection_comes_back_empty_and_is_never_shared()
    {
        var pools = new CollectionPoolingService();
        var list = pools.GetOrCreateList<int>();
        list.Add(7);
        pools.Recycle(list);
        // If this passed, the list would be in the pool twice and reach two users.
        Assert.Throws<InvalidOperationException>(() => pools.Recycle(list));

        Assert.Same(list, pools.GetOrCreateList<int>());
        Assert.Empty(list);
        Assert.NotSame(list, pools.GetOrCreateList<int>());
    }
}
