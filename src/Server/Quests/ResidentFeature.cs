using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Quests;

/// <summary>Nobody lives on the island yet.</summary>
sealed class ResidentFeature(DesignData design, Clock clock) : Feature
{
    public override void Describe(Player player, PlayerGameStateResponse state) =>
        state.FriendshipPeriodEndTime = clock.Now + design.Constants.FriendshipPeriodDuration;
}
