/*
 * Turns the server's building records into entities and keeps them by owner, ground and id. Each
 * record goes through UpdateBuildingEntity, which finds or creates the entity, stores the record
 * on it, places it, and lets Refresh derive state, timer and production from record and clock. A
 * complete list also removes the buildings of its kind that it lacks. State changes go through
 * SetBuildingState, which announces them, and a change of the set ends with a grid update event.
 */
using System.Numerics;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <param name="State">None once the building is gone.</param>
public sealed record BuildingStateChangeEvent(Entity Building, BuildingState Previous, BuildingState State)
    : IGameEvent;

/// <summary>Buildings that the server lists together: a complete list ends those of its kind that it omits.</summary>
enum BuildingList { Island, Guild, Event, Visited }

/// <summary>
/// What records are known by. Requests name a building by its id alone, which is unique among a player's own.
/// </summary>
public readonly record struct ServerBuildingIdentifier(Id<BuildingGroundType> GroundId, int ServerBuildingId);

/// <summary>Keeps one entity for each building, in step with what the server tells.</summary>
sealed class BuildingRecords : GameService
{
    /// <summary>
    /// More skins than this only cause a warning; the record is still used.
    /// </summary>
    public const int MaxSkins = 5;

    /// <summary>
    /// The flag keeps a visited building apart from one of the player's own that has the same
    /// ground and id.
    /// </summary>
    readonly Dictionary<(bool IsForeign, ServerBuildingIdentifier Id), Entity> buildings = [];

    Engine.Entities.World World => Get<Engine.Entities.World>();

    /// <summary>The player's own, and those of the player's guild, also while a visit has set them aside.</summary>
    public Query Own => World.Everything.With<PlayerOwnedTag>().With<Building>();

    /// <summary>One of the player's own that doesn't belong to the guild.</summary>
    public Entity? Find(int buildingId)
    {
        // Guild buildings are left out because their ids may repeat one of the player's.
        foreach (var building in Own.Without<GuildBuildingTag>())
            if (building.Get<Building>().Id == buildingId) return building;
        return null;
    }

    /// <summary>Takes over a complete list.</summary>
    public void SetData(BuildingList list, IReadOnlyList<BuildingParam> all)
    {
        // Ids come from the raw records, so a building whose new record is rejected below still
        // counts as listed and keeps its old data.
        var ids = all.Select(IdOf).ToHashSet();
        // Only the list's own kind is compared: if buildings 1, 2 and 3 are held and the island
        // list names 1 and 2, 3 goes, but an event building stays. A Dictionary allows removal
        // while it is enumerated; adding here would throw.
        foreach (var (key, building) in buildings)
            if (building.Get<BuildingList>() == list && !ids.Contains(key.Id)) RemoveBuilding(building);
        foreach (var record in all) UpdateBuildingEntity(record, list == BuildingList.Visited);
        TriggerGridUpdate();
    }

    /// <summary>
    /// Updates or adds one building and leaves the others alone.
    /// </summary>
    public void SetData(BuildingParam record, bool isPlayerData = true)
    {
        UpdateBuildingEntity(record, isForeign: !isPlayerData);
        TriggerGridUpdate();
    }

    public void Take(IMessage answer)
    {
        // An answer may carry one changed building, several, both or none. They are taken as the
        // player's own.
        if (answer is IChangedBuilding { Building: { } changed }) SetData(changed);
        if (answer is IChangedBuildings several)
            foreach (var record in several.Building) SetData(record);
    }

    public void RemoveBuilding(Entity building)
    {
        // The state is announced and the key is read from the record while the entity still has
        // its components, so Destroy must come after both.
        SetBuildingState(building, BuildingState.None);
        buildings.Remove((building.Has<OtherPlayerOwnedTag>(), IdOf(building.Get<BuildingParam>())));
        building.Destroy();
        TriggerGridUpdate();
    }

    /// <summary>Works out anew what the building does.</summary>
    public void Refresh(Entity building)
    {
        // Needs the record and the Building component, which UpdateBuildingEntity sets before it
        // calls this.
        var record = building.Get<BuildingParam>();
        var type = building.Get<Building>().Type;
        var recipe = record.Production is { } made ? Design.Levels.Recipe(type.Id, new(made.RecipeId)) : null;
        // Without a recipe, the building counts as idle, unless it is under construction.
        if (record.Production is not null && recipe is null)
            Log.Error<BuildingRecords>($"Could not find recipe balancing asset for id {record.Production.RecipeId}");
        var activity = BuildingActivity.Of(record, type, recipe, Get<ITimeService>().CurrentUtcTimestampDouble);

        // Read before it is replaced below, since the old count is needed at the end.
        building.TryGet<ProductionData>(out var before);
        // Timer and production are written or removed as a whole, so nothing of an earlier
        // activity stays beside the new one.
        building.Remove<TimerFinishedTag>();
        if (activity.Timer is { } timer) building.Set(timer).Set(new TimerRemainingTime(timer.DurationInSeconds));
        else building.Remove<TimerData>().Remove<TimerRemainingTime>();
        if (activity.Production is { } production) building.Set(production);
        else building.Remove<ProductionData>().Remove<ProcessFinishedReminderSet>();
        SetBuildingState(building, activity.State);
        // Sent only when more is ready than before: going from 2 to 3 sends it, collecting from 3
        // to 0 doesn't. Without production the comparison with null is false.
        if (activity.Production?.Ready > before.Ready) Events.SendEvent(new ProductionFinishedEvent(building));
    }

