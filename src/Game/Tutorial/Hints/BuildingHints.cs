/*
 * Registers the quest guidances about building, decorating, upgrading and research, and holds the
 * routes they share. Building and site hints look first at what the player has: work in progress
 * may be waited for, a standing building can be led to its upgrade, and otherwise the way goes
 * through the build menu to a card. ShowCardAsync settles obstacles before that, in a fixed order:
 * locked island, locked building, too few islanders, missing goods. Each obstacle it can act on
 * replaces the rest of the route. The results tell whether the player arrived.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Lessons;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using static Kestrel.Tidewood.Game.Island.Buildings.BuildingState;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

/// <summary>Lead to the right card of the build menu, or to the building that is to grow.</summary>
static class BuildingHints
{
    public static readonly Guidance Build = Hint.Called("build", hint =>
        hint.ShowHowToHaveAsync(new(hint.TargetId), mayBeStored: true));

    public static void AddTo(GameSetup game)
    {
        game.QuestGuidance(Build);
        // Differs from Build only in that a building from storage will not do, so the card is that
        // of a new one.
        game.QuestGuidance(Hint.Called("construct", hint =>
            hint.ShowHowToHaveAsync(new(hint.TargetId), mayBeStored: false)));
        game.QuestGuidance(Hint.Called("buildMenu", hint => hint.ShowBuildMenuAsync(new(hint.TargetId))));
        game.QuestGuidance(Hint.Called("upgrade", hint => hint.ShowBuildingSiteAsync(new(hint.TargetId))));
        game.QuestGuidance(Hint.Called("decorate", hint =>
        {
            var happiness = hint.GetOrAddComponent<QuestGuidanceInput>().Target;
            // The target here is a kind of happiness, and the first ground that uses it decides
            // the island. With no match the menu opens at home.
            var island = hint.Design.BuildingGrounds.FirstOrDefault(ground => ground.Happiness == happiness);
            return hint.ShowBuildMenuAsync(island?.Id ?? BuildingGroundType.Home, BuildingCategory.Decoration);
        }));
        // The library group is fixed here; the target id of the task plays no part.
        game.QuestGuidance(Hint.Called("research", hint =>
            hint.ShowBuildingSiteAsync(hint.Design.BuildingGroups["library"].Id)));
    }

    extension(GuidanceController hint)
    {
        public bool IsSelected(Entity building) => hint.Get<IBuildingSelection>().Selected.Current == building;

        /// <summary>One that is done waits to be unveiled, one on the island to grow, any other to be built.</summary>
        public Task<bool> ShowBuildingSiteAsync(Id<BuildingGroupType> group)
        {
            // The finished state outranks the level: a finished building of level 1 is chosen
            // before an idle one of level 3. Among equals the highest level wins.
            var standing = hint.Buildings.Where(building => building.IsOf(group))
                .OrderByDescending(building => building.IsIn(ConstructionOrUpgradeFinished))
                .ThenByDescending(building => building.Get<Building>().Type.BuildingLevel).FirstOrDefault();
            if (!standing.Exists) return hint.ShowCardAsync(group);
            return standing.IsIn(ConstructionOrUpgradeFinishedOrNot)
                ? hint.ShowBusyAsync(standing, ConstructionOrUpgradeFinishedOrNot)
                : hint.ShowUpgradeAsync(standing);
        }

        /// <summary>First to one that waits to be unveiled. Where enough are coming, no more need be built.</summary>
        async Task<bool> ShowHowToHaveAsync(Id<BuildingGroupType> group, bool mayBeStored)
        {
            List<Entity> coming =
            [
                .. hint.Buildings.Where(building => building.IsOf(group)
                    && building.IsIn(BuildingState.Construction | ConstructionFinished))
                    .OrderByDescending(building => building.IsIn(ConstructionFinished)),
            ];
            // With a target of 3 and two coming, the hint leads to a finished one first and then
            // on to the card. If neither is finished it goes straight to the card. With three
            // coming it ends at the first of them.
            var isEnough = coming.Count >= hint.GetOrAddComponent<QuestGuidanceInput>().TargetAmount;
            if (coming is [var next, ..] && (isEnough || next.IsIn(ConstructionFinished)))
            {
                var hasArrived = await hint.ShowBusyAsync(next, ConstructionOrUpgradeFinishedOrNot);
                // After a building was unveiled the card follows only if more are needed; a player
                // who was lost on the way is not led further.
                if (isEnough || !hasArrived) return hasArrived;
            }
            return await hint.ShowCardAsync(group, mayBeStored);
        }

        /// <summary>Through the build menu to the place where the building will stand.</summary>
        public async Task<bool> ShowCardAsync(Id<BuildingGroupType> group, bool mayBeStored = true)
        {
            var first = hint.FindFirstLevelBuildingBalancingAssetInGroupAction(group);
            var island = first.IslandTypeId ?? BuildingGroundType.Home;
            if (!hint.IsIslandUnlockedCondition(hint.FindBalancingIslandAction(island)))
                return await hint.ShowIslandAsync(island);
            // A stored building needs no unlocking and no goods, so both of those checks apply
            // only while this is null.
            var stored = mayBeStored ? hint.IsAnyBuildingStoredCondition(hint.Design.Levels.Of(group)) : null;
            if (stored is null && !hint.FindBuildingUnlockStatusAction(first)) return hint.TellObstacle(first);

            // The islanders a stored building takes are read from its finished states, those of a
            // new one from its construction states.
            var effects = (stored?.FinishStates ?? first.ConstructionStates).Effects;
            // A null task means that enough islanders are free or that no home can help; in both
            // cases the way to the card goes on.
            if (hint.ShowHomeForAsync(effects) is { } home) return await home;
            if (stored is null && hint.FindMissing(first) is { } missing) return await hint.ShowMissingAsync(missing);

            await hint.FlyToAsync(island);
            // Counted after the flight and before the way begins. Buildings in any state count, so
            // going from 2 to 3 ends the hint as soon as the new one is there, without waiting for
            // it to be finished.
            var before = CountStanding();
            return await hint.ShowWayAsync(
                until: () => CountStanding() > before,
                new WayToBuild(hint, stored ?? first, isStored: stored is not null).Next);

            int CountStanding() => hint.Buildings.Count(building => building.IsOf(group));
        }

        /// <summary>Until the player sees what can be built there.</summary>
        public async Task<bool> ShowBuildMenuAsync(Id<BuildingGroundType> target, BuildingCategory? category = null)
        {
            // Id 0 stands for a task without a particular island, and the home ground is used.
            var island = target.Value == 0 ? BuildingGroundType.Home : target;
            if (!hint.IsIslandUnlockedCondition(hint.FindBalancingIslandAction(island)))
                return await hint.ShowIslandAsync(island);
            await hint.FlyToAsync(island);
            // The nearest step comes first: the tab if it still has to be pressed, else the button
            // that opens the menu. An open menu alone is not enough while the wanted tab is off.
            return await hint.ShowWayAsync(
                until: () => hint.IsUiElementRegisteredCondition(UiElementType.ConstructionScroller)
                    && !OtherTab().IsThere,
                OtherTab, () => hint.Control(UiElementType.HudConstructionDialogButton));

            Signpost OtherTab()
            {
                var tab = hint.Control<ConstructionTabData>(
                    UiElementType.ConstructionTab, tab => tab.Category == category);
                // A tab that is already on, or cannot be found, gives the default signpost, which
                // is neither pointed at nor holds up the end.
                return tab.Control is Toggle { IsOn: false } ? tab : default;
            }
        }

        // Ends once the building is gone or its work has begun, and also when a dialog is open
        // that lacks the upgrade button. The HUD button counts only while this very building is
        // selected, so the arrow cannot send the player to upgrade another one.
        public Task<bool> ShowUpgradeAsync(Entity building) => hint.ShowWayAsync(
            until: () => !building.Exists || building.IsIn(ConstructionOrUpgrade)
                || hint.IsAnyDialogOpenCondition() && !hint.Control(UiElementType.StorageDialogUpgradeButton).IsThere,
            () => hint.Control(UiElementType.StorageDialogUpgradeButton),
            () => hint.IsSelected(building) ? hint.Control(UiElementType.BuildingHudUpgradeButton) : default,
            () => building);

        /// <summary>The build menu belongs to the island in view.</summary>
        async Task FlyToAsync(Id<BuildingGroundType> island)
        {
            // Waiting with the Stopped token gives up the wait, not the flight itself, so a hint
            // that has ended does not go on to the menu.
            if (!hint.IsViewOnIslandCondition(island))
                await hint.Get<IGameCamera>().FocusAsync(hint.Get<IBuildingGroundService>()[island].Current.Center)
                    .WaitAsync(hint.Stopped);
        }

        bool TellObstacle(BuildingType building)
        {
            var name = LocalizerParams.CreateText(hint.Design.BuildingGroups[building.BuildingGroupId].NameKey());
            // The level is named only if it is what holds the player back: a requirement of 12 is
            // told at level 9, but at level 12, or without a level requirement, the text just says
            // later.
            return building.ConstructionStates.Requirements?.MinPlayerLevel is { } level
                && level > hint.Get<IPlayerFacts>().Level
                    ? hint.Tell("hints.buildingAtLevel", name, level)
                    : hint.Tell("hints.buildingLater", name);
        }
    }
}
