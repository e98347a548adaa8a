using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Placing;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Works out whether each building of the menu can be had now, and why not.</summary>
sealed class BuildingEntries : GameService
{
    IPlayerFacts Player => Get<IPlayerFacts>();

    /// <summary>Those that can be built come first. Event buildings are listed while their event runs.</summary>
    public IReadOnlyList<BuildingScrollerDisplayData> Of(ConstructionTabData tab) =>
    [
        .. from building in tab.Buildings
           where IsRequiredEventActive(building)
           let entry = Of(building, tab.IslandId, PlaceBuildingType.Construct)
           orderby !entry.IsPurchaseAllowed
           select entry,
    ];

    public BuildingScrollerDisplayData Of(
        BuildingType building, Id<BuildingGroundType> island, PlaceBuildingType source) =>
        new(building, island, source)
        {
            // What the player has put away had met them, even if its level asks for more by now.
            UnmetRequirement = source == PlaceBuildingType.LimitedStorage
                ? null
                : UnavailableReason.Of(Design, building.ConstructionStates.Requirements, Player),
            MaxAmountReached =
                source == PlaceBuildingType.Construct ? MaxAmountReached(building.BuildingGroupId) : null,
        };

    public bool IsRequiredEventActive(BuildingType building) =>
        building.RelatedEvent is not { } related || Get<IEventService>().TryGetActiveEventByBalancingId(related, out _);

    /// <summary>Standing and stored ones together.</summary>
    public long Owned(Id<BuildingGroupType> group) =>
        Get<IBuildingFacts>().GetAmountOfConstructedBuildings(group)
        + Design.Levels.Of(group).Sum(level => Player.GetAmount(level.Item) + Player.GetAmount(level.StoredItem));

    /// <summary>Null if the island can spare the people and whatever else the building takes.</summary>
    public UnavailableReason? MissingPopulation(BuildingScrollerDisplayData entry) =>
        UnavailableReason.Of(Design, entry.Effects, Player);

    UnavailableReason? MaxAmountReached(Id<BuildingGroupType> group)
    {
        if (Get<IRequirementService>().Buildings.OwnedRequirementCheck(group).Check(out var hasStored).IsMet())
            return null;
        if (hasStored) return UnavailableReason.Called("stored");
        var limits = Design.BuildingGroups[group].MaxAmount;
        return limits.FirstOrDefault(step => step.PlayerLevel > Player.Level) is { } next
            ? UnavailableReason.Called("more", next.PlayerLevel)
            : UnavailableReason.Called("allOwned");
    }
}
