using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>The quest book has changed in some way.</summary>
public sealed record QuestUpdatedEvent : IGameEvent;

public sealed record QuestStateChangedEvent(
    int QuestId, QuestStateType PreviousState, QuestStateType CurrentState, bool IsNewlyAddedQuest) : IGameEvent;

/// <summary>Whether this quest counts as finished has changed.</summary>
public sealed record FinishedQuestUpdatedEvent(int QuestId) : IGameEvent;

public interface IQuestService
{
    /// <summary>The quests of the quest book.</summary>
    IDefaultQuestImpl DefaultQuests { get; }

    bool IsQuestFinished(int questId, QuestType questType);
}

public interface IDefaultQuestImpl
{
    bool IsActiveQuest(int questId);

    bool IsAnyQuestBookQuestInState(QuestStateType state);
}
