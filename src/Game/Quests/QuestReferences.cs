/*
 * Answers whether a quest that a design record refers to is finished. The record names a list
 * instead of a quest type, so the list is translated into its types, and the quest service is
 * asked about them until one gives a yes.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>Asks about quests as design records name them.</summary>
public static class QuestReferences
{
    extension(IQuestService quests)
    {
        public bool IsQuestFinished(Reference quest) =>
            TypesIn(quest.List).Any(type => quests.IsQuestFinished(quest.Id, type));

        public bool IsQuestFinishedOnShownIsland(Reference quest) =>
            TypesIn(quest.List).Any(type => quests.IsQuestFinishedOnShownIsland(quest.Id, type));
    }

    /// <summary>
    /// A list that isn't named here has no types, so its quests count as unfinished.
    /// </summary>
    static QuestType[] TypesIn(string list) => list switch
    {
        QuestLists.Story => [QuestType.DefaultQuest],
        QuestLists.Daily => [QuestType.DailyQuest],
        QuestLists.Season =>
        [
            QuestType.SeasonQuest, QuestType.DailySeasonQuest, QuestType.WeeklySeasonQuest, QuestType.EventSeasonQuest,
        ],
        QuestLists.CruiseShip => [QuestType.CruiseShipQuest],
        _ => [],
    };
}
