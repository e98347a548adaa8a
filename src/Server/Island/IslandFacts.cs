using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>Construction is over: of a new building at level 1, otherwise of an upgrade.</summary>
sealed record BuildingFinished(BuildingType Building, Id<BuildingGroundType> Ground) : Fact;

/// <summary>A stored building stands again.</summary>
sealed record BuildingPlaced(BuildingType Building, Id<BuildingGroundType> Ground) : Fact;

/// <summary>A building was stored or demolished.</summary>
sealed record BuildingRemoved(BuildingType Building, Id<BuildingGroundType> Ground) : Fact;

/// <summary>The player started it. Constant production that starts by itself isn't reported.</summary>
sealed record ProductionStarted(BuildingType Building, RecipeType Recipe, int Portions) : Fact;

/// <summary>A production that the player had started was called off.</summary>
sealed record ProductionCancelled(
    BuildingType Building, Id<RecipeType> Recipe, IReadOnlyList<ItemTransaction> Refund) : Fact;

sealed record ProductsCollected(
    BuildingType Building, RecipeType Recipe, IReadOnlyList<ItemTransaction> Products) : Fact;

sealed record ExpansionUnlocked(Id<BuildingGroundType> Ground) : Fact;

sealed record GroundLevelReached(Id<BuildingGroundType> Ground, int Level) : Fact;

sealed record IslandRenamed(Id<BuildingGroundType> Ground) : Fact;
