using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>A building has come from the menu and stands.</summary>
public sealed record BuildingSetDownEvent(BuildingType Building, GridTransform Place) : IGameEvent;

/// <summary>
/// The building in the player's hand: a new one that looks for its place, or one that moves. It is dragged, turned, and
/// set down or put back.
/// </summary>
public interface IBuildingPlacement
{
    /// <summary>Null for none.</summary>
    IValue<Entity?> Held { get; }

    /// <summary>Whether it can be set down where it is.</summary>
    IValue<bool> Fits { get; }

    /// <summary>What setting it down costs: only new buildings cost something.</summary>
    IReadOnlyList<ItemAmount> Costs { get; }

    /// <summary>Lets the player choose where to build. False if there is no room at all; the player reads so.</summary>
    /// <param name="near">Where to begin; null = where the player looks.</param>
    bool BeginConstruction(BuildingType building, GridTransform? near = null);

    /// <summary>Lets the player choose where to put a stored building.</summary>
    bool BeginPlacing(BuildingType building, bool takeFromLimitedStorage, GridTransform? near = null);

    /// <summary>Lifts a building. False for one that has to stay where it is.</summary>
    bool BeginMove(Entity building);

    void Rotate();

    /// <summary>Sets it down. If that can't be, it stays in the hand, and the player reads why.</summary>
    Task<bool> ConfirmAsync();

    /// <summary>Puts it back where it came from.</summary>
    void Cancel();
}
