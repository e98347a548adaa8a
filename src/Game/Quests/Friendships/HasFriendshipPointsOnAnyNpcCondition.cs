using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Game.Quests.Npcs;

namespace Kestrel.Tidewood.Game.Quests.Friendships;

/// <summary>Whether the player has made any progress with any resident. It is only evaluated when asked.</summary>
/// <param name="needsPoints">Off, it says the opposite.</param>
public sealed class HasFriendshipPointsOnAnyNpcCondition(INpcService npcs, bool needsPoints) : AScriptableCondition
{
    public override bool IsConditionTrue() => npcs.Npcs.Any(npc => npc.Get<Friendship>().Points > 0) == needsPoints;
}
