using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Energy;

/// <summary>The pools were refreshed from the server.</summary>
public sealed record EnergyUpdatedEvent : IGameEvent;

/// <summary>The player's energy pools as the server last told them. The client never regenerates them itself.</summary>
public interface IEnergyService
{
    /// <summary>Replaces all pools. Every given pool's callbacks fire, changed or not.</summary>
    void SetEnergyParams(IEnumerable<EnergyParam> pools);

    /// <summary>Replaces or adds one pool. Its callbacks fire if it differs.</summary>
    void UpdateEnergyParam(EnergyParam pool);

    bool TryGetEnergyParam(Id<EnergyType> energy, [NotNullWhen(true)] out EnergyParam? pool);

    int GetEnergyAmount(Id<EnergyType> energy);

    /// <summary>
    /// How much of an energy item has moved into its pool; null for any other item. The rest follows soon, so only both
    /// together are what the player has.
    /// </summary>
    int? GetAmountInPool(InventoryItemData item);

    int GetBuffedMaxEnergyAmount(Id<EnergyType> energy);

    void RegisterForSpecificEnergyChange(Id<EnergyType> energy, Action<EnergyParam> callback);

    void UnregisterForSpecificEnergyChange(Id<EnergyType> energy, Action<EnergyParam> callback);

    /// <summary>Asks the server, which also turns held energy items into energy.</summary>
    Task UpdateEnergyAsync();
}
