/*
 * Works out the offers of one category from the design data, the inventory, the player's level and
 * the buildings standing in the world. Nothing is kept between calls, so each answer holds only
 * for the moment it was made. In joins the offers from Stored and Of, ObstacleFor adds the check
 * on effects that the list leaves out, and Again rebuilds the list to find the same offer afresh.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Works out what the build menu offers.</summary>
sealed class BuildingOffers : GameService
{
    /// <summary>First what is stored, then what can be built, then the rest; all in the designer's order.</summary>
    public IReadOnlyList<BuildingOffer> In(BuildingCategory category)
    {
        var groups = Design.BuildingGroups.Where(group => group.Category == category).ToList();
        // False sorts before true and the sort is stable, so what can be had comes first and both
        // halves keep the order of the groups.
        return
        [
            .. groups.SelectMany(group => Design.Levels.Of(group.Id)).SelectMany(Stored),
            .. from kind in groups
               from building in Design.Levels.Of(kind.Id).Take(1)
               where building is { RelatedEvent: null, IsGuildBuilding: false }
               let offer = Of(building, kind)
               orderby offer.Obstacle is not null
               select offer,
        ];
    }

    /// <summary>The last look before the player takes a building in hand: somebody must live or work there.</summary>
    public Obstacle? ObstacleFor(BuildingOffer offer)
    {
        // A stored building is already finished, so the effects of its finished state count, not
        // those of construction.
        var isNew = offer.Source == PlaceBuildingType.Construct;
        var effects = (isNew ? offer.Building.ConstructionStates : offer.Building.FinishStates).Effects;
        return offer.Obstacle ?? Obstacle.Of(Design, effects.EffectResources, Get<IPlayerFacts>());
    }

    /// <summary>The same once more; null if the player can't have it or not pay for it.</summary>
    public BuildingOffer? Again(BuildingOffer offer)
    {
        var (building, inventory) = (offer.Building, Get<IPlayerInventoryService>());
        var isFree = offer.Source != PlaceBuildingType.Construct;
        // The price is looked at only once a matching offer is found, and not at all for a stored
        // building.
        return In(Design.BuildingGroups[building.BuildingGroupId].Category)
            .Where(next => next.Building == building && next.Source == offer.Source && ObstacleFor(next) is null)
            .FirstOrDefault(_ => isFree || building.ConstructionStates.Costs.MissingToPay(Design, inventory) is []);
    }

    BuildingOffer Of(BuildingType building, BuildingGroupType group)
    {
        // Stored buildings of all levels count towards the limit: with 2 standing, 1 stored and a
        // limit of 3, none can be built. A null limit makes the comparison false.
        var stored = Design.Levels.Of(group.Id).SelectMany(Stored).Sum(offer => offer.Owned);
        var owned = Standing(group) + stored;
        var limit = group.MaxAmountAt(Get<IPlayerFacts>().Level);
        var obstacle = Obstacle.Of(Design, building.ConstructionStates.Requirements, Get<IPlayerFacts>())
            ?? (owned >= limit ? WhenAllOwned(group, stored) : null);
        return new(building, owned, limit, obstacle)
        {
            IsNew = obstacle is null && !Get<SeenBuildings>().Contains(building),
        };
    }

    /// <summary>
    /// Something in storage outranks the other reasons. Otherwise the first step above the player's
    /// level is named: with steps at 5 and 10, a player at 7 is told 10.
    /// </summary>
    Obstacle WhenAllOwned(BuildingGroupType group, long stored) =>
        stored > 0 ? Obstacle.Called("stored")
        : group.MaxAmount.FirstOrDefault(step => step.PlayerLevel > Get<IPlayerFacts>().Level) is { } next
            ? Obstacle.Called("more", next.PlayerLevel)
        : Obstacle.Called("allOwned");

    int Standing(BuildingGroupType group) => Get<Engine.Entities.World>()
        .With<Building>().Without<OtherPlayerOwnedTag>().Without<MoveSelectionTag>()
        .Count(building => building.Get<Building>().Type.BuildingGroupId == group.Id);

    IEnumerable<BuildingOffer> Stored(BuildingType building)
    {
        // One building can give two offers, since the two items are counted apart.
        var inventory = Get<IPlayerInventoryService>();
        if (inventory.Amount(building.Item) is > 0 and var given)
            yield return new(building, given) { Source = PlaceBuildingType.UnlimitedStorage };
        if (inventory.Amount(building.StoredItem) is > 0 and var stored)
            yield return new(building, stored) { Source = PlaceBuildingType.LimitedStorage };
    }
}
