/*
 * Fills the building storage to its limit, stores one building beyond it through the dialog for a
 * full shed, and then places buildings until none is stored. FindNext picks what to store, and
 * Rearranging does the single steps of storing and placing. TryPlaceAll runs only if TryStoreAll
 * has succeeded.
 */
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Buildings.Conditions;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Once puts away what it can, more than fits into the shed, and sets it all up again.</summary>
sealed class ClearingIsland() : Occasional(first: 16, visitsBetween: 1000)
{
    protected override bool TryAct(Islander player)
    {
        // The price of the next slot is checked before anything is moved. Without a next slot the
        // price is an empty list.
        if (!player.CanPay(Rearranging.NextSlot(player)?.Cost ?? [])) return false;
        player.TryByHand("clear the island", () => TryStoreAll(player) && TryPlaceAll(player));
        return true;
    }

    static long Stored(Islander player) =>
        player.Get<IPlayerInventoryService>().GetAmount(InventoryGroupType.StoredBuildings);

    static bool TryStoreAll(Islander player)
    {
        // Read once at the start. With a limit of 5 the loop stores until 5 are in, and the last
        // building must bring the count to 6, above this number.
        var room = player.Get<IPlayerInventoryService>().Limit(InventoryGroupType.StoredBuildings).Current;
        while (Stored(player) < room)
            if (FindNext(player) is not { } building || !Rearranging.TryStore(player, building)) return false;
        // One more building has to be left when the shed is full, otherwise there is nothing to
        // exceed the limit with.
        if (FindNext(player) is not { } last) return false;
        Rearranging.PressStore(player, last);
        player.Press(player.See<BuildingStorageFullDialog>()?.Find<CostButton>());
        player.See<BuildingStorageConfirmationDialog>()?.Complete(true);
        player.Hand.RunFor(1);
        player.LookUp();
        return Stored(player) > room;
    }

    static bool TryPlaceAll(Islander player)
    {
        // Ends at an empty shed or at the first building that can't be placed.
        while (Stored(player) > 0)
            if (!Rearranging.TryPlace(player)) return false;
        return true;
    }

    /// <summary>
    /// Takes idle buildings of the first ground that may be stored and have no reason to stay. The
    /// cast to a nullable lets an empty search come out as null, which TryStoreAll checks for.
    /// </summary>
    static Entity? FindNext(Islander player) => player.Buildings.Where(building => building.IsIn(BuildingState.Idle)
        && building.Get<Building>().Type is var type && type.IslandTypeId == player.Design.BuildingGrounds[0].Id
        && player.Get<BuildingConditions>().IsStorable(type)
        && player.Get<BuildingStorageService>().ReasonToStay(building) is null).Cast<Entity?>().FirstOrDefault();
}
