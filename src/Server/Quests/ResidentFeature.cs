using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Quests;

/// <summary>Tells the end of the friendship period. There are no residents yet.</summary>
sealed class ResidentFeature(DesignData design, Clock clock) : Feature
{
    public override void AddToGameState(Player player, PlayerGameStateResponse state)
    {
        state.Npc.AddRange(design.Npcs.Select(npc => player.Get<ResidentState>().Find(npc.Id).ToParam()));
        state.FriendshipPeriodEndTime = clock.Now + design.Constants.FriendshipPeriodDuration;
    }
}
