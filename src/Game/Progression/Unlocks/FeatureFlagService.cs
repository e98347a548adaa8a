/*
 * Answers whether a feature is switched on from the last list that was set. SetFeatureFlags
 * replaces that list as a whole, so a feature missing from the new one is off, as is everything
 * before the first.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Unlocks;

/// <summary>What the server has switched on for this player.</summary>
public interface IFeatureFlagService
{
    bool IsFeatureFlagActive(FeatureFlagType feature);
}

sealed class FeatureFlagService : GameService, IFeatureFlagService
{
    IReadOnlyList<FeatureFlagParam> flags = [];

    public bool IsFeatureFlagActive(FeatureFlagType feature) =>
        flags.FirstOrDefault(flag => flag.Feature == feature)?.IsActive ?? false;

    public void SetFeatureFlags(IReadOnlyList<FeatureFlagParam> newFlags) => flags = newFlags;
}
