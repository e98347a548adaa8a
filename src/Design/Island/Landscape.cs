namespace Kestrel.Tidewood.Design.Island;

/// <summary>How a ground looks around its grid. Places are x and z, counted from the ground's origin.</summary>
public sealed record Landscape
{
    public LandscapeTheme Theme { get; init; }

    /// <summary>Land beside the expansions: capes where they touch them, islets where they don't.</summary>
    public IReadOnlyList<Headland> Headlands { get; init; } = [];

    public IReadOnlyList<Prop> Props { get; init; } = [];

    /// <summary>Where the board with the island's name stands.</summary>
    public IReadOnlyList<double> NameSign { get; init; } = [0, 0];

    public IReadOnlyList<BoatRoute> Boats { get; init; } = [];

    /// <summary>How many birds circle above it.</summary>
    public int Gulls { get; init; }

    public string GullView { get; init; } = "animal/gull";
}

/// <summary>Decides colours, beaches and plants.</summary>
public enum LandscapeTheme { Meadow, Tropical, Eastern, Rocky, Misty }

public sealed record Headland
{
    public IReadOnlyList<double> Position { get; init; } = [0, 0];

    /// <summary>Of its grass; the beach lies around that.</summary>
    public double Radius { get; init; }
}

/// <summary>
/// A model that only pleases the eye. One that stands on an expansion goes when that is unlocked, unless it is a road.
/// </summary>
public sealed record Prop
{
    public string View { get; init; } = "";

    /// <summary>With three numbers, the second is the height.</summary>
    public IReadOnlyList<double> Position { get; init; } = [0, 0];

    /// <summary>Degrees about the vertical axis.</summary>
    public double Rotation { get; init; }

    public double Scale { get; init; } = 1;

    /// <summary>How far around it nothing grows.</summary>
    public double Clearance { get; init; } = 1.2;

    /// <summary>Buildings may stand on it.</summary>
    public bool IsRoad { get; init; }
}

/// <summary>A boat that sails in a circle.</summary>
public sealed record BoatRoute
{
    public string View { get; init; } = "";

    /// <summary>Of the circle's centre.</summary>
    public IReadOnlyList<double> Position { get; init; } = [0, 0];

    public double Radius { get; init; } = 4;

    /// <summary>Tiles a second.</summary>
    public double Speed { get; init; } = .8;
}

/// <summary>What locked expansions of one size look like.</summary>
public sealed record ExpansionBlockerDefinition
{
    public int Width { get; init; } = 9;
    public int Height { get; init; } = 9;
    public ExpansionBlocker Blocker { get; init; }

    /// <summary>The model of the sign on those that can be bought.</summary>
    public string PurchasableSign { get; init; } = "sign/stake";

    /// <summary>The larger sign on the one that the game recommends.</summary>
    public string RecommendedSign { get; init; } = "sign/for-sale";

    /// <summary>What stands on all of them as long as the player may not buy any yet.</summary>
    public string LockedSign { get; init; } = "sign/locked-stake";

    public ExpansionUnlockedVfx UnlockedVfx { get; init; }
}

/// <summary>What covers a locked expansion.</summary>
public enum ExpansionBlocker { Copse, Firs, Orchard, Wildflowers, Boulders, Jungle, Bamboo, Blossoms, Heath, Mushrooms }

/// <summary>What flies up when an expansion is cleared.</summary>
public enum ExpansionUnlockedVfx { Leaves, Petals, Sparks }
