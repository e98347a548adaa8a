using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>The server has told something about a ground.</summary>
public sealed record BuildingGroundDataUpdatedEvent(BuildingGround Ground) : IGameEvent;

/// <summary>What the player has of each ground, and how it grows.</summary>
public interface IBuildingGroundService
{
    /// <summary>Also for grounds that the player doesn't own yet.</summary>
    IValue<BuildingGround> this[Id<BuildingGroundType> ground] { get; }

    /// <summary>Those on which the player can build.</summary>
    IEnumerable<BuildingGround> Owned { get; }

    /// <summary>The expansion that the player should buy next; null when there is none.</summary>
    int? RecommendedExpansion(Id<BuildingGroundType> ground);

    /// <summary>Buys an expansion for the price of the ground's next one. False if it wasn't to be had.</summary>
    Task<bool> UnlockExpansionAsync(Id<BuildingGroundType> ground, int expansion);

    /// <summary>Takes an expansion that the player holds already.</summary>
    Task<bool> PlaceExpansionAsync(Id<BuildingGroundType> ground, int expansion);
}
