/*
 * Runs the build menu from opening to choice. OnCreated gathers the tabs of the island, Fill puts
 * the entries of the open tab into the layout, and a pressed card goes through
 * HandleRequirementsAsync before BuildingSeries starts the placement and the view completes. Tab
 * numbers run through both lists, construction first and storage after it, and the layout must add
 * its tabs in the same order. The tab lists stay as created; only the entries are filled again
 * when something changes.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>The build menu of the island in view. Answers whether a building was taken in hand.</summary>
sealed class ConstructionTabsContent : View<bool>
{
    ConstructionDialogLayout layout = null!;
    List<ConstructionTabData> constructionTabs = [];
    List<BuildingStorageTabData> storageTabs = [];

    /// <summary>Null = the one that the island had open last.</summary>
    public int? FirstTab { get; init; }

    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        var island = new Id<BuildingGroundType>(Get<ITidewoodGlobalsService>().ActiveIslandViewId);
        constructionTabs = [.. ConstructionTabData.Of(design, island)];
        storageTabs = [.. BuildingStorageTabData.Of(design, island)];
        layout = new(constructionTabs, storageTabs, OnChosenBuildingPressedAsync);
        var openTabs = Get<OpenTabs>();
        var first = FirstTab ?? openTabs[island];
        // Remembers the tab under its island, so that the next opening without FirstTab starts
        // there.
        layout.Tabs.Changed = tab =>
        {
            openTabs[island] = tab;
            FillFromStart();
        };
        Add(layout);
        // The wanted number may lie beyond the tabs there are: with 4 construction tabs and 1
        // storage tab, 6 becomes 4.
        layout.Tabs.Open = Math.Min(first, constructionTabs.Count + storageTabs.Count - 1);
    }

    protected override void OnEnabled()
    {
        Listen<EventStartedEvent>(_ => FillFromStart());
        Listen<EventEndedEvent>(_ => FillFromStart());
        // Fills without scrolling, so that a change of buffs doesn't move the row under the
        // player's hand.
        Watch(Get<IBuffService>().Active, _ => Fill());
    }

    /// <summary>The other dialog may have sold a slot or demolished a building.</summary>
    protected override void OnUncovered() => Fill();

    /// <summary>Stored buildings stay where they were scrolled to.</summary>
    void FillFromStart()
    {
        Fill();
        layout.ScrollToStart();
    }

    void Fill()
    {
        var open = layout.Tabs.Open;
        // With 4 construction tabs, open tab 5 is the second storage tab, index 1.
        if (open >= constructionTabs.Count)
        {
            var storage = storageTabs[open - constructionTabs.Count];
            var entries = Get<BuildingStorageEntries>().Of(storage);
            layout.Show(entries, NoteOn(storage, entries));
            return;
        }
        var tab = constructionTabs[open];
        layout.Show(Get<BuildingEntries>().Of(tab));
        // Goes out at each filling, not only on a press, and carries the buildings of the tab
        // rather than the entries shown.
        Stage.Events.SendEvent(new ConstructionTabPressedEvent([.. tab.Buildings.Select(building => building.Id)]));
    }

    /// <summary>Otherwise a storage that other islands have filled would look empty.</summary>
    LocalizerParams? NoteOn(BuildingStorageTabData storage, IReadOnlyList<BuildingStorageItemData> entries)
    {
        if (Get<BuildingStorageEntries>().PlacesOfOtherIslands(storage) is > 0 and var places)
            return LocalizerParams.CreateText("shed.otherIslands", places);
        // One stored building is enough to need no note. Otherwise the level decides: with an
        // opening level of 12, a player at 11 reads that it is locked, and at 12 that it is empty.
        if (entries.Any(entry => entry.BuildingScrollerDisplayData is not null)) return null;
        var level = storage.OpeningLevel(Get<IBalancingDataService>().Current);
        return Get<IPlayerFacts>().Level < level
            ? LocalizerParams.CreateText("shed.locked", level)
            : LocalizerParams.CreateText("shed.empty");
    }

    /// <param name="origin">Where refusals float up; the entry's cell may show something else by then.</param>
    async Task OnChosenBuildingPressedAsync(BuildingScrollerDisplayData entry, Vector2 origin)
    {
        // The check can wait, and the view may have ended meanwhile; without the second test a
        // placement would start from a closed menu.
        if (!await HandleRequirementsAsync(entry, origin) || Ended.IsCompleted) return;
        Get<BuildingSeries>().Begin(entry);
        Complete(true);
    }

    async Task<bool> HandleRequirementsAsync(BuildingScrollerDisplayData entry, Vector2 origin)
    {
        // The first obstacle found is the only one told, and the population is looked at only if
        // the entry itself carries none.
        var obstacle = entry.UnmetRequirement ?? entry.MaxAmountReached
            ?? Get<BuildingEntries>().MissingPopulation(entry);
        if (obstacle is not null) return Refuse(obstacle.Reason, origin);

        // A stored building skips the slot check. If the check fails, the menu closes without a
        // refusal of its own.
        if (entry.PlaceBuildingType == PlaceBuildingType.Construct
            && !await Get<IRequirementService>().Buildings.SlotsRequirementCheck(entry.IslandId).IsMetAsync())
        {
            CompleteWithDefault();
            return false;
        }
        // Room is looked for last, after any waiting, so the answer fits the ground as it is then.
        return Get<BuildingSpace>().HasRoom(entry.IslandId, entry.Building)
            || Refuse(LocalizerParams.CreateText("build.noSpace"), origin);
    }

    /// <summary>
    /// Returns false in every case, so that callers can refuse and answer in one expression.
    /// </summary>
    bool Refuse(LocalizerParams reason, Vector2 origin)
    {
        Get<IAudioService>().Play("blocked");
        Get<IFloatingTextService>().ShowText(origin, reason);
        return false;
    }
}
