using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Fishing.Controls;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Island;

namespace Kestrel.Tidewood.Game.Fishing.Casting;

/// <summary>Keeps a marker where a cast would land: under the pointer, or where the keys have moved it.</summary>
sealed class CastAimSystem : FishingSystem
{
    const float KeySpeed = 7, FirstDistance = 5;

    readonly List<Hit> hits = [];
    IDisposable[] listeners = [];
    Entity aim;
    Vector2 pointer, keys;
    bool followsPointer;

    IInputService Input => Get<IInputService>();

    protected override void OnCreated()
    {
        Require(World.CastingOrReeling);
        Require<FishingShipTag>();
    }

    protected override void OnStarted()
    {
        aim = World.Create().Set<CastAimTag>().Set<ViewAssetReference>().Set(new WorldPosition(FirstAim()));
        pointer = Input.PointerPosition;
        followsPointer = false;
        keys = default;
        listeners =
        [
            Input.InputPerformed.Add(FishingInput.ToggleFishingLine, _ => followsPointer = true),
            Input.InputPerformed.Add(FishingInput.MoveAim, held => keys = held.Value),
            Input.InputCanceled.Add(FishingInput.MoveAim, _ => keys = default),
        ];
    }

    protected override void Update(float delta)
    {
        if (keys != default) followsPointer = false;
        else if (pointer != Input.PointerPosition) followsPointer = true;
        pointer = Input.PointerPosition;

        var ship = World.FishingShip;
        var place = followsPointer
            ? PlaceAt(pointer, ship.Place.Y) ?? aim.Place
            : MovedByKeys(ship.Place, delta);
        aim.Set(new WorldPosition(place)).Set(new ViewAssetReference(ViewAt(place)));
    }

    protected override void OnStopped()
    {
        foreach (var listener in listeners) listener.Dispose();
        aim.Destroy();
    }

    /// <summary>On the water, or what a sign that hangs there stands for.</summary>
    Vector3? PlaceAt(Vector2 pointer, float waterLevel)
    {
        var camera = Get<WorldCamera>();
        foreach (var hit in Get<Colliders>().Pick(camera.RayThrough(pointer), IslandLayers.Interactable, hits))
            if (hit.Collider.Object.FindAbove<SceneObjectEntityLink>()?.Entity is { } sign
                && sign.TryGet<PlaceToCast>(out var place)) return place.Value;
        return camera.GroundAt(pointer, waterLevel);
    }

    /// <summary>Towards the nearest fish, so that the keys have little left to do.</summary>
    Vector3 FirstAim()
    {
        var ship = World.FishingShip;
        var nearest = AllFish.DefaultIfEmpty(ship).MinBy(fish => Vector3.Distance(fish.Place, ship.Place));
        return ship.Place + FishMath.Direction(ship.Place, nearest.Place, otherwise: ship.Forward) * FirstDistance;
    }

    Vector3 MovedByKeys(Vector3 ship, float delta)
    {
        const float JustInside = .99f;
        var forward = Vector3.Normalize(Get<WorldCamera>().Forward with { Y = 0 });
        var moved = aim.Place + (Vector3.Cross(forward, Vector3.UnitY) * keys.X + forward * keys.Y) * KeySpeed * delta;
        var distance = Math.Min(Vector3.Distance(ship, moved), ShipConfig.ReelingRange * JustInside);
        return ship + FishMath.Direction(ship, moved) * distance;
    }

    string ViewAt(Vector3 place)
    {
        var isLineOut = !World.With<FishingBobberTag>().Or<PlannedBobberPosition>().IsEmpty;
        if (isLineOut || (followsPointer && Input.IsPointerOverUi)) return "";
        return Get<CastRules>().RefusalAt(place) is null ? CastingViews.Aim : CastingViews.RefusedAim;
    }
}
