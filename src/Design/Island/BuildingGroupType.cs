using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Island;

/// <summary>A building with all its levels, as the build menu shows it.</summary>
public sealed record BuildingGroupType : IRecord<BuildingGroupType>
{
    public Id<BuildingGroupType> Id { get; init; }

    /// <summary>Below this player level one portion is preselected, so that a click can't spend everything.</summary>
    public int UseMaxStackSizeAsDefaultMinLevel { get; init; } = 12;
    public string Name { get; init; } = "";

    /// <summary>By ascending player level; none = no limit.</summary>
    public IReadOnlyList<MaxAmount> MaxAmount { get; init; } = [];

    /// <summary>The tab of the build menu that offers it.</summary>
    public BuildingCategory Category { get; init; }

    public IReadOnlyList<BuildingSubGroup> BuildingSubGroup { get; init; } = [];

    /// <summary>By default a picture of its first level, so that a bakery doesn't look like its bread.</summary>
    public string Icon { get => field ?? ModelIcon; init; }

    public string ModelIcon => $"building-{Name}";

    /// <summary>For buildings with recipes; without it, no advisor appears.</summary>
    public ProductionAdviceGiverData? AdviceGiver { get; init; }

    /// <summary>Only for buildings beside the grid: one on it would leave tiles taken for no visible reason.</summary>
    public bool HidePlacedBuildingIfRelatedEventIsNotActive { get; init; } = true;

    public QuestStatusCheckerHelper QuestStatus { get; init; } = new();

    /// <summary>Higher ones grow first with the camera far out; -1 = shrinks away; null = by its category.</summary>
    public int? SeamlessZoomPriority { get; init; }

    /// <summary>How many of one level are shown with the camera far out; null = any number.</summary>
    public int? SeamlessZoomMaxAmount { get; init; }

    /// <summary>The size of a building beside the grid with the camera far out.</summary>
    public double OutskirtBuildingSeamlessZoomScale { get; init; } = 1.5;

    /// <summary>Residents bring their orders here.</summary>
    public bool IsMarket { get; init; }

    /// <summary>People walk on it.</summary>
    public bool IsPath { get; init; }

    /// <summary>None = the default ones.</summary>
    public BuildingStateFocusSettings? FocusSettings { get; init; }

    /// <summary>How many a player of this level may own, stored ones included; null = any number.</summary>
    public int? GetMaxAmount(int playerLevel) =>
        MaxAmount.LastOrDefault(step => step.PlayerLevel <= playerLevel) is { Amount: >= 0 } step ? step.Amount : null;
}

/// <summary>How many of a group a player may own from a level on; -1 = any number.</summary>
public sealed record MaxAmount
{
    public int PlayerLevel { get; init; } = 1;
    public int Amount { get; init; }
}

public enum BuildingCategory { Homes, Production, Town, Decoration }

public enum BuildingSubGroup
{
    HomeProduction,
    TropicalProduction,
    EasternProduction,
    CollectFieldPlantationRice,
    CollectStables,
    CollectCottonSilkWeaver,
    CollectTailorGarmentSeamstress,
    CollectForges,
    CollectDinerBarFoodStand,
    CollectNursery,
}
