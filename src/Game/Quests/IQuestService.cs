using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Quests.Daily;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>The quest book has changed in some way.</summary>
public sealed record QuestUpdatedEvent : IGameEvent;

public sealed record QuestStateChangedEvent(
    int QuestId, QuestStateType PreviousState, QuestStateType CurrentState, bool IsNewlyAddedQuest) : IGameEvent;

/// <summary>Whether this quest counts as finished was told anew.</summary>
public sealed record FinishedQuestUpdatedEvent(int QuestId) : IGameEvent;

/// <summary>Asks the open quest book to bring a quest into its middle.</summary>
public sealed record QuestSelectionRequestedEvent(int QuestIdToSelect) : IGameEvent;

public enum QuestUpdateMethod
{
    /// <summary>The list is complete, and is delivered even if it is empty.</summary>
    Replacement,

    /// <summary>The list has only what is new or changed.</summary>
    Additive,
    ReplacementButIgnoreEmptyLists,
}

/// <summary>The key of a quest among those of all types.</summary>
public readonly record struct QuestTypeIdentifier(int QuestId, QuestType QuestType);

/// <summary>Hands the server's quests to those who keep them, and knows which are finished.</summary>
public interface IQuestService
{
    /// <summary>The quests of the quest book.</summary>
    IDefaultQuestImpl DefaultQuests { get; }

    IDailyQuestImpl DailyQuests { get; }
    ISeasonPassQuestsImpl SeasonalQuests { get; }
    ICruiseShipQuestsImpl CruiseShipQuests { get; }

    /// <summary>All are applied when it returns. Conversations that they bring about follow later.</summary>
    void UpdateQuestsByType(IEnumerable<QuestParam> quests, QuestUpdateMethod updateMethod);

    /// <summary>The same for a list of one type, which leaves the other types alone.</summary>
    void UpdateSpecificQuestType(QuestType questType, IEnumerable<QuestParam> quests, QuestUpdateMethod updateMethod);

    /// <summary>Asks for all quests after a second, in which further calls join this one.</summary>
    Task RequestQuestInfoAsync();

    /// <summary>The same, and again with growing pauses until it succeeds.</summary>
    void RequestQuestInfoInBackground();

    /// <summary>By the player.</summary>
    bool IsQuestFinished(int questId, QuestType questType);

    /// <summary>By the owner of the islands in sight: during a visit, that is the other player.</summary>
    bool IsQuestFinishedOnShownIsland(int questId, QuestType questType);

    /// <param name="finishedQuestsVisualCues">Null when the visit is over.</param>
    void UpdateVisitingPlayerFinishedQuests(IEnumerable<QuestVisualCueParam>? finishedQuestsVisualCues);

    bool TryGetQuestBalancingAsset(
        int questId, QuestType questType, [NotNullWhen(true)] out IQuestBalancingAsset? quest);

    Task ProgressFindItemTaskAsync(int questId, QuestType questType, int taskId, int bitPosition);
}

/// <summary>Keeps the quests of some types.</summary>
public interface IQuestUpdateReceiver
{
    bool ShouldReceiveUpdateOfThisType(QuestType type);

    void UpdateQuests(IReadOnlyList<QuestParam> questParams, QuestUpdateMethod updateMethod);
}

public static class QuestParamExtensions
{
    public static QuestTaskParam? TryGetQuestTaskForId(this QuestParam quest, int taskId)
    {
        var task = quest.Task.FirstOrDefault(task => task.TaskId == taskId);
        if (task is null)
            Log.Error<QuestParam>($"Tried to get quest task param for id {taskId}, "
                + $"but it did not exist in quest param for id {quest.QuestId}");
        return task;
    }
}
