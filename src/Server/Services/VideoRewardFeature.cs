using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Profile;

namespace Kestrel.Tidewood.Server.Services;

/// <summary>
/// Limits what videos earn. That one was watched is only the client's word, so every command that pays for a video
/// counts it here first, unless a timer limits it.
/// </summary>
sealed class VideoRewardFeature(DesignData design, ActionCounterFeature counters) : Feature
{
    /// <summary>Counts one video, or refuses at the day's limit. Returns the counter for the answer.</summary>
    public PlayerActionCounterParam Count(Player player, Id<AdvertisementPlacement> placement) =>
        counters.Count(player, CounterOf(placement));

    /// <summary>The same for a command whose answer has no field for the counter.</summary>
    public void CountAndPush(Player player, Id<AdvertisementPlacement> placement) =>
        counters.CountAndPush(player, CounterOf(placement));

    PlayerActionCounterType CounterOf(Id<AdvertisementPlacement> placement) =>
        design.AdvertisementPlacements.Find(placement)?.ActionCounterId is { } counter
            ? design.PlayerActionCounters[counter]
            : throw new Refused(StatusCode.InvalidData);
}
