using System.Numerics;

namespace Kestrel.Tidewood.Design.Island;

/// <summary>The sea in which all grounds lie. Places are x and z of the world, in tiles.</summary>
public sealed record ArchipelagoImmutableData
{
    /// <summary>The corner of the open water with the smallest x and z.</summary>
    public IReadOnlyList<double> SeaMin { get; init; } = [0, 0];

    public IReadOnlyList<double> SeaMax { get; init; } = [81, 81];

    /// <summary>Where the camera looks when the game begins.</summary>
    public IReadOnlyList<double> OpeningView { get; init; } = [0, 0];

    /// <summary>The camera's distance when the game begins.</summary>
    public double OpeningZoom { get; init; } = 60;

}

/// <summary>A place for one thing that takes no tiles: a resident, a board, a ship.</summary>
public sealed record WorldSlotType : IRecord<WorldSlotType>
{
    public static readonly Id<WorldSlotType> Boatyard = new(1), FishingIsland = new(20), MysteryIsland = new(32);
    public static readonly Id<WorldSlotType> MarketShip = new(2), DailyQuests = new(6), FishingShip = new(10001);
    public static readonly Id<WorldSlotType> Achievements = new(8), Shrine = new(10), SkinMerchant = new(18001);
    public static readonly Id<WorldSlotType> PlayerTournament = new(22001), GuildTournament = new(22002);
    public static readonly Id<WorldSlotType> CruiseShip = new(23), CruiseTournament = new(22501);
    public static readonly Id<WorldSlotType> LeagueStatue = new(31), GuildLighthouse = new(21201);
    public static readonly Id<WorldSlotType> GuildProjectHouse = new(21202), GuildBank = new(21203);
    public static readonly Id<WorldSlotType> GuildLog = new(21204), GuildSquare = new(21205);

    public Id<WorldSlotType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>With it, the slot moves with the player's building of this group.</summary>
    public Id<BuildingGroupType>? BuildingGroupId { get; init; }

    /// <summary>In the world, or counted from the middle of its building.</summary>
    public IReadOnlyList<double> Position { get; init; } = [0, 0, 0];

    /// <summary>Degrees about the vertical axis.</summary>
    public double Rotation { get; init; }

    public double Scale { get; init; } = 1;

    /// <summary>How far around it nothing grows.</summary>
    public double Clearance { get; init; } = 1;
}

public static class Coordinates
{
    /// <summary>From x, y and z, or from x and z at height 0.</summary>
    public static Vector3 ToVector3(this IReadOnlyList<double> place) =>
        new((float)place[0], place.Count > 2 ? (float)place[1] : 0, (float)place[^1]);

    /// <summary>Its x and z.</summary>
    public static Vector2 ToVector2(this IReadOnlyList<double> place) => new((float)place[0], (float)place[^1]);

    /// <summary>About the vertical axis.</summary>
    public static Quaternion ToRotation(double degrees) =>
        Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians((float)degrees));
}
