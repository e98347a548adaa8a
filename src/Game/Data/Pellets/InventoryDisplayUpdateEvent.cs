using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Data.Inventories;

namespace Kestrel.Tidewood.Game.Data.Pellets;

/// <summary>A change of an inventory is to be seen now: its pellet has landed, or it has none.</summary>
public sealed record InventoryDisplayUpdateEvent(InventoryChange Change) : IGameEvent;
