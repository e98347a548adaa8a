using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Progression.Runes;
using Kestrel.Tidewood.Game.Progression.Unlocks;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Keeps the shrine lit.</summary>
sealed class PlacingRunes : IHabit
{
    public bool Act(Islander player)
    {
        var shrine = player.Get<IShrineService>();
        if (!player.Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Shrine)
            || shrine.AreAllAllowedRunesActive || !shrine.TryGetAvailableRuneIds(out var runes)) return false;
        var rune = runes.FirstOrDefault(rune => rune.Amount > 0 && !shrine.IsRuneActive(rune.BalancingId));
        return rune != default && player.Do(() => shrine.ActivateRuneAsync(rune.BalancingId));
    }
}
