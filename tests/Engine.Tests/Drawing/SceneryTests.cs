using System.Numerics;
using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Tests.Drawing;

public sealed class SceneryTests : IDisposable
{
    static readonly Model Hut = Model.Build(b => b.Box(0, 0, 0, 1, 1, 1, 0xFFFFFF));

    readonly GameLoop loop = new();
    readonly Scenery scenery = new();
    readonly WorldCamera camera = new();
    readonly DynamicModels dynamicModels = new();
    readonly Stage stage;

    public SceneryTests()
    {
        stage = new(loop);
        stage.Tools.AddTool(scenery);
    }

    public void Dispose() => loop.Dispose();

    [Fact]
    public void Only_the_region_with_a_change_is_merged_again()
    {
        var hut = Place(new(1, 0, 1));
        Place(new(2, 0, 2));
        Place(new(100, 0, 1));
        scenery.Update();
        var before = scenery.Regions.ToDictionary(region => region, region => region.Version);

        hut.Position = new(3, 0, 1);
        for (var i = 0; i < 20; i++) scenery.Update();

        Assert.Equal(2, before.Count);
        var changed = Assert.Single(scenery.Regions, region => region.Version != before[region]);
        Assert.Equal(2 * Hut.Vertices.Length, Merge(changed).Count);
    }

    [Fact]
    public void A_bouncing_model_leaves_its_region_until_it_rests()
    {
        var hut = Place(default);
        scenery.Update();
        var region = Assert.Single(scenery.Regions);
        var version = region.Version;
        var shadows = scenery.ShadowVersion;

        for (var i = 1; i < 60; i++)
        {
            hut.Scale = new(1, 1 + .1f / i, 1);
            scenery.Update();
        }
        Assert.True(region.IsEmpty);

        for (var i = 0; i < 20; i++) scenery.Update();
        Assert.False(region.IsEmpty);
        Assert.InRange(region.Version - version, 1, 4);
        Assert.InRange(scenery.ShadowVersion - shadows, 1, 2);
    }

    [Fact]
    public void A_model_that_leaves_while_it_bounces_takes_its_shadow_along()
    {
        var hut = Place(default);
        scenery.Update();
        hut.Scale = new(1, 1.1f, 1);
        scenery.Update();
        var shadows = scenery.ShadowVersion;

        hut.Destroy();
        scenery.Update();

        Assert.Equal(shadows + 1, scenery.ShadowVersion);
    }

    [Fact]
    public void From_afar_a_model_keeps_its_outline_and_loses_what_is_too_small_to_see()
    {
        var house = Model.Build(b =>
        {
            b.Box(0, 0, 0, 3, 2, 3, 0xFFFFFF);
            b.Ball(1.45f, 2.1f, 1.45f, .04f, 0xFF0000);
        });
        var far = new VertexList();
        far.Add(house, Matrix4x4.Identity, LevelOfDetail.At(default, new() { Distance = 250 }));

        var corners = far.Vertices.ToArray();
        Assert.Equal(3 * 6, corners.Length); // the roof and the two walls that face the camera
        Assert.Equal(new(new(-1.5f, 0, -1.5f), new(1.5f, 2, 1.5f)), new Model(corners).Bounds);
        Assert.Equal(0, LevelOfDetail.At(default, new() { Distance = 30 }).Level);
    }

    [Fact]
    public void A_sign_is_drawn_whole_from_afar()
    {
        var cogwheel = Model.Build(b => b.Ball(0, 0, 0, .1f, 0xFFFFFF));
        stage.Root.Add(new ModelObject { Model = cogwheel, Still = false, IsSign = true });
        Refresh();
        var near = dynamicModels.Triangles.Count;

        camera.Distance = 250;
        Refresh();
        Assert.Equal(near, dynamicModels.Triangles.Count);
        Assert.NotEqual(0, near);
    }

    [Fact]
    public void A_highlighted_model_stays_in_its_region_and_a_fading_one_leaves_it()
    {
        var effects = new Effects();
        Place(default);
        stage.Root.Add(effects);
        scenery.Update();
        var region = Assert.Single(scenery.Regions);
        var version = region.Version;

        effects.Appearance = new() { Highlight = 1 };
        Refresh();
        Assert.Equal(version, region.Version);
        Assert.Equal(1, Assert.Single(dynamicModels.Specials).Appearance.Highlight);

        effects.Appearance = new() { Opacity = .5f };
        Refresh();
        Assert.True(region.IsEmpty);
        Assert.Equal(.5f, Assert.Single(dynamicModels.Specials).Appearance.Opacity);
    }

    [Fact]
    public void Mirroring_keeps_faces_right_side_out()
    {
        var hut = Place(default);
        hut.Scale = new(-1, 1, 1);
        scenery.Update();

        var vertices = Merge(Assert.Single(scenery.Regions)).Vertices;
        for (var i = 0; i < vertices.Length; i += 3)
        {
            var (a, b, c) = (vertices[i].Position, vertices[i + 1].Position, vertices[i + 2].Position);
            Assert.True(Vector3.Dot(Vector3.Cross(b - a, c - a), vertices[i].Normal) > 0);
        }
    }

    [Fact]
    public void What_came_and_went_while_nothing_was_drawn_is_let_go()
    {
        var visitor = ComeAndGo();
        stage.Update(1);
        GC.Collect();
        Assert.False(visitor.IsAlive);
    }

    /// <summary>A method of its own, so that no variable holds the model.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    WeakReference ComeAndGo()
    {
        var visitor = Place(default);
        visitor.Position = new(1, 0, 1);
        visitor.Destroy();
        return new(visitor);
    }

    ModelObject Place(Vector3 position) => stage.Root.Add(new ModelObject { Model = Hut, Position = position });

    void Refresh()
    {
        scenery.Update();
        scenery.AddDynamic(dynamicModels, camera, 0);
    }

    static VertexList Merge(Region region)
    {
        var list = new VertexList();
        region.MergeInto(list);
        return list;
    }
}
