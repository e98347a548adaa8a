/*
 * Keeps a HUD button in step with the guild's running project. OnEnabled subscribes to project
 * updates, watches the conditions for the badge and then calls Refresh, to catch up with what
 * changed while the button was disabled. Refresh takes the icons from OpenTaskIcons and switches
 * between their grid and the idle icon. The icon views are made once and reused, so a refresh has
 * to set both the used and the spare ones.
 */
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <summary>Opens the projects, and shows the goods that the running one still lacks.</summary>
sealed class GuildProjectsHudButton : HudButton
{
    const int Slots = 4;

    readonly IconView[] icons = [.. Enumerable.Range(0, Slots).Select(_ => new IconView { Active = false })];
    readonly IconView idle = new("construction", 73);
    readonly AlertBadge unseen = new() { Margin = new(0, -27, -18, 0), Active = false };
    readonly Grid grid = new() { Columns = 2, Align = Align.Center };

    public GuildProjectsHudButton() : base("", "projects.hud")
    {
        foreach (var icon in icons) grid.Add(icon);
        Add(new UiNode { Height = 76, AlignY = Align.Start, Children = [idle, grid] });
        Add(unseen);
        Add(new UiElementRegisterer(UiElementType.GuildProjectsHudButton));
        Add(new UiElementRegisterer(UiElementType.GuildProjectsBeforeShipHudButton));
        ActionAsync = () => Get<GuildProjectDialogs>().OpenAsync(WindowBounds.Center);
    }

    protected override void OnEnabled()
    {
        Listen<GuildProjectsUpdatedEvent>(_ => Refresh());
        var guild = Get<GuildConditions>();
        Watch(
            ConditionList.All(
                guild.RunningGuildProjectSeenCondition(hasToHaveSeenRunningProject: false),
                guild.PlayerInProbationCondition(hasToBeInProbation: false)),
            canBeSeen => unseen.Active = canBeSeen);
        Refresh();
    }

    void Refresh()
    {
        var isRunning = Get<IGuildProjectManagement>().TryGetRunningProject(out var project);
        // Take comes after the filtering, so finished tasks and items without an icon use up no
        // slot. ToList runs the lazy iterator once, since its result is counted and indexed
        // several times below.
        var shown = isRunning ? OpenTaskIcons(project!).Take(Slots).ToList() : [];
        (grid.Active, idle.Active) = (shown.Count > 0, shown.Count == 0);
        // Old icons may stay in the grid, which is hidden by now; the next refresh with a running
        // project overwrites them.
        if (!isRunning) return;

        foreach (var (index, icon) in icons.Index())
        {
            icon.Icon = shown.ElementAtOrDefault(index) ?? "";
            // A lone icon gets 73, two get 51 each, three or four get 39.
            icon.Width = icon.Height = shown.Count switch { 1 => 73, 2 => 51, _ => 39 };
            icon.Active = index < shown.Count;
        }
        // Keeps at least one column even for no icons: 0 and 1 give 1, while 2 to 4 give 2.
        grid.Columns = Math.Clamp(shown.Count, 1, 2);
    }

    IEnumerable<string> OpenTaskIcons(GuildProjectParam project)
    {
        var design = Get<IBalancingDataService>().Current;
        foreach (var task in project.Activation.Task.Where(task => task.CurrentAmount < task.TargetAmount))
            if (InventoryIconHelper.TryGetAssetReferenceForInventoryItem(
                design, new(task.InventoryGroupId, task.BalancingId), out var icon))
                yield return icon;
    }
}
