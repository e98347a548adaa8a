using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Signs;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>Lets the held building glide from tile to tile, over the tiles that it would take.</summary>
[RunsIn(SystemGroup.Movement)]
sealed class HeldBuildingSystem : GameSystem
{
    /// <summary>How much of the way is left after a second: e to the minus this.</summary>
    const float Rate = 17;

    const float SignGap = 1;

    static readonly Appearance Refused = Appearance.Plain with { Flash = .35f, FlashColor = 0xE0674C };

    readonly TilePlane tiles = new() { Active = false };
    Entity? lifted;

    Query Held => World.With<MoveSelectionTag>().With<BuildingView>();

    protected override void OnCreated()
    {
        Stage.Root.Add(tiles);
        Require(Held);
    }

    protected override void Update(float delta)
    {
        if (Held.First is not { } building) return;
        if (building != lifted) Lift(building);
        Glide(building, 1 - MathF.Exp(-Rate * delta));
        if (Held.HasChanged<GridTransform>()) ShowTiles(building);
    }

    protected override void OnStopped()
    {
        PutDown();
        tiles.Active = false;
    }

    void Lift(Entity building)
    {
        PutDown();
        lifted = building;
        var view = building.Get<BuildingView>();
        view.Lift();
        tiles.Active = true;
        building.HangSign(new PlacementControls(), view.Height + SignGap);
    }

    void PutDown()
    {
        if (lifted is not { } building) return;
        lifted = null;
        building.HangSign(null);
        if (!building.TryGet<BuildingView>(out var view)) return;
        view.Appearance = Appearance.Plain;
        view.Land(building.Get<WorldPosition>().Value);
    }

    void Glide(Entity building, float share)
    {
        var (target, now) = (GroundOf(building).MiddleOf(building.Footprint), building.Get<WorldPosition>().Value);
        var isNear = Vector3.DistanceSquared(now, target) < 1e-5f;
        building.Set(new WorldPosition(isNear ? target : Vector3.Lerp(now, target, share)));
        var (turned, wanted) = (building.Get<WorldRotation>().Value, building.Get<GridTransform>().Rotation);
        building.Set(new WorldRotation(Quaternion.Slerp(turned, wanted, share)));
    }

    void ShowTiles(Entity building)
    {
        var ground = GroundOf(building);
        tiles.Show(ground, building.Footprint, tile => Get<BuildingSpace>().IsFree(ground, tile));
        building.Get<BuildingView>().Appearance = Get<IBuildingPlacement>().Fits.Current ? Appearance.Plain : Refused;
    }

    BuildingGround GroundOf(Entity building) => Get<IBuildingGroundService>()[building.Get<Building>().Ground].Current;
}
