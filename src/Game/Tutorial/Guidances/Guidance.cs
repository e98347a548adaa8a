using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Tutorial.Guidances;

/// <summary>Steps that show the player something: a hint, an event's intro, a lesson of the tutorial.</summary>
/// <param name="RunAsync">Says if it succeeded. Its waits take <see cref="GuidanceController.Stopped"/>.</param>
public sealed record Guidance(string Name, Func<GuidanceController, Task<bool>> RunAsync)
{
    /// <summary>What a caller may set before it runs, with the values that hold otherwise.</summary>
    public IReadOnlyDictionary<string, object> Variables { get; init; } = new Dictionary<string, object>();
}

/// <summary>
/// What the player has to get, for guidances of quests and orders. The caller's setup step fills it:
/// <c>controller.GetOrAddComponent&lt;QuestGuidanceInput&gt;()</c>.
/// </summary>
public sealed class QuestGuidanceInput : Component
{
    public int QuestId { get; set; }
    public int TargetInventoryId { get; set; }
    public int TargetInventoryGroupId { get; set; }

    /// <summary>How much is still missing.</summary>
    public int TargetAmount { get; set; }

    public InventoryItemData Target
    {
        get => new(TargetInventoryGroupId, TargetInventoryId);
        set => (TargetInventoryGroupId, TargetInventoryId) = (value.Group.Value, value.Id);
    }
}
