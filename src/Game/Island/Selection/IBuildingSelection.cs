using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.Island.Selection;

/// <summary>On the selected object of the world. Whoever sets or removes it changes the selection.</summary>
public readonly record struct InteractableObjectSelectedTag;

/// <summary>It can be tapped, but a tap doesn't select it: for all that answers a tap in its own way.</summary>
public readonly record struct IgnoreSelectionByTapTag;

public sealed record GridObjectSelectedEvent(Entity Entity) : IGameEvent;

/// <summary>Nothing is selected any more. The entity may be gone.</summary>
public sealed record GridObjectUnselectedEvent(Entity Entity) : IGameEvent;

/// <summary>The building that the player deals with.</summary>
public interface IBuildingSelection
{
    /// <summary>Null for none. It ends by itself when the building is gone, or has finished what it did.</summary>
    IValue<Entity?> Selected { get; }

    void Select(Entity building);

    void UnselectBuildings();

    /// <summary>Not if the command fails, or the player has selected another building by then.</summary>
    async Task UnselectAfterAsync(Entity building, Task<bool> command)
    {
        if (await command && Selected.Current == building) UnselectBuildings();
    }
}
