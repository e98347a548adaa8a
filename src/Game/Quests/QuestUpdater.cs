/*
 * Sorts quests by type, hands each receiver its share and keeps track of which are finished. Both
 * ways of updating end in Deliver, which updates the receiver first, then records each quest and
 * sends an event for it. Besides the player's own finished quests there can be those of a visited
 * player, which stand in for them when the question is about the shown island.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>Splits lists of quests among their receivers, and remembers which are finished.</summary>
sealed class QuestUpdater
{
    readonly IEventsDispatcher events;
    readonly IReadOnlyList<IQuestUpdateReceiver> receivers;
    readonly Dictionary<QuestType, IQuestUpdateReceiver> receiverByType = [];
    /// <summary>
    /// Holds the player's own quests, also during a visit. Entries change only for quests that a
    /// delivered list names.
    /// </summary>
    readonly HashSet<QuestTypeIdentifier> finished = [];
    /// <summary>
    /// Null means that the player's own quests count for the shown island. An empty set is
    /// something else: a visited player who has finished none.
    /// </summary>
    HashSet<QuestTypeIdentifier>? finishedByVisited;

    public QuestUpdater(IEventsDispatcher events, params IReadOnlyList<IQuestUpdateReceiver> receivers)
    {
        this.events = events;
        this.receivers = receivers;
        foreach (var type in Enum.GetValues<QuestType>())
            foreach (var receiver in receivers.Where(receiver => receiver.ShouldReceiveUpdateOfThisType(type)))
                if (!receiverByType.TryAdd(type, receiver))
                    Log.Error<QuestUpdater>($"Failed to add quest update receiver for type {type}, "
                        + "because they is already one registered!");
    }

    public bool IsQuestFinished(QuestTypeIdentifier quest) => finished.Contains(quest);

    public bool IsQuestFinishedOnShownIsland(QuestTypeIdentifier quest) =>
        (finishedByVisited ?? finished).Contains(quest);

    public void UpdateQuestsByType(IEnumerable<QuestParam> quests, QuestUpdateMethod method)
    {
        // Quests whose type has no receiver end up under the key null, which a lookup allows and a
        // dictionary wouldn't.
        var byReceiver = quests.ToLookup(quest => receiverByType.GetValueOrDefault(quest.Type));
        foreach (var quest in byReceiver[null])
            Log.Error<QuestUpdater>(
                $"Received quest with id {quest.QuestId} of type {quest.Type}, but no update handler found!");
        foreach (var receiver in receivers) Deliver(receiver, [.. byReceiver[receiver]], method);
    }

    public void UpdateSpecificQuestType(QuestType type, IEnumerable<QuestParam> quests, QuestUpdateMethod method)
    {
        if (!receiverByType.TryGetValue(type, out var receiver))
        {
            Log.Error<QuestUpdater>($"Try to update quests of type {type}, but no update handler found!");
            return;
        }
        // Quests of another type are logged and left out, and the rest are still delivered.
        var byFit = quests.ToLookup(quest => quest.Type == type);
        foreach (var other in byFit[false])
            Log.Error<QuestUpdater>($"Specific update list of type {type} contains quest of different type "
                + $"[{other.Type}]. Consider to call {nameof(UpdateQuestsByType)} instead.");
        Deliver(receiver, [.. byFit[true]], method);
    }

    public void UpdateVisitingPlayerFinishedQuests(IEnumerable<QuestVisualCueParam>? cues)
    {
        // Remembered before the switch, because quests that were finished on the island shown
        // until now may not be on the next. With 1 and 2 finished at home and 2 and 3 on the
        // visited island, listeners hear of 1, 2 and 3 both on arrival and on return.
        var before = finishedByVisited ?? finished;
        finishedByVisited = cues?.Select(cue => new QuestTypeIdentifier(cue.QuestId, cue.Type)).ToHashSet();
        foreach (var quest in before.Union(finishedByVisited ?? finished).ToList())
            events.SendEvent(new FinishedQuestUpdatedEvent(quest.QuestId));
    }

    void Deliver(IQuestUpdateReceiver receiver, List<QuestParam> quests, QuestUpdateMethod method)
    {
        // An empty addition changes nothing, but an empty replacement has to get through, since it
        // tells the receiver that no quests are left.
        if (quests.Count == 0 && method != QuestUpdateMethod.Replacement) return;
        receiver.UpdateQuests(quests, method);
        foreach (var quest in quests)
        {
            if (quest.State == QuestStateType.Finished) finished.Add(new(quest.QuestId, quest.Type));
            else finished.Remove(new(quest.QuestId, quest.Type));
            // Sent whether or not the finished state has changed. Quests further down the list
            // haven't been recorded yet at this point.
            events.SendEvent(new FinishedQuestUpdatedEvent(quest.QuestId));
        }
    }
}
