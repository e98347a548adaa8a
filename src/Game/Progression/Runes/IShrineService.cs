using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Runes;

public sealed record ShrineActiveRunesUpdatedEvent : IGameEvent;

/// <summary>The amount of a rune's item has changed.</summary>
public sealed record ShrineAvailableRunesUpdatedEvent : IGameEvent;

/// <param name="Amount">How many placings the player can pay for.</param>
public readonly record struct AvailableRune(Id<RuneType> BalancingId, long Amount);

/// <summary>Runes that run in the shrine, and those that could. A running rune's buffs are active.</summary>
public interface IShrineService
{
    /// <summary>Floats up when the locked shrine is tapped; {0} is the level that opens it.</summary>
    string ShrineNotActiveLocaKey => "shrine.locked";

    bool AreAllAllowedRunesActive { get; }

    /// <summary>The list is complete: a rune that it lacks has ended.</summary>
    void SetActiveRunes(IEnumerable<RuneParam> runeParams);

    bool TryGetAvailableRuneIds(out IReadOnlyList<AvailableRune> runes);

    /// <summary>The one that ends first comes first.</summary>
    IReadOnlyList<Id<RuneType>> GetActiveRunes();

    /// <summary>False if the server refused or wasn't reached; the player has then read why.</summary>
    Task<bool> ActivateRuneAsync(Id<RuneType> rune);

    bool IsRuneActive(Id<RuneType> rune);

    bool HasAvailableRunesInInventory() => TryGetAvailableRuneIds(out _);

    /// <summary>-1 if it isn't running.</summary>
    int GetActiveRuneEndTime(Id<RuneType> rune);
}
