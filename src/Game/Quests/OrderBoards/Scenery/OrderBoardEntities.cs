/*
 * Maps boards, orders and positions to entities on the island. CreateSites places the permanent
 * sites and has to run before own boards are shown, because a type without a place for its vehicle
 * uses its site as the board's entity. Show then creates or updates the vehicles, adds the crates
 * of active orders and destroys whatever of that board is no longer wanted. The set of kept
 * identifiers passes through these steps and decides what survives. Sites and buildings are marked
 * as lasting and are never destroyed here.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.SeamlessZoom;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.OrderPositionStateType;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;

/// <summary>Keeps the stalls, vehicles and crates on the island in step with the player's boards.</summary>
/// <param name="isVisited">For the boards of a visited player instead. Those share the sites with the own ones.</param>
sealed class OrderBoardEntities(bool isVisited = false) : GameService
{
    const float SeamlessZoomScale = 1.6f;

    /// <summary>
    /// For board 7, (7, 0, 0) is the board's own entity, (7, 2, 0) the vehicle of order 2 and (7,
    /// 2, 3) the crate at position 3 of that order.
    /// </summary>
    readonly Dictionary<OrderBoardIdentifiers, Entity> entities = [];

    /// <summary>Sites and buildings: they stand for a board, but don't go with it.</summary>
    readonly HashSet<Entity> lasting = [];

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    /// <summary>Market, harbour and airfield stand from the first day, on every player's island.</summary>
    public void CreateSites()
    {
        foreach (var type in Design.OrderboardSlots)
        {
            if (type.Site is not { } place) continue;
            var site = CreateAt(type, place);
            OrderBoardSigns.Create(site, type, Design.WorldSlots[place.SlotId].Position.ToVector3());
            // With no place for order 0, no vehicle will ever stand for the whole board, so the
            // site is registered in its stead.
            if (type.PlaceOf(0) is null) lasting.Add(Identify(site, new(type.Id.Value)));
        }
    }

    /// <param name="orderId">0 for the board's own entity.</param>
    public Entity? Find(int boardId, int orderId) =>
        entities.TryGetValue(new(boardId, orderId), out var entity) && entity.Exists ? entity : null;

    public void Show(OrderBoardData data, bool shouldForceAnimationProgress)
    {
        var board = data.Shown;
        // One entity for each order, or a single one under order 0. A board with orders 1 and 2
        // keeps both vehicles; once order 1 is missing from it, that vehicle and its crates are
        // destroyed at the end.
        var orderIds = data.Type.SpawnEntityForEachOrder ? board.Order.Select(order => order.OrderId) : [0];
        var kept = orderIds.Select(id => new OrderBoardIdentifiers(data.Id, id)).ToHashSet();
        // Vehicles come before crates, because a new crate looks up the vehicle it has to wait
        // for.
        foreach (var vehicle in kept) ShowBoardEntity(data, vehicle, shouldForceAnimationProgress);
        // While the board or an order is inactive, its crates aren't added to the kept ones and so
        // disappear.
        if (data.Type.SpawnEntityForEachOrderPosition && board.IsActiveAtTime(Now))
            foreach (var order in board.Order.Where(order => order.IsActiveAtTime(Now)))
                ShowCrates(data, order, kept);
        // Has to come last, when ShowCrates has added its crates to the kept set.
        Destroy(data.Id, kept);
    }

    public void DestroyOrderBoardEntitiesByOrderBoardId(int boardId) => Destroy(boardId, kept: []);

    /// <summary>The board shows a delivery on its way, whichever order it was.</summary>
    public void SetOrderCooldownState(OrderboardSlotType type)
    {
        // Applies only to types with a positive duration and an entity under order 0. With 30
        // seconds at second 1000, the timer ends at 1030. The finished tag of an earlier run is
        // removed first, so it isn't taken for the end of this one.
        if (type.DeliveryDurationCooldown is > 0 and var seconds && Find(type.Id.Value, 0) is { } entity)
            entity.Remove<TimerFinishedTag>().Set(new TimerData(seconds, Now + seconds))
                .Set(new TimerRemainingTime(seconds)).Set(BuildingState.Cooldown);
    }

    void ShowBoardEntity(OrderBoardData data, OrderBoardIdentifiers ids, bool isForced)
    {
        var type = data.Type;
        // Only vehicles are the host's own: a site or a building already stands for the board.
        if (isVisited && (type.BuildingId is not null || type.Site is not null && type.PlaceOf(ids.OrderId) is null))
            return;
        // The building exists already and is only marked with the identifiers; if it isn't found,
        // nothing happens. Being lasting, it outlives the board.
        if (type is { BuildingId: { } building, IslandId: { } island })
        {
            // A building animates itself.
            if (Get<IBuildingService>().TryGetBuildingByGroundAndBalancingId(island, building, out var marked))
                lasting.Add(Identify(marked, ids));
        }
        else if (Find(ids.OrderBoardId, ids.OrderId) is { } known) SetAnimationState(data, ids, known, isForced);
        else if (type.PlaceOf(ids.OrderId) is { } place)
            SetAnimationState(data, ids, Own(Identify(CreateAt(type, place), ids)), isForced: true);
        else
            Log.Error<OrderBoardService>($"OrderBoardId: {data.Id} and OrderId: {ids.OrderId} is neither defined to be "
                + "associated to buildings or have a world slot. Please configure at least one to create Entity.");
    }

    void SetAnimationState(OrderBoardData data, OrderBoardIdentifiers ids, Entity entity, bool isForced)
    {
        // A missing order leaves the decision to the board's own times, as a comparison with null
        // is false.
        var order = data.Unbuffed.FindOrFirst(ids.OrderId);
        var isAway = !data.Unbuffed.IsActiveAtTime(Now) || Now < order?.StartTime;
        // Being away goes before rewards: an order that starts at 130 shows Production at second
        // 100, even if it is rewarding, and ProductionFinished from 130 on. Types without a
        // production state skip the first case.
        var state = data.Type.HasProductionState && isAway ? BuildingState.Production
            : order is { RewardingPhase: true } ? BuildingState.ProductionFinished
            : BuildingState.Idle;
        // Idle must not end a running delivery cooldown, not even when forced; the other states
        // may replace it.
        if (state == BuildingState.Idle && entity.Has<TimerData>()) return;
        // An unchanged state is left alone, or each update would disturb the animation. New
        // vehicles are always forced, as they are created Idle and would otherwise get no progress
        // mode.
        if (!isForced && entity.Get<BuildingState>() == state) return;
        var mode = isForced ? ForceMode.StartOfNewState : ForceMode.EndOfCurrentState;
        entity.Set(state).Set(new AnimationTimelineForceProgress(mode));
    }

    void ShowCrates(OrderBoardData data, OrderParam order, HashSet<OrderBoardIdentifiers> kept)
    {
        // Without places, none of the order's crates are kept, so existing ones are destroyed at
        // the end of Show.
        if (data.Type.PositionPlacesOf(order.OrderId) is not { } places)
        {
            Log.Error<OrderBoardService>("Could not find defined slot definition in order board balancing asset for "
                + $"order board {data.Id} and order id {order.OrderId}");
            return;
        }

        // In the rewarding phase a collected crate is no longer open and vanishes, whereas before
        // that a filled crate stays and only changes its view.
        foreach (var position in order.RewardingPhase ? order.OpenPositions() : order.Position)
        {
            var ids = new OrderBoardIdentifiers(data.Id, order.OrderId, position.PositionId);
            if (!entities.TryGetValue(ids, out var crate))
                crate = CreateCrate(data.Type, places.SlotOf(position.PositionId), ids);
            // A filled crate keeps the component, but with an empty transaction.
            var needed = position.IsAlreadyFulfilled() ? null : position.Requirement;
            crate.Set(new ViewAssetReference(ViewOf(places, position.State, order.RewardingPhase)));
            // Visitors only fill what they were asked for.
            if (isVisited && position.State != PositionHelpRequested) crate.Remove<RequiredResource>();
            else crate.Set(new RequiredResource(needed?.ToItemTransaction() ?? default));
            kept.Add(ids);
        }
    }

    /// <summary>
    /// Only a new crate is hidden and made to wait. Without a production state, or if no vehicle is
    /// found, it is visible at once.
    /// </summary>
    Entity CreateCrate(OrderboardSlotType type, Id<WorldSlotType> slot, OrderBoardIdentifiers ids)
    {
        var crate = Own(Identify(CreateOn(type, slot), ids))
            .Set<OrderBoardPositionVisualizerTag>().Set<DisableOnZoomTag>();
        var orderId = type.SpawnEntityForEachOrder ? ids.OrderId : 0;
        if (type.HasProductionState && Find(ids.OrderBoardId, orderId) is { } vehicle)
            crate.Set(new AwaitedVehicle(vehicle)).Hide(HideReasons.VehicleUnderWay);
        return crate;
    }

    /// <summary>
    /// The rewarding phase overrides the state of the position; a state that isn't listed looks
    /// open.
    /// </summary>
    static string ViewOf(
        OrderBoardWorldSlotIdAndAssetRefForPositions views, OrderPositionStateType state, bool isRewarding) =>
        isRewarding ? views.RewardAssetReference : state switch
        {
            PositionHelpRequested => views.RequestedHelpAssetReference,
            PositionHelpProvided => views.ProvidedHelpAssetReference,
            PositionHelpFulfilled => views.FulfilledHelpAssetReference,
            PositionFulfilled => views.FulfilledAssetReference,
            _ => views.OpenAssetReference,
        };

    /// <summary>
    /// Shared by sites and vehicles. It sets Idle as a first state, which SetAnimationState then
    /// replaces or confirms for vehicles.
    /// </summary>
    Entity CreateAt(OrderboardSlotType type, OrderBoardWorldSlotIdAndAssetRef place)
    {
        var entity = CreateOn(type, place.SlotId).Set(new ViewAssetReference(place.AssetReference))
            .Set(BuildingState.Idle).Set(new MemberHelpIndicatorData(type.Id.Value, place.HasUncollectedHelpIndicator));
        // Reads the position that CreateOn has just set.
        var zoom = SeamlessZoomInput.InPlace(entity.Get<WorldPosition>().Value, SeamlessZoomScale);
        if (type.Site is not { } site) return entity.Set(zoom);
        // A vehicle moves away from its site as both grow, or it would end up on the pier.
        var beside = zoom.OriginalPosition - Design.WorldSlots[site.SlotId].Position.ToVector3();
        // Adds 0.6 of the horizontal distance to the site: a vehicle 10 units away along X ends 6
        // units further out. For the site itself the distance is 0 and nothing shifts; height is
        // left out.
        return entity.Set(zoom with
        {
            FinalPosition = zoom.FinalPosition + beside with { Y = 0 } * (SeamlessZoomScale - 1),
        });
    }

    /// <summary>
    /// Common to sites, vehicles and crates. The building tag is what lets a tap on any of them
    /// open the board.
    /// </summary>
    Entity CreateOn(OrderboardSlotType type, Id<WorldSlotType> slot) => Get<Engine.Entities.World>().Create()
        .Set(new UsedWorldSlotId(slot.Value)).Set(new WorldPosition(Design.WorldSlots[slot].Position.ToVector3()))
        .Set<WorldRotation>().Set<WorldScale>().Set<DisabledByType>()
        .Set(new OrderBoardBuildingTag(type.Id)).Set<IgnoreSelectionByTapTag>();

    /// <summary>
    /// Used for vehicles and crates only; sites and buildings get no owner tag here.
    /// </summary>
    Entity Own(Entity entity) => isVisited ? entity.Set<OtherPlayerOwnedTag>() : entity.Set<PlayerOwnedTag>();

    /// <summary>
    /// Writes component and dictionary together so that they agree. An entity registered earlier
    /// under the same identifiers loses its entry.
    /// </summary>
    Entity Identify(Entity entity, OrderBoardIdentifiers ids) => entities[ids] = entity.Set(ids);

    void Destroy(int boardId, HashSet<OrderBoardIdentifiers> kept)
    {
        // Loops over a copy, since entries are removed on the way.
        foreach (var (ids, entity) in entities.ToList())
        {
            // Compares only the board id, so vehicles and crates of all its orders are covered.
            // With an empty kept set, just the lasting entities remain.
            if (ids.OrderBoardId != boardId || kept.Contains(ids) || lasting.Contains(entity)) continue;
            entities.Remove(ids);
            entity.Destroy();
        }
    }
}
