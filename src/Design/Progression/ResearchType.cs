namespace Kestrel.Tidewood.Design.Progression;

public sealed record ResearchType : IRecord<ResearchType>
{
    public Id<ResearchType> Id { get; init; }
    public string Name { get; init; } = "";
    public ResearchCategory Category { get; init; }

    /// <summary>Its shelf within the category, from 1.</summary>
    public int Tier { get; init; } = 1;

    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ResearchLevel> ResearchLevel { get; init; } = [];
    public string Icon { get => field ?? Name; init; }

    /// <summary>The icon of its book.</summary>
    public string Book { get; init; } = "book";

    public ResearchDetailsPanelAssetsContainer DetailsPanel { get; init; } = new();

    /// <summary>Researches of one category that share it are the volumes of one subject.</summary>
    public string OverviewType { get => field ?? Name; init; }

    /// <summary>Its number among them, in Roman numerals.</summary>
    public string Volume { get; init; } = "I";

    public int MaxAmountOfResearches => ResearchLevel.Count;

    /// <summary>Levels count from 1.</summary>
    public ResearchLevel? Level(int level) => ResearchLevel.FirstOrDefault(known => known.Id == level);
}

/// <summary>How a research looks in its panel. Colours are "#rrggbb"; empty = the usual.</summary>
public sealed record ResearchDetailsPanelAssetsContainer
{
    public string IslandIcon { get; init; } = "";
    public string ResourceHolderBackgroundColor { get; init; } = "";
    public string BookHighlightColor { get; init; } = "";
}

public sealed record ResearchLevel
{
    public int Id { get; init; }

    /// <summary>They replace those of the level before.</summary>
    public IReadOnlyList<Id<BuffType>> EffectBuffId { get; init; } = [];

    public IReadOnlyList<ItemTransaction> Cost { get; init; } = [];

    public Id<BuffType>? ShownBuff => EffectBuffId is [var first, ..] ? first : null;
}

public enum ResearchCategory { Production, Orderboard, BuildingStorage, Fishing }
