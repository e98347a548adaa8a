using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>Where a building comes from.</summary>
public enum PlaceBuildingType
{
    Construct,

    /// <summary>The player has put it away.</summary>
    LimitedStorage,

    /// <summary>It is a present, and hasn't stood anywhere yet.</summary>
    UnlimitedStorage,
}

/// <summary>On the preview building.</summary>
public readonly record struct BuildingPlacementIntent(PlaceBuildingType Value);

/// <summary>On a preview that follows one like it, such as the next stone of a path.</summary>
public readonly record struct NextOfSeriesTag;

public sealed record MovementStartedEvent(Entity Entity) : IGameEvent;

public sealed record MovementEndedEvent(Entity Entity) : IGameEvent;

/// <summary>A preview has become a real building.</summary>
public sealed record BuildingSetDownEvent(BuildingType Building, GridTransform Place) : IGameEvent;

/// <summary>
/// The building in the player's hand: a preview in placement mode, or a standing one in edit mode. The mode is on for
/// as long as the building is held.
/// </summary>
public interface IBuildingPlacement
{
    /// <summary>Null for none.</summary>
    IValue<Entity?> Held { get; }

    /// <summary>Whether all tiles under it are free.</summary>
    IValue<bool> Fits { get; }

    /// <summary>Enters placement mode. Null if something is held already.</summary>
    Entity? CreatePreviewBuilding(BuildingType building, Id<BuildingGroundType> ground, PlaceBuildingType source);

    /// <summary>Removes the preview building.</summary>
    void ExitPlacementMode();

    /// <summary>One of the player's own on the grid, of a kind that may be moved.</summary>
    bool IsBuildingMovable(Entity building);

    /// <summary>Enters edit mode. False if it isn't movable, or something is held already.</summary>
    bool StartMovementOfBuilding(Entity building);

    /// <summary>Puts the moved building back where it stood.</summary>
    void CancelEditMode();

    void Rotate();

    /// <summary>Moves the held building as far as its ground reaches.</summary>
    void Move(GridTransform wanted);

    /// <summary>
    /// The nearest place where the held building fits, and the middle of that: one that the player can click, if there
    /// is any, and not behind a roof.
    /// </summary>
    /// <param name="isCovered">Tells whether the player can't click this place.</param>
    (GridTransform Place, Vector3 Middle)? FindRoom(Func<Vector3, bool> isCovered);

    /// <summary>Sets it down. If that can't be, it stays in the hand, and the player reads why.</summary>
    Task<bool> ConfirmAsync();
}
