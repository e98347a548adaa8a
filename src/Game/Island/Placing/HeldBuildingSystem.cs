using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Island.Signs;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>Lifts the held building, lets it glide from tile to tile, and keeps its controls beside it.</summary>
[RunsIn(SystemGroup.Movement)]
sealed class HeldBuildingSystem : GameSystem
{
    /// <summary>How much of the way is left after a second: e to the minus this.</summary>
    const float Rate = 17;

    Entity? lifted;
    PlacementControls? controls;

    Query Held => World.With<MoveSelectionTag>().With<BuildingView>();

    protected override void OnCreated() => Require(Held);

    protected override void Update(float delta)
    {
        if (Held.First is not { } building) return;
        if (building != lifted) Lift(building);
        Glide(building, 1 - MathF.Exp(-Rate * delta));
    }

    protected override void OnStopped() => PutDown();

    void Lift(Entity building)
    {
        PutDown();
        lifted = building;
        building.HangSign(null);
        building.Get<BuildingView>().Lift();
        controls = Get<UiRoot>()[UiStackingCategory.World].Add(new PlacementControls(building));
    }

    void PutDown()
    {
        if (lifted is not { } building) return;
        lifted = null;
        controls?.Destroy();
        if (!building.TryGet<BuildingView>(out var view)) return;
        view.Appearance = Appearance.Plain;
        view.Land(building.Get<WorldPosition>().Value);
    }

    /// <summary>It becomes its mirror image halfway, when its front faces the player and it shows least.</summary>
    static WorldRotation Turn(WorldRotation from, WorldRotation to, float share)
    {
        var isPastMiddle = Quaternion.Dot(from.Value, to.Value) > MathF.Cos(MathF.PI / 8);
        return new(Quaternion.Slerp(from.Value, to.Value, share), (isPastMiddle ? to : from).ShouldMirrorXAxis);
    }

    void Glide(Entity building, float share)
    {
        var target = Get<BuildingPlacement>().GroundOf(building).MiddleOf(building.Footprint);
        var position = building.Get<WorldPosition>().Value;
        var isNear = Vector3.DistanceSquared(position, target) < 1e-5f;
        building.Set(new WorldPosition(isNear ? target : Vector3.Lerp(position, target, share)));
        building.Set(Turn(building.Get<WorldRotation>(), building.Get<GridTransform>().Rotation, share));
    }
}
