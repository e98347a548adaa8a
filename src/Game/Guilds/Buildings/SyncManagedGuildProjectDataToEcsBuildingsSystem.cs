using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Guilds.Projects;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Buildings;

/// <summary>Tells the project house what the guild does, and hangs the first goods of its project over it.</summary>
sealed class SyncManagedGuildProjectDataToEcsBuildingsSystem : GameSystem
{
    const int ShownTasks = 3;
    const float SignHeight = 3.4f;

    const TidewoodFlag WithoutSigns = TidewoodFlag.PlacementMode | TidewoodFlag.EditMode | TidewoodFlag.Visiting;

    bool needsUpdate = true;
    List<InventoryItemData> shown = [];

    protected override void OnCreated()
    {
        Require<GuildProjectBuildingTag>();
        Stage.Events.AddListener<GuildProjectsUpdatedEvent>(_ => needsUpdate = true);
        Stage.Events.AddListener<GuildUpdatedEvent>(_ => needsUpdate = true);
        Stage.Events.AddListener<TidewoodFlagsChangedEvent>(_ => needsUpdate = true);
    }

    protected override void Update(float delta)
    {
        if (!needsUpdate) return;

        needsUpdate = false;
        var guilds = Get<IGuildService>();
        var house = World.With<GuildProjectBuildingTag>().First!.Value;
        var running = guilds.IsPlayerInGuild
            && Get<IGuildProjectManagement>().TryGetRunningProject(out var project) ? project : null;
        house.Set(!guilds.IsPlayerInGuild ? BuildingState.Cooldown
            : running is null ? BuildingState.Idle
            : BuildingState.ProductionFinished);

        var tasks = Get<ITidewoodGlobalsService>().IsAnySet(WithoutSigns) ? null : running?.Activation.Task;
        Show(house, [.. (tasks ?? []).Take(ShownTasks).Select(ItemOf)]);
    }

    static InventoryItemData ItemOf(GuildProjectTaskParam task) => new(task.InventoryGroupId, task.BalancingId);

    void Show(Entity house, List<InventoryItemData> wanted)
    {
        if (wanted.SequenceEqual(shown)) return;

        shown = wanted;
        house.HangSign(wanted is [] ? null : new ReadySign(Heap(wanted)), SignHeight);
    }

    /// <summary>The first above the two others.</summary>
    static UiNode Heap(List<InventoryItemData> items) => new()
    {
        Width = 84, Height = 81,
        Children =
        [
            .. items.Select((item, index) => new ItemIcon(item, 45)
            {
                HasTooltip = false,
                AlignX = index switch { 0 => Align.Center, 1 => Align.Start, _ => Align.End },
                AlignY = index == 0 ? Align.Start : Align.End,
            }),
        ],
    };
}
