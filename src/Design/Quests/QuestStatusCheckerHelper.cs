namespace Kestrel.Tidewood.Design.Quests;

/// <summary>Ties something to the story: it comes with some quests, and may go with others.</summary>
public sealed record QuestStatusCheckerHelper
{
    /// <summary>None = it is there from the start.</summary>
    public QuestsStatusChecker? EnableAfter { get; init; }

    /// <summary>None = it stays.</summary>
    public QuestsStatusChecker? DisableAfter { get; init; }

    public bool IsBlockedByQuest(Func<Id<StoryQuestType>, bool> isFinished) =>
        EnableAfter?.AreQuestRequirementsMet(isFinished) == false
        || DisableAfter?.AreQuestRequirementsMet(isFinished) == true;
}

/// <summary>An empty list asks for nothing.</summary>
public sealed record QuestsStatusChecker
{
    public IReadOnlyList<Id<StoryQuestType>> AnyQuestIsFinished { get; init; } = [];
    public IReadOnlyList<Id<StoryQuestType>> AllQuestsAreFinished { get; init; } = [];

    public bool IsAnyQuestFinished(Func<Id<StoryQuestType>, bool> isFinished) =>
        AnyQuestIsFinished.Count == 0 || AnyQuestIsFinished.Any(isFinished);

    public bool AreAllQuestsFinished(Func<Id<StoryQuestType>, bool> isFinished) => AllQuestsAreFinished.All(isFinished);

    public bool AreQuestRequirementsMet(Func<Id<StoryQuestType>, bool> isFinished) =>
        IsAnyQuestFinished(isFinished) && AreAllQuestsFinished(isFinished);
}
