using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Modes;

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

    protected override void Update(float delta) => HideIndicators(whileMoving: true);

    protected override void OnStopped() => HideIndicators(whileMoving: false);

    void HideIndicators(bool whileMoving)
    {
        foreach (var ship in World.With<FishingShipTag>().With<DataSyncReceivers>())
            foreach (var (indicator, _) in ship.Get<DataSyncReceivers>())
                indicator.Hide(HideReasons.FishingShipMoving, whileMoving && ship.Has<FishingShipMovingTag>());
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
