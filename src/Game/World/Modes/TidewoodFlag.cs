namespace Kestrel.Tidewood.Game.World.Modes;

/// <summary>What the player is doing with the island. Several may be on at once.</summary>
[Flags]
public enum TidewoodFlag
{
    None = 0,
    PlacementMode = 1,
    EditMode = 2,
    BuildingSelectedMode = 4,
    SeamlessZoomMode = 8,
    Visiting = 16,
    Fishing = 32,
    Reeling = 64,
    Casting = 128,
    Boatyard = 256,

    /// <summary>From boarding the ship until going ashore, whichever of these is on.</summary>
    AtSea = Fishing | Reeling | Casting | Boatyard,

    Everything = -1,
}

public static class TidewoodFlagExtensions
{
    public static bool IsAnySet(this TidewoodFlag flags, TidewoodFlag check) => (flags & check) != 0;

    public static bool AreAllSet(this TidewoodFlag flags, TidewoodFlag check) => (check & ~flags) == 0;

    public static bool IsNotSet(this TidewoodFlag flags, TidewoodFlag check) => (flags & check) == 0;
}
