/*
 * Takes an advice giver from a place on a building to a visible figure. The slot system marks
 * buildings whose group has advice. While no advice giver exists, the spawn timer system picks an
 * idle one of them and creates an entity that has a timer but no view. When that timer has
 * finished, the view spawn system checks again and either gives the entity its view and closed
 * bubble or tags it for destruction.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Island.Production.Advice;

/// <summary>Gives each of the player's buildings that has advice a place before its left front corner.</summary>
sealed class ProductionAdviceGiverSlotSystem : GameSystem
{
    Query Buildings => World.With<Building>().With<BuildingState>().Without<OtherPlayerOwnedTag>();

    protected override void OnCreated() => Require(Buildings);

    protected override void Update(float delta)
    {
        foreach (var building in Buildings.Changed<Building>())
        {
            var type = building.Get<Building>().Type;
            // With an XExtend of 4 and a YExtend of 3, the place is (-1.2, 0, 1.6), which is .1
            // beyond half the YExtend. Dividing by 2f keeps the half of an odd extend.
            if (Get<IBalancingDataService>().Current.BuildingGroups[type.BuildingGroupId].AdviceGiver is { } data)
                building.Set(new ProductionAdviceGiverSlot(new(-type.XExtend * .3f, 0, type.YExtend / 2f + .1f), data));
        }
    }
}

/// <summary>While there is no advice giver, lets one wait at the idle building that needs it most.</summary>
sealed class ProductionAdviceGiverSpawnTimerSystem : ProductionAdviceGiverSystem
{
    /// <summary>
    /// Rotation is not among these, so the advice giver keeps the one it gets in Prepare however
    /// the building is turned.
    /// </summary>
    const DataSyncOptions FollowsBuilding =
        DataSyncOptions.Position | DataSyncOptions.Scale | DataSyncOptions.DisableAndDestruction;

    Query Slots => World.With<ProductionAdviceGiverSlot>();

    protected override void OnCreated() => Require(Slots);

    protected override void Update(float delta)
    {
        // An advice giver that still waits unseen counts too, so it blocks a second one. So does a
        // selection on any building with a slot, not just on the one that would be chosen.
        if (!AdviceGivers.IsEmpty || IsGuided || !Slots.With<InteractableObjectSelectedTag>().IsEmpty) return;
        if (PlayerLevel < Settings.ProductionAdviceGiverMinimumPlayerLevelRequirement
            || PlayerLevel > Settings.ProductionAdviceGiverMaximumPlayerLevelRequirement) return;
        Entity? best = null;
        // The lowest BuildingPriority wins, and the strict comparison keeps the earlier building
        // on a tie. Of idle buildings with 5, 2 and 2, the second is chosen.
        foreach (var building in Slots)
            if (building.IsIn(BuildingState.Idle)
                && (best is not { } rival || PriorityOf(building) < PriorityOf(rival)))
                best = building;
        if (best is { } chosen) Prepare(chosen);
    }

    void Prepare(Entity building)
    {
        var slot = building.Get<ProductionAdviceGiverSlot>();
        var adviceGiver = World.Create()
            .Set(new ProductionAdviceGiver(building, slot.Data))
            .Set(building.Get<WorldPosition>()).Set(new LocalPosition(slot.LocalPosition))
            .Set(new WorldRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 4)))
            .Set(new WorldScale()).Set(new DisabledByType())
            .Set<OverriddenZoomTarget>().Set<IgnoreSelectionByTapTag>();
        building.AddDataSync(adviceGiver, FollowsBuilding);
        StartTimer(adviceGiver, Settings.ProductionAdviceGiverSpawnTimerSeconds);
    }

    static int PriorityOf(Entity building) => building.Get<ProductionAdviceGiverSlot>().Data.BuildingPriority;
}

/// <summary>Shows the advice giver whose wait is over, if the advice is still wanted.</summary>
sealed class ProductionAdviceGiverViewSpawnSystem : ProductionAdviceGiverSystem
{
    /// <summary>
    /// Leaves out those that have been told to speak, as their finished timer means that they are
    /// to leave.
    /// </summary>
    Query Due => AdviceGivers.With<TimerFinishedTag>().Without<ProductionAdviceGiverExpandSpeechBubbleTag>();

    protected override void OnCreated() => Require(Due);

    protected override void Update(float delta)
    {
        foreach (var adviceGiver in Due)
        {
            var (building, data) = adviceGiver.Get<ProductionAdviceGiver>();
            // The building may have started work or been selected during the wait, or a tutorial
            // may have begun, so the conditions from the start are tested again. Once the entity
            // is destroyed, the spawn timer system can choose anew, with a full wait.
            if (!building.IsIn(BuildingState.Idle) || building.Has<InteractableObjectSelectedTag>() || IsGuided)
            {
                adviceGiver.Set<ProductionAdviceGiverDestroyTag>();
                continue;
            }
            // Both have to go: with the finished tag this query would match again, and with
            // TimerData the speech bubble would never expand.
            adviceGiver.Remove<TimerData>().Remove<TimerFinishedTag>();
            adviceGiver.Set(new ViewAssetReference(ProductionAdviceGiverView.TemplateFor(data.View)));
            adviceGiver.HangSign(new ProductionAdviceGiverSpeechBubble(), ProductionAdviceGiverView.Height);
        }
    }
}
