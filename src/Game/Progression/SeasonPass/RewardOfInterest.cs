using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass;

/// <summary>The threshold that the views point at: the first with something unclaimed, or else the last.</summary>
/// <param name="FirstFinalReward">Where the vault begins, if that is no further on; else -1.</param>
readonly record struct RewardOfInterest(int Index, int FirstFinalReward, bool IsClaimable)
{
    public static RewardOfInterest Of(IReadOnlyList<SeasonThreshold> track, SeasonStanding standing)
    {
        var firstFinal = -1;
        foreach (var (index, threshold) in track.Index())
        {
            if (firstFinal < 0 && threshold.IsVaultLevel) firstFinal = index;
            if (standing.HasUnclaimed(threshold)) return new(index, firstFinal, standing.HasReached(threshold));
        }

        return new(Math.Max(0, track.Count - 1), firstFinal, false);
    }
}