    void UpdateBuildingEntity(BuildingParam record, bool isForeign)
    {
        // Both checks come before an entity is created, so a rejected record leaves no half-made
        // building behind.
        if (!Design.Buildings.TryGet(new(record.BalancingId), out var type))
        {
            Log.Error<BuildingRecords>(
                $"Tried to set data for building with balancingId {record.BalancingId} which is not in balancing");
            return;
        }
        // Stand relies on this check when it takes the slot as not null.
        if (type.IsOutskirtBuilding && OutskirtSlotOf(type, new(record.BuildingGroundId)) is null)
        {
            Log.Error<BuildingRecords>(
                $"Outskirt Immutable data for Building Group Id {type.BuildingGroupId.Value} not found.");
            return;
        }
        if (record.Skin.Count > MaxSkins)
            Log.Warning<BuildingSkinsService>(
                $"Server sent a skin count of {record.Skin.Count} even though the max amount is {MaxSkins}!");
        var key = (isForeign, IdOf(record));
        // The kind is set at creation only; later records find the entity by its key and leave the
        // kind as it is.
        if (!buildings.TryGetValue(key, out var building))
            buildings[key] = building = CreateBuildingEntity(isForeign ? BuildingList.Visited : ListOf(type));
        // Only the first skin is worn. An empty list gives the default id, the building's own
        // look.
        var skin = new Id<SkinType>(record.Skin.FirstOrDefault());
        // Type and record are set first because Stand, Refresh and the traits work from the
        // entity.
        building.Set(new Building(record.BuildingId, type, new(record.BuildingGroundId), skin)).Set(record);
        // A building that the player is moving isn't pulled away; the server's place is noted as
        // its initial one instead.
        if (!building.Has<MoveSelectionTag>()) Stand(building);
        else if (record.Grid is { } grid) building.Set(new InitialGridTransform(grid.ToTransform()));
        Refresh(building);
        Get<BuildingTraits>().Apply(building);
    }

    /// <summary>
    /// The order decides: a guild building is never listed as an event building.
    /// </summary>
    BuildingList ListOf(BuildingType type) =>
        type.IsGuildBuilding ? BuildingList.Guild
        : Get<BuildingTraits>().IsEventBuilding(type) ? BuildingList.Event
        : BuildingList.Island;

    void TriggerGridUpdate() => Events.SendEvent(new GridUpdatedEvent());

    static ServerBuildingIdentifier IdOf(BuildingParam record) => new(new(record.BuildingGroundId), record.BuildingId);

    void SetBuildingState(Entity building, BuildingState state)
    {
        building.TryGet<BuildingState>(out var before);
        // An unchanged state sends no event, so Refresh can be called repeatedly.
        if (state == before) return;
        building.Set(state);
        Get<BuildingTraits>().SetFocus(building, state);
        Events.SendEvent(new BuildingStateChangeEvent(building, before, state));
    }

    /// <summary>
    /// The owner tag has to agree with the key's flag: RemoveBuilding rebuilds the key from it, and
    /// Own finds buildings by it.
    /// </summary>
    Entity CreateBuildingEntity(BuildingList list)
    {
        var building = World.Create().Set(list).Set(new DisabledByType())
            .Set(new ViewAssetReference(BuildingView.Template));
        return list == BuildingList.Visited ? building.Set<OtherPlayerOwnedTag>() : building.Set<PlayerOwnedTag>();
    }

    /// <summary>Those beside the grid have a place made for them; the others are where their record says.</summary>
    void Stand(Entity building)
    {
        var type = building.Get<Building>().Type;
        // Tried in turn: the slot beside the grid, the place in the record, then a free place. If
        // none is found, only an error is logged and the entity stays without a place.
        var ground = Get<IBuildingGroundService>()[building.Get<Building>().Ground].Current;
        if (type.IsOutskirtBuilding) StandBeside(building, OutskirtSlotOf(type, ground.Type.Id)!);
        else if (building.Get<BuildingParam>().Grid is { } grid) Get<BuildingSpace>().Put(building, grid.ToTransform());
        else if (Get<BuildingSpace>().GetFreePosition(ground, type) is { } room) SettleAt(building, room);
        else Log.Error<BuildingRecords>($"There is no room for building {building.Get<Building>().Id}.");
    }

    /// <summary>
    /// Null if the ground's layout has no slot for the building's group.
    /// </summary>
    OutskirtBuildingSlotImmutableData? OutskirtSlotOf(BuildingType type, Id<BuildingGroundType> ground) =>
        Get<IBuildingGroundService>()[ground].Current.Layout.OutskirtBuildingSlots
            .FirstOrDefault(slot => slot.BuildingGroupId == type.BuildingGroupId);

    static void StandBeside(Entity building, OutskirtBuildingSlotImmutableData slot)
    {
        // The slot gives degrees around the vertical axis, while the quaternion needs radians.
        var turned = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians((float)slot.Rotation));
        building.Set(new WorldPosition(slot.Position.ToVector3())).Set(new WorldRotation(turned));
    }

    /// <summary>The server doesn't know yet where a building is that the player was given.</summary>
    void SettleAt(Entity building, GridTransform room)
    {
        Get<BuildingSpace>().Put(building, room);
        // Request and type are made before waiting, so the background task doesn't touch the
        // entity, which may be gone by then.
        var request = new MoveBuildingRequest { BuildingId = building.Get<Building>().Id, Grid = room.ToParam() };
        var type = building.Get<Building>().Type;
        // For a visited building, the place is chosen only on this device; the request would name
        // an id among the player's own.
        if (building.Has<PlayerOwnedTag>()) Guard.InBackground(MoveBuildingInBackgroundAsync);

        async Task MoveBuildingInBackgroundAsync()
        {
            // If sending throws, the building isn't marked as seen.
            await Get<INetworkService>().SendNetworkMessageAsync(request);
            Get<IBuildingSeenStatusService>().TryMarkBuildingIdAsSeen(type.Id);
        }
    }
}
