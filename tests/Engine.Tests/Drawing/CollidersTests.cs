using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Tests.Drawing;

public sealed class CollidersTests : IDisposable
{
    readonly GameLoop loop = new();
    readonly Colliders colliders = new();
    readonly Stage stage;

    public CollidersTests()
    {
        stage = new(loop);
        stage.Tools.AddTool(colliders);
    }

    public void Dispose() => loop.Dispose();

    [Fact]
    public void A_ray_finds_what_lies_on_its_layer_nearest_first()
    {
        var far = Place(new BoxCollider { Layer = "islands", Size = new(2) }, new(0, 0, 20));
        var near = Place(new SphereCollider { Layer = "islands", Radius = 1 }, new(0, 0, 10));
        Place(new BoxCollider { Layer = "limits" }, new(0, 0, 5));
        Place(new BoxCollider { Layer = "islands" }, new(3, 0, 5));

        var hits = colliders.Pick(new(Vector3.Zero, Vector3.UnitZ), "islands", []);

        Assert.Equal([near, far], hits.Select(hit => hit.Collider));
        Assert.Equal([9, 19], hits.Select(hit => hit.Distance));
        Assert.All(hits, hit => Assert.Equal(-Vector3.UnitZ, hit.Normal));
    }

    [Fact]
    public void A_collider_follows_its_object_turned_and_scaled()
    {
        var box = Place(new BoxCollider { Layer = "islands", Size = new(4, 1, 1) }, new(0, 0, 10));
        box.Object.Scale = new(2);
        box.Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2);

        var hit = Assert.Single(colliders.Pick(new(Vector3.Zero, Vector3.UnitZ), "islands", []));

        Assert.Equal(6, hit.Distance, 1e-4f);
        Assert.Contains(box, colliders.Around(new(0, 0, 5.5f), .6f, "islands"));
        Assert.Empty(colliders.Around(new(2, 0, 10), .6f, "islands"));
    }

    [Fact]
    public void At_most_ten_are_told_and_none_that_is_switched_off()
    {
        for (var i = 0; i < 12; i++) Place(new SphereCollider { Layer = "islands" }, new(0, 0, 2 + i));
        var first = colliders.Pick(new(Vector3.Zero, Vector3.UnitZ), "islands", [])[0].Collider;

        first.Object.Active = false;

        var hits = colliders.Pick(new(Vector3.Zero, Vector3.UnitZ), "islands", []);
        Assert.Equal(10, hits.Count);
        Assert.DoesNotContain(first, hits.Select(hit => hit.Collider));
    }

    Collider Place(Collider collider, Vector3 position)
    {
        stage.Root.Add(new SceneObject { Position = position, Components = [collider] });
        return collider;
    }
}
