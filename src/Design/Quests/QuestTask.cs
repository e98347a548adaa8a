using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design.Quests;

/// <summary>One thing to do. Its id is its place among the tasks of its quest, from 1.</summary>
[Shorthand(nameof(Goal))]
public sealed record QuestTask
{
    public QuestGoal Goal { get; init; }

    /// <summary>How it is shown; none = as others with this goal are.</summary>
    public Id<QuestTaskConfig>? Config { get; init; }

    /// <summary>For collectibles of one zone: which.</summary>
    public int Zone { get; init; }

    public QuestTaskKind Kind => Goal.Kind;
    public int Amount => Goal.Amount;
    public Reference? BalancingId => Goal.BalancingId;
    public InventoryItemData? Item => Goal.Item;

    public Id<ResourceGroupAsset>? QuestTaskResourceGroupId =>
        BalancingId is { List: "resourceGroups" } group ? new(group.Id) : null;

    /// <summary>The record that the task is about, if it names one.</summary>
    public T? Subject<T>(Catalogue<T> list) where T : class, IRecord<T> =>
        BalancingId is { } named ? list.Find(new(named.Id)) : null;

    /// <summary>The value at which it is done. That of things to find has one bit for each.</summary>
    public int TargetValue(DesignData design) => Kind == QuestTaskKind.FindItem
        ? (int)((1L << (Subject(design.QuestTaskConfigs)?.QuestTaskVisual.Count ?? 0)) - 1)
        : Amount;

    public bool IsDone(int current, int target) =>
        Kind == QuestTaskKind.FindItem ? (current & target) == target : current >= target;
}

/// <summary>Content writes kind, amount and subject, of which two may be left out: "collectResource 4 wheat".</summary>
/// <param name="BalancingId">The recipe, building group, ground … that counts; none = any.</param>
/// <param name="Item">The item that counts; none = any.</param>
public readonly record struct QuestGoal(
    QuestTaskKind Kind, int Amount = 1, Reference? BalancingId = null, InventoryItemData? Item = null)
{
    public bool HasSubject => BalancingId != null || Item != null;
}
