/*
 * Sends one object through a pool and back, checking that it keeps its state, is disabled and
 * detached while pooled, and is refused when returned twice.
 */
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Tests.Scene;

public sealed class PoolTests
{
    [Fact]
    public void Objects_come_back_as_they_were_and_are_returned_once()
    {
        using var test = new TestStage();
        var layer = test.Add(new SceneObject());
        var pool = new Pool<SceneObject>(test.Add(new SceneObject()), () => new());
        var pellet = pool.Take(layer);
        pellet.Name = "coin";

        pool.Return(pellet);
        Assert.Throws<InvalidOperationException>(() => pool.Return(pellet));
        Assert.Equal((false, 0), (pellet.IsEnabled, layer.Children.Count));

        Assert.Same(pellet, pool.Take(layer));
        Assert.Equal(("coin", true, layer), (pellet.Name, pellet.IsEnabled, pellet.Parent));
        // The only returned object is out again, so this take must get a new one.
        Assert.NotSame(pellet, pool.Take(layer));
    }
}
