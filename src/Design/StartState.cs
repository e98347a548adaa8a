using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design;

/// <summary>What a new player finds.</summary>
public sealed record StartState
{
    public int Level { get; init; } = 1;
    public IReadOnlyList<ItemTransaction> Items { get; init; } = [];
    public IReadOnlyList<Id<FeatureUnlockType>> Features { get; init; } = [];

    /// <summary>Such as the base limits of the storage.</summary>
    public IReadOnlyList<Id<BuffType>> Buffs { get; init; } = [];

    public IReadOnlyList<StartGround> Grounds { get; init; } = [];

    /// <summary>The events that are running have been seen already, and their islands opened.</summary>
    public bool TakesPartInEvents { get; init; }

    /// <summary>The player is in a guild of neighbours, one that speaks this if there is any. Null for none.</summary>
    public string? GuildLanguage { get; init; }

    /// <summary>Caught already: they are in the encyclopedia and, as far as there is room, in the hold.</summary>
    public IReadOnlyList<Id<FishableType>> Fish { get; init; } = [];
}

public sealed record StartGround
{
    public Id<BuildingGroundType> Ground { get; init; }
    public int Level { get; init; } = 1;

    /// <summary>Client ids of the expansions that are open.</summary>
    public IReadOnlyList<int> Expansions { get; init; } = [];

    public IReadOnlyList<StartBuilding> Buildings { get; init; } = [];
}

public sealed record StartBuilding
{
    public Id<BuildingType> Building { get; init; }
    public int X { get; init; }
    public int Y { get; init; }
    public bool Rotated { get; init; }

    /// <summary>What is done there already, and waits to be picked up.</summary>
    public Id<RecipeType>? Ready { get; init; }
}
