using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Island.Placing;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>One building of the construction list or the storage list.</summary>
/// <param name="IslandId">Where it would be placed.</param>
public sealed record BuildingScrollerDisplayData(
    BuildingType Building, Id<BuildingGroundType> IslandId, PlaceBuildingType PlaceBuildingType)
{
    public bool IsRequirementMet => UnmetRequirement is null;

    public bool IsMaxAmountReached => MaxAmountReached is not null;

    public bool IsPurchaseAllowed => IsRequirementMet && !IsMaxAmountReached;

    internal UnavailableReason? UnmetRequirement { get; init; }

    internal UnavailableReason? MaxAmountReached { get; init; }

    /// <summary>What the island must be able to spare. A stored building takes effect at once.</summary>
    internal IReadOnlyList<ItemTransaction> Effects =>
        (PlaceBuildingType == PlaceBuildingType.Construct ? Building.ConstructionStates : Building.FinishStates)
        .Effects.EffectResources;
}
