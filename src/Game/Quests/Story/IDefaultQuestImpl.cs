using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Story;

/// <summary>The open quests of the story. Positions are window pixels, from which rewards fly up.</summary>
public interface IDefaultQuestImpl : IQuestUpdateReceiver
{
    /// <summary>The cards of the quest book, in its order.</summary>
    List<QuestCellViewData> GetQuestViewData();

    /// <summary>The pages that the details dialog shows for a quest; none if that isn't active.</summary>
    List<QuestDetailsViewData> FillQuestDetailsViewData(int focusQuestId);

    QuestDetailsViewData? TryGetQuestDetailsViewData(QuestParam quest);

    /// <summary>Only shows them. Ends when they have closed.</summary>
    Task ShowDetailsAsync(int questId);

    bool IsActiveQuest(int questId);

    bool IsAnyQuestBookQuestInState(QuestStateType state);

    bool TryGetQuestParam(int questId, [NotNullWhen(true)] out QuestParam? quest);

    List<QuestParam> GetAllQuests();

    bool IsEventRelatedQuestActive(Id<EventType> balancingEventId, [NotNullWhen(true)] out StoryQuestType? quest);

    /// <summary>
    /// What choosing a quest does: a new one plays its intro and starts, a completed one plays its outro and is
    /// finished. Ends when the details have closed, if they open.
    /// </summary>
    Task InteractWithQuestAsync(
        int questId, bool shouldOpenQuestDetails, params IReadOnlyList<Vector2> pelletDropScreenPositions);

    /// <summary>Hands in the goods that it asks for. False if the player lacks some and doesn't buy them.</summary>
    Task<bool> TryCompleteTasksAsync(int questId);

    Task<bool> TryCompleteTasksAndFinishQuestAsync(
        int questId, Vector2 pelletDropScreenPosition, Func<Task> postTaskCompletionActionAsync);

    Task FinishQuestAsync(int questId, params IReadOnlyList<Vector2> pelletDropScreenPositions);

    Task ProgressFindItemTaskAsync(int questId, int taskId, int bitPosition);
}
