/*
 * Tests the steps a guidance can take on the island: blocking taps, skipping constructions,
 * harvesting, opening land, choosing buildings, and finding and pointing at places. Each test
 * enters its own island and runs its steps through Show or Finish of TestGuidance. Finish waits
 * for the steps and demands success, while Show hands back a task, so a test can look at the
 * island while the guidance still runs.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Events.LuckyTreats;
using Kestrel.Tidewood.Game.Guilds.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.NameSigns;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.Land;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Tests.Tutorial.TestGuidance;

namespace Kestrel.Tidewood.Game.Tests.Tutorial;

/// <summary>What a guidance does on the island.</summary>
public sealed class WorldStepsTests
{
    [Fact]
    public void Blocked_things_are_not_there_for_the_pointer_until_the_guidance_ends()
    {
        using var island = new TestIsland(sample: 13).Enter();
        // The airport blocking step needs to know which order board slot is meant.
        var planes = TestIsland.Design.OrderboardSlots["plane"];
        Check<Building>(guidance => guidance.BlockBuildingInteractions());
        Check<BuyableExpansionSignTag>(guidance => guidance.BlockExpansionInteractions());
        Check<IslandLocked>(guidance => guidance.BlockLockedIslandInteractions());
        Check<IslandNameSignTag>(
            guidance => guidance.BlockUnblockIslandSignInteractions(BuildingGroundType.Home, true));
        // Slot ids are not specific to characters, so the search is narrowed to entities that are
        // also an Npc. The next check does the same for quest givers.
        Check<UsedWorldSlotId>(guidance => guidance.BlockNpcInteractions(), thing => thing.Has<Npc>());
        Check<UsedWorldSlotId>(guidance => guidance.BlockQuestGiverInteractions(), thing => thing.Has<Npc>());
        Check<DoghouseTag>(guidance => guidance.BlockDoghouseInteraction());
        Check<GuildLighthouseTag>(guidance => guidance.BlockGuildLighthouseInteractions());
        Check<OrderBoardBuildingTag>(
            guidance => guidance.BlockOrUnblockAirportBuildingInteractionsAction(planes, block: true));

        // Takes one thing with the component T through three stages: it can be picked, it can't
        // while the guidance runs, and it can again afterwards.
        void Check<T>(Action<GuidanceController> block, Func<Entity, bool>? isWanted = null)
        {
            // Without a filter the comparison is null != false, which is true, so the first entity
            // with T is taken.
            var thing = island.Get<Engine.Entities.World>().With<T>().First(thing => isWanted?.Invoke(thing) != false);
            var place = thing.Get<WorldPosition>().Value;
            // The camera is brought over the thing and given half a second, so that the window
            // point below is taken from a settled view.
            island.Get<IGameCamera>().Place(place, zoom: 30);
            island.Player.RunFor(.5);
            var point = island.Get<WorldCamera>().ToWindow(place + new Vector3(0, .5f, 0)).Point;
            // Shows that the point really hits the thing. Without this the later NotEqual would
            // also pass for a point that misses.
            Assert.Equal(thing, island.Get<IslandPicker>().At(point));
            // Not awaited here. The guidance lasts one second, and the check after half a second
            // falls in the middle of it.
            var guidance = Show(island, async guidance =>
            {
                block(guidance);
                await guidance.DelayAsync(1);
            });
            island.Player.RunFor(.5);
            Assert.NotEqual(thing, island.Get<IslandPicker>().At(point));
            // Runs the guidance to its end, which must lift the block without a step that asks for
            // it.
            island.Finish(guidance);
            Assert.Equal(thing, island.Get<IslandPicker>().At(point));
        }
    }

    [Fact]
    public void A_building_is_unveiled_once_it_is_built_and_the_free_skips_are_for_newcomers()
    {
        using var island = new TestIsland().Enter();
        island.Give(("coins", 1000));
        var house = Construct();
        // Started while the house is still being built, so the step has to wait.
        var unveiling = Show(island, guidance => guidance.FinishConstructionAction(house));
        island.Player.RunFor(1);
        // A second of play isn't enough to build the house, so the unveiling is still pending. The
        // skip on the next line is what lets it finish.
        Assert.False(unveiling.IsCompleted);
        Finish(island, guidance => guidance.SkipAllConstructionsAction());
        island.Finish(unveiling);
        // Neither flag may be left: the house is built and also unveiled, not just ready for it.
        Assert.False(house.IsBuildingUnderConstruction || house.IsBuildingReadyToUnveil);

        // Rent can't be skipped, and doesn't stop the others from being skipped.
        Finish(island, guidance => guidance.SkipAllProductionsAction());

        // At this level the free skip is refused: the guidance answers false, one error is logged,
        // and the second house stays under construction.
        island.GrowTo(5);
        var other = Construct();
        Assert.False(island.Finish(Show(island, guidance => guidance.SkipAllConstructionsAction())));
        Assert.Single(island.Errors);
        island.Errors.Clear();
        Assert.True(other.IsBuildingUnderConstruction);

        // Places a house-1 on the next free spot of the home ground and returns its entity. The
        // spot is asked for anew each time, so the second house doesn't collide with the first.
        Entity Construct()
        {
            var (type, home) = (TestIsland.Design.Buildings["house-1"], TestIsland.Design.BuildingGrounds["home"]);
            var place = island.Get<IBuildingGroundService>()
                .GetNextFreeGridPosition(home.Id, type.XExtend, type.YExtend);
            Assert.True(island.Finish(island.Get<IBuildingService>().ConstructBuildingAsync(type, home, place)));
            return island.Building(type.Name);
        }
    }

    [Fact]
    public void A_guidance_harvests_opens_land_and_takes_a_building_in_hand_as_a_player_does()
    {
        using var island = new TestIsland().Enter();
        Finish(island, async guidance =>
        {
            // Asks for a building whose wheat is already finished, as there would be nothing to
            // harvest otherwise.
            var field = guidance.FindBuildingProducingRecipe(
                TestIsland.Design.Recipes["wheat"].Id, shouldFindFinishedProduction: true);
            guidance.HarvestProductionAction(field);
            // Harvesting takes effect over time. The field has to be idle before it is selected,
            // so that the production menu can come up.
            await guidance.UntilAsync(() => field.IsIn(BuildingState.Idle));
            guidance.SelectBuildingAction(field);
            // Gives the context menu time to open. The stack size is set on its stepper, which
            // must exist by then.
            await guidance.DelayAsync(1);
            guidance.SetStackSizeAction(2);
            Assert.Equal(2, island.Player.Find<ProductionItemContextMenu>()!.Find<Stepper>()!.Value);
            guidance.DeselectAllObjectsAction();
        });

        Finish(island, guidance =>
        {
            var (place, sign) = guidance.GetNextExpansionUnlockPositionAction(BuildingGroundType.Home);
            // Both ways to the position must agree, the one returned with the sign and the one
            // read from the sign itself.
            Assert.Equal(place, guidance.GetEntityWorldPositionAction(sign));
            // Opens the expansion dialog as a tap would. It is completed only after the guidance
            // has ended.
            guidance.FakeTapOnExpansionEntityAction(sign);
            return Task.CompletedTask;
        });
        island.Player.Wait<ExpansionContentViewController>().CompleteWithDefault();

        island.ClickSettled<BuildButton>();
        // Takes whichever building the menu shows first, and the last assertion compares with this
        // same entry.
        var entry = island.Player.Wait<ConstructionBuildingItemView>().Item;
        Finish(island, guidance =>
        {
            guidance.SelectConstructionBuildingAction(entry);
            return Task.CompletedTask;
        });
        // Choosing an entry closes the build menu. Only then is the building looked for in the
        // player's hand.
        island.Player.Until(() => island.Player.Find<ConstructionTabsContent>() is null);
        Assert.Equal(entry.Building, island.Get<IBuildingPlacement>().Held.Current?.Get<Building>().Type);
    }

    [Fact]
    public void Everything_on_a_grown_island_is_found_and_pointed_at()
    {
        using var island = new TestIsland(sample: 15).Enter();
        var design = TestIsland.Design;
        var home = design.BuildingGrounds[BuildingGroundType.Home];
        Finish(island, async guidance =>
        {
            // Order matters here: index 4 is the guild project building, which the camera check
            // below relies on.
            Vector3[] places =
            [
                guidance.FindAirportBuildingAction(), guidance.FindShipAction(design.OrderboardSlots["ship"]),
                guidance.FindGuildLighthousePosition(), guidance.FindGuildMessageBoardBuildingPosition(),
                guidance.FindGuildProjectBuildingPosition(), guidance.FindPlayerTournamentBuildingWorldPosition(),
                guidance.FindLockedIslandPositionAction(design.BuildingGrounds["lanternIsle"]),
                guidance.GetAnyBuildingPositionOnIslandAction(home, design.Buildings["house-1"]),
            ];
            // Two finders that fell back to the same place would show up here as a duplicate.
            Assert.Equal(places.Length, places.Distinct().Count());

            foreach (var place in places) guidance.ShowArrowOnWorldPositionAction(place);
            guidance.ShowTutorialPointerOnIslandSignAction(home.Id);
            guidance.FocusOnGuildProjectBuildingAndShowArrowAction(zoomLevel: 30);
            // Eight places give eight arrows. The island sign and the guild project building add
            // one each, which makes ten.
            Assert.Equal(places.Length + 2, guidance.World.With<TutorialArrowTag>().Count);
            await guidance.DelayAsync(3);
            // After three seconds the camera has to be within 2 units of the guild project
            // building.
            Assert.True(Vector3.Distance(guidance.Get<IGameCamera>().Position, places[4]) < 2);

            var building = guidance.FindFirstBuildingOfBuildingGroupIdAction(design.BuildingGroups["house"].Id);
            Assert.NotNull(guidance.GetBuildingTransformAction(design.BuildingGroups["house"].Id));
            Assert.Equal(home.Id, guidance.GetGroundIdFromEntity(building));
            guidance.FocusOnBuildingAction(building, Vector2.Zero);
            await guidance.DelayAsync(3);
            var shown = guidance.Get<IGameCamera>().Position;
            Assert.True(Vector3.Distance(shown, building.Get<WorldPosition>().Value) < 2);
        });
        // No step removed the arrows. The end of the guidance did.
        Assert.True(island.Get<Engine.Entities.World>().With<TutorialArrowTag>().IsEmpty);
    }
}
