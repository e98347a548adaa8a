/*
 * Turns questions about quests into values that others can wait for. Each condition pairs a check,
 * which reads the quest services, with the type of event after which the answer may have changed.
 * No answer is stored here, so a new condition has to name the event that is sent when its own
 * answer changes.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Daily;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>Questions about quests, for the tutorial, guidances and whatever else waits for the story.</summary>
public interface IQuestConditions
{
    /// <summary>
    /// With checkForInactive the answer is reversed: an active quest then compares true with true
    /// and gives false, and one that isn't active gives true.
    /// </summary>
    IValue<bool> IsQuestActiveCondition(Id<StoryQuestType> quest, bool checkForInactive = false);

    IValue<bool> IsQuestFinishedCondition(QuestTypeIdentifier quest);

    /// <summary>False for a quest that isn't active.</summary>
    IValue<bool> IsSpecificDefaultQuestInStateCondition(Id<StoryQuestType> quest, QuestStateType targetQuestState);

    /// <summary>Whether any quest of the quest book is in that state.</summary>
    IValue<bool> QuestStateScriptableCondition(QuestStateType state);

    /// <summary>Whether any daily quest is in that state.</summary>
    IValue<bool> DailyQuestStateCondition(QuestStateType state);

    IValue<bool> SeasonQuestInfoNeededCondition();
}

sealed class QuestConditions : GameService, IQuestConditions
{
    IQuestService Quests => Get<IQuestService>();

    public IValue<bool> IsQuestActiveCondition(Id<StoryQuestType> quest, bool checkForInactive = false) =>
        When(() => Quests.DefaultQuests.IsActiveQuest(quest.Value) != checkForInactive).On<QuestUpdatedEvent>();

    /// <summary>
    /// The event carries an id but no type, so a quest of another type with the same id passes the
    /// filter as well. That does no harm to the answer, because the check compares both id and
    /// type.
    /// </summary>
    public IValue<bool> IsQuestFinishedCondition(QuestTypeIdentifier quest) =>
        When(() => Quests.IsQuestFinished(quest.QuestId, quest.QuestType))
            .On<FinishedQuestUpdatedEvent>(told => told.QuestId == quest.QuestId);

    public IValue<bool> IsSpecificDefaultQuestInStateCondition(
        Id<StoryQuestType> quest, QuestStateType targetQuestState) =>
        When(() => Quests.DefaultQuests.TryGetQuestParam(quest.Value, out var open) && open.State == targetQuestState)
            .On<QuestStateChangedEvent>();

    public IValue<bool> QuestStateScriptableCondition(QuestStateType state) =>
        When(() => Quests.DefaultQuests.IsAnyQuestBookQuestInState(state)).On<QuestStateChangedEvent>();

    public IValue<bool> DailyQuestStateCondition(QuestStateType state) =>
        When(() => Quests.DailyQuests.IsAnyDailyQuestInState(state)).On<DailyQuestsUpdatedEvent>();

    /// <summary>
    /// Asks about the seasonal quests as a whole, so there is no quest or state to pass in.
    /// </summary>
    public IValue<bool> SeasonQuestInfoNeededCondition() =>
        When(() => Quests.SeasonalQuests.NeedsNewQuestInfo).On<SeasonFestivalQuestInfoNeededEvent>();

    EventCondition When(Func<bool> isTrue) => new(Events, isTrue);
}
