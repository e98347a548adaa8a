/*
 * Goes through the residents with friendship levels and reports presents they want but have no
 * reaction to, levels out of sequence, and levels without the conversation they need. Residents
 * without friendship levels are left out entirely.
 */
namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>A resident who can become a friend has something to say at each level and to each present.</summary>
static class NpcCheck
{
    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var npc in design.Npcs.Where(npc => npc.HasFriendshipLevels))
        {
            foreach (var present in design.NpcPresents.Where(present => present.IsWantedBy(npc.Id)))
                report.If(npc.TryGetAppreciationData(present.Id) is null, npc, nameof(npc.PresentDefinition),
                    $"Present {present.Name} (id {present.Id.Value}) is missing appreciation data "
                    + $"for npc {npc.Name} (id {npc.Id.Value})");
            foreach (var (index, level) in npc.FriendshipLevels.Index())
            {
                report.If(level.FriendLevel != index + 1,
                    level, nameof(level.FriendLevel), $"{index + 1} belongs here");
                // Null is fine for a level that says it needs no conversation, so both properties
                // have to be read together.
                report.If(level is { DoesNotNeedLevelUpConversation: false, LevelReachedConversation: null },
                    level, nameof(level.FriendLevel), "this level needs a conversation");
            }
        }
    }
}
