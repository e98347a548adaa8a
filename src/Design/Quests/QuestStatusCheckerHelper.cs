namespace Kestrel.Tidewood.Design.Quests;

/// <summary>Ties something to quests: it comes with some, and may go with others.</summary>
public sealed record QuestStatusCheckerHelper
{
    /// <summary>None = it is there from the start.</summary>
    public QuestsStatusChecker? EnableAfter { get; init; }

    /// <summary>None = it stays.</summary>
    public QuestsStatusChecker? DisableAfter { get; init; }

    public bool IsBlockedByQuest(Func<Reference, bool> isFinished) =>
        EnableAfter?.AreQuestRequirementsMet(isFinished) == false
        || DisableAfter?.AreQuestRequirementsMet(isFinished) == true;
}

/// <summary>An empty list asks for nothing. A quest is written with its list: "quests/breakfast".</summary>
public sealed record QuestsStatusChecker
{
    public IReadOnlyList<Reference> AnyQuestIsFinished { get; init; } = [];
    public IReadOnlyList<Reference> AllQuestsAreFinished { get; init; } = [];

    public bool IsAnyQuestFinished(Func<Reference, bool> isFinished) =>
        AnyQuestIsFinished.Count == 0 || AnyQuestIsFinished.Any(isFinished);

    public bool AreAllQuestsFinished(Func<Reference, bool> isFinished) => AllQuestsAreFinished.All(isFinished);

    public bool AreQuestRequirementsMet(Func<Reference, bool> isFinished) =>
        IsAnyQuestFinished(isFinished) && AreAllQuestsFinished(isFinished);
}
