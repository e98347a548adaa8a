using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Crew;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Spawning;
using Kestrel.Tidewood.Game.Fishing.Territories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Fishing;

/// <summary>Creates the ship, its marker, the camera's target and the market ship when fishing opens.</summary>
sealed class SpawnFishingFeatureSystem : FishingSystem
{
    const float ScaleOnMap = 2;

    IDisposable[] listeners = [];

    DesignData Design => Get<IBalancingDataService>().Current;

    protected override void OnCreated() => listeners =
    [
        Get<IFeatureUnlockService>().FeatureUnlockedCondition(FeatureUnlockType.Fishing).Watch(isUnlocked =>
        {
            if (isUnlocked && !World.FishingShip.Exists) SpawnFishingShips();
        }),
        Stage.Events.AddListener<FeatureUnlockChangedEvent>(unlocked =>
        {
            if (unlocked.FeatureId == FeatureUnlockType.Fishing) Get<FishRestocker>().GetFishingInfoInBackground();
        }),
    ];

    protected override void OnDestroyed()
    {
        foreach (var listener in listeners) listener.Dispose();
    }

    void SpawnFishingShips()
    {
        var ship = CreateShip();
        World.Create().Set<FishingCameraFollowTargetTag>().Set(ship.Get<WorldPosition>());
        World.Create().Set<FishingShipMovementMarkerTag>()
            .Set(new ViewAssetReference(FishingViews.MovementMarkerReference)).Set<WorldPosition>().Set<WorldRotation>()
            .Hide(HideReasons.FishingShipNoMovementDestination);

        if (Design.FishingMissionBoats.FirstOrDefault() is { } boat) CreateMarketShip(boat);
        else
            Log.Error<SpawnFishingFeatureSystem>(
                "Could not spawn any fishing market boats because no balancing data exists!");
    }

    Entity CreateShip()
    {
        var config = ShipConfig;
        var ship = CreateAt(WorldSlotType.FishingShip, FishingViews.FishingShipReference);
        return ship.Set<FishingShipTag>().Set<PlayerOwnedTag>().Set<IgnoreSelectionByTapTag>().Set<DisabledByType>()
            .Set<WorldScale>().Set(SeamlessZoomInput.InPlace(ship.Place, ScaleOnMap))
            .Set<SyncWorldPositionWithSeamlessZoomInputTag>()
            .Set<Velocity>().Set<DesiredMovementVector>().Set(new VelocityDamping(config.DecelerationRate))
            .Set(new MovementConfigData(config.MovementSpeed, config.TurningSpeed, config.MinimumSpeedFactor))
            .Set(new CurrentMovementSpeed(config.MovementSpeed))
            .Set(new CheckAgainstCollider(SeaObstacles.ObstacleLayer))
            .Set<FishingShipMovingTag>().Set<FishingShipStandingTag>()
            .Set(new ReelingRange(config.ReelingRange)).Set(new MinCastingDistance(config.MinCastingDistance))
            .Set(new DisableOnTidewoodFlag(TidewoodFlag.Boatyard)) // The room shows it on the stocks.
            .Set<FishermanAnimationStateComponent>();
    }

    void CreateMarketShip(FishingMissionBoatType boat) =>
        CreateAt(WorldSlotType.MarketShip, FishingViews.FishingMarketShipReference)
            .Set<FishingMarketShipTag>().Set(new FishMarketBoatId(boat.Id.Value))
            .Set<FishingInteractableObjectActiveTag>()
            .Set(new FishingIndicatorActivationRange(ShipConfig.MarketShipIndicatorProximityRange));

    Entity CreateAt(Id<WorldSlotType> berth, string view)
    {
        var slot = Design.WorldSlots[berth];
        return World.Create().Set(new ViewAssetReference(view))
            .Set(new WorldPosition(slot.Position.ToVector3()))
            .Set(new WorldRotation(Coordinates.ToRotation(slot.Rotation)));
    }
}
