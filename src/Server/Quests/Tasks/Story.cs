using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;

namespace Kestrel.Tidewood.Server.Quests.Tasks;

/// <summary>Decides which quests of the story are offered, and which are withdrawn.</summary>
sealed class Story(
    DesignData design, Clock clock, EventFeature events, RequirementChecker requirements, QuestProgress progress)
{
    const QuestType Type = QuestType.DefaultQuest;

    /// <summary>Returns the quests that came or went.</summary>
    public List<Quest> Review(Player player)
    {
        var changed = new List<Quest>();
        // One that the story passes over opens the next.
        for (var before = -1; before < changed.Count;)
        {
            before = changed.Count;
            foreach (var type in design.Quests)
                if (Review(player, player.Quests, type) is { } quest) changed.Add(quest);
        }
        return changed;
    }

    /// <summary>For a player who is past the first level already: what belongs to lower levels is over.</summary>
    public void SkipToLevel(Player player)
    {
        var state = player.Quests;
        while (design.Quests.FirstOrDefault(IsPast) is { } past) state.Finished.Add(past.Id);
        // The set-up of another feature may have reported something that had the first quests offered already.
        state.Quests.RemoveAll(quest => quest.Type == Type && state.Finished.Contains(new(quest.Id)));

        bool IsPast(StoryQuestType type) =>
            type.MinPlayerLevel < player.Profile.Level && type is { EventId: null, Loopable: false }
            && !state.Finished.Contains(type.Id) && MayBeOffered(player, state, type);
    }

    public void Finish(Player player, Quest quest)
    {
        player.Quests.Quests.Remove(quest);
        player.Quests.Finished.Add(new(quest.Id));
    }

    /// <summary>
    /// The quests that aren't open and of which a client must know that: it keeps those not mentioned.
    /// </summary>
    public IEnumerable<Quest> Closed(Player player) =>
        from type in design.Quests
        let isFinished = player.Quests.Finished.Contains(type.Id)
        where isFinished || player.Quests.Removed.Contains(type.Id) || type.EventId != null
        where player.Quests.Find(Type, type.Id.Value) is null
        select Closed(type, isFinished);

    /// <summary>Its quests come anew in its next run, also for a player who is away until then.</summary>
    public List<Quest> EndEvent(Player player, Id<EventType> ended) =>
    [
        .. design.Quests
            .Where(type => type.EventId == ended
                && player.Quests.Find(Type, type.Id.Value)?.State != QuestStateType.Completed)
            .Select(type => Forget(player, type)).OfType<Quest>(),
    ];

    /// <summary>Makes it as if it had never been offered.</summary>
    public Quest? Forget(Player player, StoryQuestType type)
    {
        var state = player.Quests;
        var wasKnown = state.Finished.Remove(type.Id) | state.Removed.Remove(type.Id)
            | (state.Quests.RemoveAll(quest => quest.Type == Type && quest.Id == type.Id.Value) > 0);
        return wasKnown ? Closed(type, isFinished: false) : null;
    }

    static Quest Closed(StoryQuestType type, bool isFinished) =>
        new()
        {
            Type = Type, Id = type.Id.Value, State = isFinished ? QuestStateType.Finished : QuestStateType.Removed,
        };

    Quest? Review(Player player, QuestState state, StoryQuestType type)
    {
        var open = state.Find(Type, type.Id.Value);
        if (open?.State == QuestStateType.Completed) return null;
        if (!events.IsRunning(type.EventId)) return Forget(player, type);

        var isOutdated = player.Profile.Level > type.MaxPlayerLevel
            || type.AreRemovalConditionsMet(state.Finished.Contains);
        if (open != null)
            return isOutdated || (open.EndTime != 0 && open.EndTime <= clock.Now) ? Withdraw(state, type, open) : null;
        if (state.Removed.Contains(type.Id) || (state.Finished.Contains(type.Id) && !type.Loopable)) return null;
        if (isOutdated)
            return type.AreActivationConditionsMet(state.Finished.Contains) ? Withdraw(state, type) : null;
        return MayBeOffered(player, state, type) ? Offer(player, state, type) : null;
    }

    bool MayBeOffered(Player player, QuestState state, StoryQuestType type) =>
        player.Profile.Level >= type.MinPlayerLevel && type.AreActivationConditionsMet(state.Finished.Contains)
        && !type.MutualExclusion.Any(other => state.Finished.Contains(other) || state.Find(Type, other.Value) != null)
        && requirements.Meets(player, type.Requirements);

    Quest Offer(Player player, QuestState state, StoryQuestType type)
    {
        var quest = progress.Create(player, Type, type.Id.Value, type.TimeLimit > 0 ? clock.Now + type.TimeLimit : 0);
        if (type is { RemovedOnUnlockIfCompleted: true, Loopable: false } && progress.AreAllTasksDone(quest))
        {
            state.Finished.Add(type.Id);
            return Closed(type, isFinished: true);
        }
        state.Quests.Add(quest);
        return quest;
    }

    static Quest Withdraw(QuestState state, StoryQuestType type, Quest? open = null)
    {
        if (open != null) state.Quests.Remove(open);
        state.Removed.Add(type.Id);
        if (type.FinishedOnRemoval) state.Finished.Add(type.Id);
        return Closed(type, state.Finished.Contains(type.Id));
    }
}
