using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>How far the player is.</summary>
public static class ProgressQuestions
{
    extension(GuidanceController guidance)
    {
        public HeardCondition PlayerHasReachedLevelCondition(int level)
        {
            var player = guidance.Get<IPlayerService>();
            return guidance.Hear<PlayerLevelChangedEvent>(() => player.PlayerLevel.Current >= level);
        }

        /// <summary>Whether the quest is in the quest book.</summary>
        public HeardCondition IsQuestActiveCondition(int questId)
        {
            var quests = guidance.Get<IQuestService>().DefaultQuests;
            return guidance.Hear<QuestUpdatedEvent>(() => quests.IsActiveQuest(questId));
        }

        /// <summary>
        /// Whether the latest change of any quest, since the question, brought this one into a state.
        /// </summary>
        /// <param name="questId">-1 for any.</param>
        public HeardCondition QuestStateChangedCondition(
            QuestStateType questState = QuestStateType.Completed, int questId = -1) =>
            guidance.Hear<QuestStateChangedEvent>((condition, change) =>
                condition.IsTrue = (questId == -1 || change.QuestId == questId) && change.CurrentState == questState);
    }
}
