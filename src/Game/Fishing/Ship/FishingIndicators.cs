using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Fishing.Ship;

/// <summary>
/// A part of a view: the bubble over something on the water that can be clicked. A click on the bubble counts for it.
/// </summary>
public sealed class FishingIndicatorSpawnDefinition(string icon, float height) : AEntitySpawnDefinition
{
    protected override DataSyncOptions ParentLinkSyncOptions =>
        DataSyncOptions.Position | DataSyncOptions.DisableAndDestruction;

    protected override void SetComponentData(Entity entity, Entity parent)
    {
        entity.Set(parent.Get<WorldPosition>()).Set(new InteractionForward(parent)).Set<DisabledByType>();
        entity.HangSign(new ReadySign(icon), height);
        // The ship invites from the island, too; the others only when it has come near.
        if (parent.Has<FishingShipTag>()) entity.Set(new DisableOnTidewoodFlag(~TidewoodFlag.Fishing));
        else entity.Set(new DisableOnTidewoodFlag(TidewoodFlag.Fishing, Inverted: true))
            .Hide(HideReasons.FishingShipDistance);
    }
}

/// <summary>Takes the ship's indicators away while it sails.</summary>
[RunsAfter<HandleFishingShipStateSystem>]
sealed class HandleFishingShipIndicatorSystem : GameSystem
{
    protected override void OnCreated() => Require<TidewoodFlagFishingTag>();

    protected override void Update(float delta)
    {
        if (World.FishingShip.Has<FishingShipMovingTag>()) DisableIndicator();
        else EnableIndicator();
    }

    protected override void OnStopped() => EnableIndicator();

    void DisableIndicator() => Hide(true);

    void EnableIndicator() => Hide(false);

    void Hide(bool isHidden)
    {
        if (!World.FishingShip.TryGet<DataSyncReceivers>(out var receivers)) return;
        foreach (var (indicator, _) in receivers) indicator.Hide(HideReasons.FishingShipMoving, isHidden);
    }
}

/// <summary>The ship stays where it is left. Far from its berth, a badge leads back to it.</summary>
sealed class FishingShipOffScreenIndicatorSystem : GameSystem
{
    const float NearBerth = 15;

    Vector3 berth;

    protected override void OnCreated() => Require(World.With<FishingShipTag>().With<OffScreenIndicator>());

    protected override void OnStarted() =>
        berth = Get<IBalancingDataService>().Current.WorldSlots[WorldSlotType.FishingShip].Position.ToVector3();

    protected override void Update(float delta)
    {
        var ship = World.FishingShip;
        var isAway = Vector3.Distance(ship.Place, berth) > NearBerth;
        ship.Get<OffScreenIndicator>().EnableHolder(isAway, DisableReason.AtBerth);
    }
}

/// <summary>Market ship and boatyard are active, and show their indicator, while the fishing ship is near.</summary>
sealed class HandleFishingInteractableObjectIndicatorSystem : GameSystem
{
    protected override void OnCreated()
    {
        Require<FishingShipTag>();
        Require<TidewoodFlagFishingTag>();
    }

    protected override void Update(float delta)
    {
        var ship = World.FishingShip;
        foreach (var place in World.With<FishingIndicatorActivationRange>().With<WorldPosition>())
        {
            var range = place.Get<FishingIndicatorActivationRange>().Value;
            var isInRange = Vector3.Distance(ship.Place, place.Place) < range;
            place.Switch<FishingInteractableObjectActiveTag>(isInRange);
            if (place.TryGet<DataSyncReceivers>(out var receivers) && receivers is [var indicator, ..])
                indicator.ReceiverEntity.Hide(HideReasons.FishingShipDistance, !isInRange);
        }
    }
}
