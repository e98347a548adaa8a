/*
 * Report a greeting and a gained friendship level, each after it has been stored.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Quests;

sealed record NpcGreeted(Id<NpcType> Npc) : Fact;

sealed record FriendshipLevelReached(Id<NpcType> Npc, int Level) : Fact;
