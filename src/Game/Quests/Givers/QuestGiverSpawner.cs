/*
 * Turns an open quest into an entity that asks for residents and carries the quest's state for
 * their markers. The first call for a quest id builds the entity and registers the goods that its
 * tasks ask for; later calls only refresh the state. A change in the amount of such goods
 * refreshes the givers concerned too, so whether a quest can be delivered follows the inventory
 * without a new message from the server.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Givers;

/// <summary>Keeps an entity for each open quest that has a giver.</summary>
sealed class QuestGiverSpawner : GameService
{
    InventoryItemsChangeAssistant goods = null!;

    Query Givers => Get<Engine.Entities.World>().With<QuestGiver>();

    public void CreateOrUpdateQuestGiverEntity(QuestParam quest, StoryQuestType type)
    {
        if (!type.IsQuestGiverQuest) return;
        // If no entity can be created there is nothing to update, and the next call for this quest
        // tries again.
        if ((TryFindQuestGiverEntity(quest.QuestId) ?? CreateQuestGiverEntity(type)) is { } giver)
            UpdateQuestGiverEntity(giver, quest, type);
    }

    public void TryRemoveQuestGiverEntity(int questId)
    {
        if (TryFindQuestGiverEntity(questId) is not { } giver) return;
        // The goods are found through the giver's own component, so they must be unregistered
        // before the entity is destroyed.
        foreach (var item in GoodsOf(TypeOf(giver))) goods.UnregisterForSpecificInventoryChange(item);
        giver.Destroy();
    }

    protected override void Initialize() =>
        goods = new(0, Get<IPlayerInventoryService>(), (_, change) => OnGiveResourceRelatedInventoryChange(change));

    /// <summary>
    /// OfType also drops tasks that name no item.
    /// </summary>
    static IEnumerable<InventoryItemData> GoodsOf(StoryQuestType type) => type.Task
        .Where(task => task.Kind == QuestTaskKind.GiveResource).Select(task => task.Item).OfType<InventoryItemData>();

    StoryQuestType TypeOf(Entity giver) => Design.Quests[new Id<StoryQuestType>(giver.Get<QuestGiver>().QuestId)];

    Entity? TryFindQuestGiverEntity(int questId)
    {
        foreach (var giver in Givers)
            if (giver.Get<QuestGiver>().QuestId == questId) return giver;
        return null;
    }

    Entity? CreateQuestGiverEntity(StoryQuestType type)
    {
        var npcs = type.Givers(Design).ToList();
        if (npcs.Count == 0 || Design.NpcOccupations.Find(type.Occupation) is not { } occupation)
        {
            var quest = $"{type.Id.Value} - {type.Name}";
            Log.Error<QuestGiverSpawner>(npcs.Count == 0
                ? $"Quest needs a quest giver asset reference but none was found for quest id {quest}!"
                : $"Quest needs a quest giver but no npc occupation definition was found for quest id {quest}!");
            return null;
        }
        // Registered only after both checks, so a failed creation leaves no registration behind
        // that no removal would undo.
        foreach (var item in GoodsOf(type)) goods.RegisterForSpecificInventoryChange(item);
        // The number of the occupation type is the base: a quest with offset 2 ranks two above one
        // with offset 0 and is served before it.
        var priority = (int)NpcOccupationType.QuestGiver + type.OccupationPriorityOffset;
        var view = QuestIndicator.ViewOf(type.QuestGiverAssetReference ?? npcs[0].View);
        // The ticket starts out with value 0, by which the occupation system knows a giver that
        // still waits.
        return Get<Engine.Entities.World>().Create()
            .Set(new QuestGiver(type.Id.Value, QuestType.DefaultQuest))
            .Set(new QuestGiverOccupationRequest(occupation.Id.Value, occupation.WorldSlotId, priority, view))
            .Set(npcs.ConvertAll(npc => new QuestGiverNpcId(npc.Id)))
            .Set<QuestGiverOccupationTicket>();
    }

    void UpdateQuestGiverEntity(Entity giver, QuestParam quest, StoryQuestType type) =>
        giver.Set(
            new QuestStateData(true, quest.State, CanQuestBeDelivered(quest, type), quest.EndTime, type.LastLevel));

    /// <summary>
    /// A single task of another kind makes this false, and so does one amount that falls short: for
    /// targets of 3 and 5, holding 3 and 4 isn't enough. The count is checked first because All is
    /// true for an empty list.
    /// </summary>
    bool CanQuestBeDelivered(QuestParam quest, StoryQuestType type) =>
        quest.Task.Count > 0 && quest.Task.All(progress =>
            type.TryGetQuestTask(progress.TaskId) is { Kind: QuestTaskKind.GiveResource, Item: { } item }
            && Get<IPlayerInventoryService>().GetAmount(item) >= progress.TargetValue);

    void OnGiveResourceRelatedInventoryChange(InventoryChange change)
    {
        foreach (var giver in Givers)
            if (TypeOf(giver) is var type && type.Task.Any(task => task.Item == change.Item)
                && Get<IDefaultQuestImpl>().TryGetQuestParam(type.Id.Value, out var quest))
                UpdateQuestGiverEntity(giver, quest, type);
    }
}
