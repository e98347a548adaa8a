using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Island;
using Kestrel.Tidewood.Game.World.Models;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

/// <summary>On the arrows and hands that the tutorial shows in the world.</summary>
public readonly record struct TutorialArrowTag;

/// <param name="Value">How much larger than usual the pointer is.</param>
/// <param name="Lift">How far its tip floats above its place, in lengths of the pointer, such as above a sign.</param>
readonly record struct TutorialPointerSize(float Value = 1, float Lift = 0);

/// <summary>An arrow or a hand whose tip bobs at its entity's place.</summary>
sealed class TutorialPointerView : SceneObject, IUpdated
{
    /// <summary>It floats halfway to the camera, at half its size, where no roof can hide it.</summary>
    const float ShareOfWayToCamera = .5f;

    /// <summary>A finger that points down, with its cuff.</summary>
    static readonly Model Hand = Model.Build(b =>
    {
        b.Cone(0, 0, 0, .12f, .17f, .2f, 8, Palette.Wall);
        b.Cone(0, .2f, 0, .17f, .19f, .75f, 8, Palette.Wall);
        b.Box(-.12f, .95f, 0, .8f, .62f, .42f, Palette.Wall);
        b.Box(-.12f, 1.57f, 0, .92f, .3f, .54f, Palette.RoofBlue);
    });

    readonly ModelObject model;
    readonly SphereCollider target;
    float seconds;

    TutorialPointerView(Model shape)
    {
        model = Add(new ModelObject { Model = shape, Still = false });
        // Many click right under the tip.
        target = new() { Layer = IslandLayers.Interactable, Center = new(0, .8f, 0), Radius = 1.2f };
        model.Add(target);
    }

    public static string KeyOf(TutorialPointerType type) =>
        type == TutorialPointerType.Hand ? "tutorial/hand" : "tutorial/arrow";

    public static TutorialPointerView Create(TutorialPointerType type) =>
        new(type == TutorialPointerType.Hand ? Hand : ArrowModel.Shape)
        {
            // What it points at may be hidden by something else, so a click on the pointer must reach that.
            Components =
            [
                new SceneObjectEntityLink { InteractablePriority = 10 },
                new OffScreenIndicatorRegisterer { Icon = "pointer" },
            ],
        };

    public void Update(float delta)
    {
        seconds += delta;
        // A pointer that is leaving has lost its entity's components.
        var entity = Find<SceneObjectEntityLink>()!.Entity;
        if (!entity.TryGet<TutorialPointerSize>(out var shape)) return;
        // One thing points the way: this, or the badge while it is hidden.
        model.Active = !entity.TryGet<OffScreenIndicator>(out var badge) || !badge.IsShowing;
        // A click on one over a fish sails there.
        target.IsOn = !entity.TryGet<TutorialPointerTarget>(out var meant) || !meant.Thing.Has<FishTag>();
        var (size, lift) = shape;
        var camera = Get<WorldCamera>();
        if (Scale.X == 0 || !Matrix4x4.Invert(WorldMatrix, out var toOwn)) return;
        var place = Vector3.Lerp(WorldPosition, camera.Position, ShareOfWayToCamera);
        var height = (2 * lift + .4f * MathF.Abs(MathF.Sin(seconds * 4))) * size * (1 - ShareOfWayToCamera);
        model.Position = Vector3.Transform(place, toOwn) + new Vector3(0, height, 0);
        model.Scale = new(size * (1 - ShareOfWayToCamera));
    }

    protected override void OnStarted() => Update(0);
}
