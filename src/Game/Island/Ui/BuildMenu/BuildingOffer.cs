using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Where a building comes from.</summary>
enum PlaceBuildingType
{
    Construct,

    /// <summary>The player has put it away.</summary>
    LimitedStorage,

    /// <summary>It is a present, and hasn't stood anywhere yet.</summary>
    UnlimitedStorage,
}

/// <summary>A building as the menu offers it now.</summary>
/// <param name="Owned">How many the player has. Of a stored building: how many are stored.</param>
/// <param name="Limit">How many the player may have; null = any number.</param>
/// <param name="Obstacle">Null if it can be had.</param>
sealed record BuildingOffer(BuildingType Building, long Owned, int? Limit = null, Obstacle? Obstacle = null)
{
    public PlaceBuildingType Source { get; init; }

    /// <summary>It can be had, and the player hasn't seen that yet.</summary>
    public bool IsNew { get; init; }
}
