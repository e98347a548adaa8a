using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Daily;

public sealed record DailyQuestsUpdatedEvent : IGameEvent;

/// <summary>The day is over. Its quests stay until the next ones have arrived.</summary>
public sealed record DailyQuestsExpiredEvent : IGameEvent;

/// <summary>The day's quests. The main one is completed by finishing others.</summary>
public interface IDailyQuestImpl : IQuestUpdateReceiver
{
    QuestTaskKind MainQuestTask => DailyQuestType.MainQuestTask;

    IReadOnlyList<QuestParam> GetActiveDailyQuests();

    /// <summary>Seconds; <see cref="int.MaxValue"/> if there is no reset.</summary>
    int GetRemainingTimeUntilDailyQuestReset();

    bool IsAnyDailyQuestInState(QuestStateType targetQuestState);

    bool IsMainQuestInState(QuestStateType targetQuestState);

    bool CanMainQuestBeCompletedAfterFinishingCompletedQuests();

    /// <summary>Does nothing unless one is new.</summary>
    Task StartDailyQuestsAsync();

    /// <summary>Does nothing unless it is completed. Its reward flies up from the pointer.</summary>
    Task FinishDailyQuestAsync(int questId);

    Task PlayGuidanceForQuestAsync(int questId);

    /// <summary>Ends when the dialog has closed.</summary>
    /// <param name="questId">The entry to bring into sight; 0 = none.</param>
    Task OpenDailyQuestDialogAsync(int questId = 0);

    Task ShowDailyQuestIntroConversationIfNeededAsync();
}
