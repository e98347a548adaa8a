using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.World.SeamlessZoom;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Scenery;

/// <summary>On something that lies on the island to be found for a quest.</summary>
/// <param name="TaskBitPosition">Its place among the things of its task.</param>
public readonly record struct QuestTaskVisual(
    QuestTypeIdentifier QuestId, int TaskId, int TaskBitPosition, QuestTaskConfig Config)
{
    public QuestTaskVisualItem Item => Config.QuestTaskVisual[TaskBitPosition];
}

/// <summary>Keeps an entity for each thing that an open quest still wants found.</summary>
sealed class QuestTaskVisualSpawner : GameService
{
    readonly Dictionary<QuestTaskVisual, Entity> lying = [];

    public void AddOrUpdateQuestTaskVisual(QuestParam quest, IQuestBalancingAsset type)
    {
        var id = new QuestTypeIdentifier(quest.QuestId, quest.Type);
        var missing = quest.Task.SelectMany(progress => Missing(id, progress, type)).ToList();
        Destroy(thing => thing.QuestId == id && !missing.Contains(thing));
        foreach (var thing in missing.Where(thing => !lying.ContainsKey(thing))) lying[thing] = Create(thing);
    }

    public void RemoveQuestTaskVisual(QuestTypeIdentifier quest) => Destroy(thing => thing.QuestId == quest);

    IEnumerable<QuestTaskVisual> Missing(
        QuestTypeIdentifier quest, QuestTaskParam progress, IQuestBalancingAsset type) =>
        type.TryGetQuestTask(progress.TaskId) is { } task && Design.TryGetQuestTaskConfigData(task) is { } config
        && !task.IsDone(progress.CurrentValue, progress.TargetValue)
            ? from bit in Enumerable.Range(0, config.QuestTaskVisual.Count)
              where (progress.CurrentValue & (1 << bit)) == 0
              select new QuestTaskVisual(quest, progress.TaskId, bit, config)
            : [];

    Entity Create(QuestTaskVisual thing)
    {
        var item = thing.Item;
        var entity = Get<Engine.Entities.World>().Create().Set(thing)
            .Set(new ViewAssetReference(QuestItemView.KeyOf(item.View)))
            .Set(new WorldPosition(item.Position.ToVector3()))
            .Set(new WorldRotation(
                Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians((float)item.Rotation))))
            .Set<PlayerOwnedTag>().Set<IgnoreSelectionByTapTag>().Set<DisabledByType>();
        return item.HideObjectInSeamlessZoom ? entity.Set<DisableOnZoomTag>() : entity;
    }

    void Destroy(Func<QuestTaskVisual, bool> isGone)
    {
        foreach (var thing in lying.Keys.Where(isGone).ToList())
        {
            lying[thing].Destroy();
            lying.Remove(thing);
        }
    }
}
