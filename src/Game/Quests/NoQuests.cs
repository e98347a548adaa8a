/*
 * Answers each quest query with false and hands itself out as the default quests, so that callers
 * can ask without a null check.
 */
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>The quest service of a player without quests.</summary>
sealed class NoQuests : IQuestService, IDefaultQuestImpl
{
    public IDefaultQuestImpl DefaultQuests => this;

    public bool IsQuestFinished(int questId, QuestType questType) => false;

    public bool IsActiveQuest(int questId) => false;

    public bool IsAnyQuestBookQuestInState(QuestStateType state) => false;
}
