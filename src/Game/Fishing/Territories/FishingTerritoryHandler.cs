/*
 * Asks the design which fishing territory the currently active buffs unlock. The answer follows
 * the buffs at the moment of the call, and false comes with null.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Buffs;

namespace Kestrel.Tidewood.Game.Fishing.Territories;

/// <summary>Chooses the territory by the same rule as the server.</summary>
sealed class FishingTerritoryHandler : GameService
{
    public bool TryGetUnlockedFishingTerritoryReference([NotNullWhen(true)] out FishingTerritoryDefinition? unlocked) =>
        (unlocked = Design.UnlockedTerritory(Get<IBuffService>().Active.Current)) is not null;
}
