/*
 * Answers a tap on the player's own buildings by finishing those that are ready and collecting
 * from those with products. InputInteractableSystem marks the tapped entity for one frame, and the
 * service calls run in the background, so Update doesn't wait for them.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Taps;

/// <summary>A tap unveils what is built and picks up what is made, but not if it ends a selection.</summary>
sealed class BuildingTapSystem : GameSystem
{
    protected override void OnCreated() => Require(World.With<InteractableInput>().With<Building>());

    protected override void Update(float delta)
    {
        // In any special mode the tap is dropped, not kept for later.
        if (Get<ITidewoodGlobalsService>().ActiveFlags != TidewoodFlag.None) return;
        foreach (var building in World.With<InteractableInput>().With<Building>().Without<OtherPlayerOwnedTag>())
        {
            // The two checks are independent, so one tap can do both.
            if (building.IsBuildingReadyToUnveil) Unveil(building);
            if (building.IsIn(BuildingState.Collectable))
                Guard.InBackground(() => Get<IProductionService>().TryCollectProductAsync(building));
        }
    }

    void Unveil(Entity building)
    {
        Get<IGameCamera>().Focus(building.Get<WorldPosition>().Value, ZoomMode.ZoomUnchanged);
        Guard.InBackground(() => Get<IBuildingService>().FinishBuildingAsync(building));
    }
}
