/*
 * Checks how entities get views: scene objects made from named templates, placed, followed,
 * hidden, swapped and released. The constructor registers the templates and adds the shared
 * systems; a test then creates an entity with Thing, runs frames and inspects the children of
 * spawning.Views. Witness components put the positions at which views were enabled into the seen
 * list. The farewell task, shared with the "ship" template, decides when a departing ship view may
 * go. The last tests cover objects that own their entity, and signs that follow the camera.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion.Steps;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Tests.Entities;

public sealed class ViewTests : IDisposable
{
    /// <summary>Notes when it can be seen, and where.</summary>
    sealed class Leaving(Task left) : ASceneAsyncHandler
    {
        /// <summary>
        /// Hands back the test's own task, so the view's departure lasts until the test completes
        /// it.
        /// </summary>
        public override Task ExecuteAsync() => left;
    }

    sealed class Witness(List<Vector3> seen) : Component
    {
        /// <summary>
        /// Runs at the moment of enabling, so a view switched on before it was placed would leave
        /// the wrong position here, and one that flashed up would leave an entry.
        /// </summary>
        protected override void OnEnabled() => seen.Add(Object.WorldPosition);
    }

    sealed class Flag : AEntitySpawnDefinition
    {
        protected override DataSyncOptions ParentLinkSyncOptions => DataSyncOptions.Position;

        /// <summary>
        /// Sail makes the spawned entity easy to find. Its world position is left at the default
        /// and has to come from the parent's position plus this offset.
        /// </summary>
        protected override void SetComponentData(Entity entity, Entity parent) =>
            entity.Set<Sail>().Set<WorldPosition>().Set(new LocalPosition(Vector3.UnitY));
    }

    sealed class Signpost : ACreateDestroyEntityOnStartAndDestroyAuthoring
    {
        protected override void SetComponentData(Entity entity) => entity.Set(new WorldPosition(Vector3.UnitX));
    }

    sealed class Broken : ASetEntityData
    {
        /// <summary>
        /// Makes the "wreck" template fail while its entity is being set up, with a message the
        /// test can find in the log.
        /// </summary>
        protected internal override void SetData(Entity entity) => throw new InvalidOperationException("no mast");
    }

    readonly EntityGame game = new();
    readonly Templates templates = new();
    readonly List<Vector3> seen = [];
    readonly SceneObjectSpawnSystem spawning;
    readonly TaskCompletionSource farewell = new();

    public ViewTests()
    {
        game.Stage.Tools.AddTool(templates);
        game.Systems.AddShared();
        // Must follow AddShared, which brings the system in.
        spawning = game.Systems.Find<SceneObjectSpawnSystem>()!;
        // Templates are registered as functions, so each spawned view gets its own object and
        // components, though the witnesses share one list.
        templates.Register("boat", () => new() { Name = "boat", Components = [new Witness(seen)] });
        templates.Register("ship", () => new()
        {
            Name = "ship",
            Components =
            [
                new SceneObjectEntityLink { AsyncHandler = new Leaving(farewell.Task) },
                new ComponentRegister<Speed>(new(3)),
                new Flag(),
            ],
        });
        templates.Register("wreck", () => new() { Name = "wreck", Components = [new Broken()] });
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_view_appears_in_its_place_and_follows()
    {
        var boat = Thing("boat").Set(new WorldPosition(Vector3.UnitX)).Set(new WorldScale(new(2)));
        game.Frames();
        // One entry, at the entity's place: the view was positioned before it was enabled, and
        // enabled once.
        Assert.Equal([Vector3.UnitX], seen);
        Assert.Equal(new(2), View().Scale);

        boat.Set(new WorldPosition(Vector3.UnitZ));
        boat.Set(new WorldRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitY, 1)));
        game.Frames();
        Assert.Equal(Vector3.UnitZ, View().Position);
        Assert.Equal(boat.Get<WorldRotation>().Value, View().Rotation);
    }

    [Fact]
    public void A_hidden_view_never_flashes()
    {
        // Two separate reasons to be hidden: a disabling mark set directly, and a zero scale that
        // counts because of the tag.
        var boat = Thing("boat").Set(new DisabledByType(DisabledType.DataSyncSourceDisabled));
        var empty = Thing("boat").Set(new WorldScale(Vector3.Zero)).Set<DisableOnZeroScaleTag>();
        game.Frames();
        Assert.Empty(seen);

        boat.Show(DisabledType.DataSyncSourceDisabled);
        empty.Set(new WorldScale(Vector3.One));
        game.Frames();
        Assert.Equal(2, seen.Count);

        boat.Hide(DisabledType.Scale);
        game.Frames();
        // A hidden view stays among the children and is merely inactive. The first child is the
        // boat's, the second belongs to the entity that had no size.
        Assert.Equal([false, true], spawning.Views.Children.Select(view => view.Active));
    }

    [Fact]
    public void A_new_key_swaps_the_view_and_an_empty_one_releases_it()
    {
        var boat = Thing("boat");
        game.Frames();
        boat.Set(new ViewAssetReference("ship"));
        game.Frames();
        // View demands a single child, so this also shows that the boat view has gone.
        Assert.Equal("ship", View().Name);

        boat.Set(new ReleaseBehaviour(ReleaseBehaviourType.Immediate)).Set(new ViewAssetReference(""));
        game.Frames();
        Assert.Empty(spawning.Views.Children);
        // The release behaviour is used up along with the view and does not stay on the entity.
        Assert.False(boat.Has<SpawnedView>() || boat.Has<ReleaseBehaviour>());
    }

    [Fact]
    public void A_link_adds_components_and_entities_while_it_lasts()
    {
        var ship = Thing("ship").Set(new WorldPosition(Vector3.UnitX));
        game.Frames(2);
        Assert.Equal(3, ship.Get<Speed>().Value);
        // The ship's (1, 0, 0) plus the local offset (0, 1, 0).
        Assert.Equal(new(1, 1, 0), game.World.With<Sail>().Only?.Get<WorldPosition>().Value);

        // No frame runs before the asserts, so the link takes back its component and its spawned
        // entity while the view is being destroyed.
        View().Destroy();
        Assert.False(ship.Has<Speed>());
        Assert.Empty(game.World.With<Sail>());
    }

    [Fact]
    public void The_end_of_an_entity_lets_its_view_say_farewell()
    {
        var ship = Thing("ship");
        game.Frames();
        ship.Destroy();
        game.Frames();
        // The entity side is cleared within a frame, while the object itself stays until the
        // farewell task completes.
        Assert.Empty(game.World.With<Sail>().Or<SpawnedView>());
        Assert.Equal("ship", View().Name);

        farewell.SetResult();
        game.Frames();
        Assert.Empty(spawning.Views.Children);
    }

    [Fact]
    public void A_failing_template_is_replaced_and_reported_once()
    {
        var logged = new List<LogLine>();
        using var log = Log.To(logged.Add);
        // Candidates are tried in order: "missing" is not registered, so "boat" takes the place of
        // the wreck.
        spawning.Substitutes = _ => ["missing", "boat"];
        Thing("wreck");
        Thing("wreck");
        game.Frames(2);

        Assert.Equal(["boat", "boat"], spawning.Views.Children.Select(view => view.Name));
        // Two wrecks failed, yet there are two lines and not four: one for the broken template and
        // one for the missing substitute.
        Assert.Equal(2, logged.Count);
        Assert.Contains("no mast", logged[0].Text);
        Assert.Contains("missing", logged[1].Text);
    }

    [Fact]
    public void A_mirrored_entity_mirrors_the_part_made_for_it()
    {
        // Starts out already mirrored. If the system flipped the sign instead of setting it, X
        // would become 2 in the first frame.
        var hull = new SceneObject { Scale = new(-2, 3, 1) };
        templates.Register("mirror", () => new()
        {
            Children = [hull],
            Components = [new SceneObjectEntityLink { RotationMirroringTarget = hull }],
        });
        var boat = Thing("mirror").Set(new WorldRotation(Quaternion.Identity, ShouldMirrorXAxis: true));
        game.Frames();
        Assert.Equal(new(-2, 3, 1), hull.Scale);

        // Sets the default rotation, whose mirror flag is false, so X returns to its positive
        // size.
        boat.Set<WorldRotation>();
        game.Frames();
        Assert.Equal(new(2, 3, 1), hull.Scale);
    }

    [Fact]
    public void An_object_may_own_its_entity()
    {
        var owner = new Signpost();
        // Here the object comes first and its component creates the entity. The link then ties the
        // two together, so the object takes its position from the entity.
        var sign = game.Stage.Root.Add(new SceneObject { Components = [owner, new SceneObjectEntityLink()] });
        game.Frames();
        Assert.Equal(Vector3.UnitX, sign.Position);

        sign.Destroy();
        game.Frames(2);
        // Neither a living entity nor the remains of a destroyed one may be left behind.
        Assert.Empty(game.World.With<Alive>().Or<SpawnedView>());
    }

    [Fact]
    public void Signs_face_the_camera_and_keep_their_size()
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 1);
        // The sign's scale is the second value divided by the third: 30 / 15 = 2, and later 7.5 /
        // 15 = .5.
        var camera = game.World.Create().Set(new CameraView(turn, 30, 15));
        var sign = Thing("").Set<WorldRotation>().Set<SyncWithCameraRotationTag>()
            .Set<WorldScale>().Set<ScaleByCameraZoomTag>();
        game.Frames();
        Assert.Equal((turn, new Vector3(2)), (sign.Get<WorldRotation>().Value, sign.Get<WorldScale>().Value));

        // Created after the camera was last changed, so the rotation must also reach newcomers and
        // not wait for the camera to move.
        var late = Thing("").Set<WorldRotation>().Set<SyncWithCameraRotationTag>();
        game.Frames();
        Assert.Equal(turn, late.Get<WorldRotation>().Value);

        camera.Set(new CameraView(Quaternion.Identity, 7.5f, 15));
        game.Frames();
        Assert.Equal(new(.5f), sign.Get<WorldScale>().Value);
    }

    Entity Thing(string template) => game.World.Create().Set<WorldPosition>().Set(new ViewAssetReference(template));

    /// <summary>
    /// Fails unless there is exactly one view, so each use checks the count as well.
    /// </summary>
    SceneObject View() => Assert.Single(spawning.Views.Children);
}
