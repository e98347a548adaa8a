/*
 * Handles the commands that change where a building is or how it looks, and those that turn it
 * into an item and back. Storing removes the building and adds an item; placing takes the item and
 * makes a new building. TakeStored is the shared way out of storage, for placing as well as
 * demolishing. PlacementRules judges the position, while BuildingFeature adds and removes
 * buildings and tells which buffs change, which the answers pass on to the client.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>Buildings are moved, styled, stored, placed again and demolished.</summary>
sealed class PlacementFeature(
    DesignData design, Clock clock, BuildingFeature buildings, PlacementRules placement, StorageLimits storage,
    RequirementChecker requirements) : Feature
{
    const int MaxSkins = 5;

    [Command(CommandCode.MoveBuilding)]
    MoveBuildingResponse Move(Player player, MoveBuildingRequest request)
    {
        var building = player.Island.Building(request.BuildingId);
        // Only the move command asks this; placing a stored building goes to PlacementRules
        // directly.
        if (!design.Buildings[building.Type].IsMovable)
            throw new Refused(StatusCode.BuildingNotMovable);
        placement.Place(player, building, request.Grid);
        return new() { Building = building.ToParam(clock.Now) };
    }

    [Command(CommandCode.StyleBuilding)]
    StyleBuildingResponse Style(Player player, StyleBuildingRequest request)
    {
        var building = player.Island.Building(request.BuildingId);
        if (request.SkinId.Count > MaxSkins)
            throw new Refused(StatusCode.InvalidBuildingSkinSlotCount);
        // A skin is owned if the inventory holds at least one of its item. Only skins available
        // for this type count, so owning one for another building doesn't help.
        var owned = design.Buildings[building.Type].AvailableSkins
            .Where(skin => player.Inventory.GetAmount(design.Skins[skin].Item) > 0);
        // Id 0 is accepted without owning anything. Except compares as sets, so the same skin may
        // fill several slots.
        if (request.SkinId.Except([0, .. owned.Select(skin => skin.Value)]).Any())
            throw new Refused(StatusCode.InvalidBuildingSkinId);
        // Replaces the whole list in the order sent; an empty request clears the skins.
        building.Skins = [.. request.SkinId];
        return new() { Building = building.ToParam(clock.Now) };
    }

    [Command(CommandCode.StoreBuilding)]
    StoreBuildingResponse Store(Player player, StoreBuildingRequest request)
    {
        var building = player.Island.Building(request.BuildingId);
        var type = design.Buildings[building.Type];
        if (!type.IsStorable)
            throw new Refused(StatusCode.BuildingNotStorable);
        // Not every type has a storage group with a shed, hence the null-conditional steps down to
        // the requirements.
        var shed = design.InventoryGroups.Find(type.StorageInventoryGroupId)?.BuildingStorage;
        requirements.Require(player, design.Researches.Find(shed?.ResearchToExpandStorage)?.Requirements);
        // Room is checked while the building still stands, before it is removed and its item
        // added.
        storage.RequireRoomFor(player, new ItemTransaction(type.StoredItem, 1));
        var change = buildings.Remove(player, building);
        player.Inventory.Adjust(new ItemTransaction(type.StoredItem, 1));
        return new() { RemovedBuffId = { change.Removed } };
    }

    [Command(CommandCode.PlaceBuilding)]
    PlaceBuildingResponse Place(Player player, PlaceBuildingRequest request)
    {
        var type = TakeStored(player, request.BalancingId, request.TakeFromLimitedStorage);
        // The ground is settled here and stays with the building; the next step only sets the
        // position on it.
        var building = buildings.Add(player, type.Id, placement.GroundFor(player, type, request.BuildingGroundId));
        placement.Place(player, building, request.Grid);
        // Activated once it has its place; the change returned lists the buffs that the client
        // must add.
        var change = buildings.Activate(player, building);
        player.Report(new BuildingPlaced(type, building.Ground));
        return new() { Building = building.ToParam(clock.Now), AddedBuffId = { change.Added } };
    }

    [Command(CommandCode.DestructBuilding)]
    DestructBuildingResponse Destruct(Player player, DestructBuildingRequest request)
    {
        // The building object stays usable after its removal, so its type can still be read for
        // Demolish.
        var building = player.Island.Building(request.BuildingId);
        var change = buildings.Remove(player, building);
        buildings.Demolish(player, design.Buildings[building.Type]);
        return new() { RemovedBuffId = { change.Removed } };
    }

    [Command(CommandCode.DemolishStoredBuilding)]
    DemolishStoredBuildingResponse DemolishStored(Player player, DemolishStoredBuildingRequest request)
    {
        // No building stands here, so only the item is used up and the demolition recorded; no
        // buffs are removed.
        var type = TakeStored(player, request.BalancingId, request.TakeFromLimitedStorage);
        buildings.Demolish(player, type);
        return new();
    }

    /// <summary>Stored buildings are items: those put away by the player in one group, gifts in another.</summary>
    BuildingType TakeStored(Player player, int id, bool isPutAway)
    {
        var type = design.Buildings.Find(new(id)) ?? throw new Refused(StatusCode.InvalidBuildingId);
        // One type has two items, and the flag picks which is spent: StoredItem, the one Store
        // adds, or Item. Holding only the other kind is refused.
        var item = isPutAway ? type.StoredItem : type.Item;
        if (player.Inventory.GetAmount(item) < 1)
            throw new Refused(StatusCode.NotEnoughResources);
        player.Inventory.Adjust(new ItemTransaction(item, -1));
        return type;
    }
}
