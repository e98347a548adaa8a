/*
 * Plays through how land is locked, opened, bought, visited and built on, mostly by tapping in the
 * world and pressing buttons as a player would. Every test works on its own freshly entered island
 * and reads the outcome from the ground service, the entities in the World and the dialogs on
 * screen. Tap and Press do the aiming and the waiting. Tests that grow the island do so before
 * they tap or build, since level and stock decide what is allowed.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Builders;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Island.Ui.Land;
using Kestrel.Tidewood.Game.Island.Ui.Work;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class GroundTests : IDisposable
{
    static readonly BuildingGroundType
        Home = TestIsland.Design.BuildingGrounds["home"], ParrotKey = TestIsland.Design.BuildingGrounds["parrotKey"];

    /// <summary>
    /// xUnit creates the class anew for each test, so no land, stock or dialog carries over from
    /// one test to the next, and Dispose ends the island after each.
    /// </summary>
    readonly TestIsland island = new TestIsland().Enter();

    IBuildingGroundService Grounds => island.Get<IBuildingGroundService>();

    Engine.Entities.World World => island.Get<Engine.Entities.World>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_locked_island_opens_with_a_tap_once_the_level_is_reached()
    {
        var locks = new IslandLockEntitySpawner(World);
        // An entity of the test's own, tied to the same feature as the padlock. It shows that
        // whatever waits for the feature is switched on by the opening.
        var hidden = World.Create().Set(new DisabledWhenFeatureIsLocked(FeatureUnlockType.TropicalIsland));
        Assert.True(locks.TryFindIslandLockedEntity(FeatureUnlockType.TropicalIsland, out var padlock));
        // At the starting level the tap must change nothing: the ground stays Locked and the
        // hidden entity stays disabled.
        Tap(padlock, height: 4);
        Assert.Equal(GroundState.Locked, Grounds[ParrotKey.Id].Current.State);
        Assert.NotEqual(DisabledType.None, hidden.Get<DisabledByType>().Value);

        island.GrowTo(12);
        Tap(padlock, height: 4, zoom: 200);
        island.Player.Until(() => !padlock.Exists, what: "the lock to go");
        // The player can't move the camera while the opening plays. The zoom is therefore checked
        // two seconds in, before the block is lifted and the player could change it.
        Assert.True(island.Get<IInputService>().IsInputActionBlocked(IslandInput.MoveCameraByTouch));
        island.Player.RunFor(2);
        Assert.Equal(TestIsland.Design.Constants.Gameplay.IslandUnlockZoomTarget, island.Get<IGameCamera>().Zoom, 1.0);
        island.Player.Until(
            () => !island.Get<IInputService>().IsInputActionBlocked(IslandInput.MoveCameraByTouch),
            what: "the opening to end");

        // Both sides are sorted, so what counts is which expansions are open and not the order in
        // which they were opened.
        Assert.Equal(ParrotKey.Opening.Expansions.Order(), Grounds[ParrotKey.Id].Current.Unlocked.Order());
        Assert.Equal(ParrotKey.Id, Grounds.ViewedGround.Current);
        Assert.Equal(DisabledType.None, hidden.Get<DisabledByType>().Value);
        Assert.False(locks.TryFindIslandLockedEntity(FeatureUnlockType.TropicalIsland, out _));

        // The builders are counted after the opening, and then the server is asked once more to
        // unlock the same feature. Two before and two after means that a repeated request hands
        // out no further slots.
        var builders = island.Amount("parrotBuildSlots");
        island.Ask(new UnlockFeatureRequest { FeatureId = FeatureUnlockType.TropicalIsland.Value });
        Assert.Equal((2, 2), (builders, island.Amount("parrotBuildSlots")));
    }

    [Fact]
    public void A_lock_that_the_server_refuses_to_open_says_so_and_stays()
    {
        island.GrowTo(12);
        new IslandLockEntitySpawner(World).TryFindIslandLockedEntity(FeatureUnlockType.TropicalIsland, out var padlock);
        // The refusal has to be in place before the tap, because it applies to the next
        // UnlockFeature command sent.
        island.Wire.RefuseNextCommand(CommandCode.UnlockFeature, StatusCode.CommandFailed);
        Tap(padlock, height: 4, zoom: 200);
        Assert.Contains("didn't work", island.Player.Wait<FloatingText>().Text.Text);
        Assert.True(padlock.Exists);
        // The refusal is intended here, so what it left among the errors is cleared before the
        // island is disposed of.
        island.Errors.Clear();
    }

    [Fact]
    public void A_flight_to_a_lock_that_is_turned_elsewhere_opens_nothing()
    {
        island.GrowTo(12);
        new IslandLockEntitySpawner(World).TryFindIslandLockedEntity(FeatureUnlockType.TropicalIsland, out var padlock);
        var camera = island.Get<IGameCamera>();
        // The wait is .05 instead of the usual .5 seconds, so that the camera is still on its way
        // to the lock. The next check makes sure of that; without a flight under way the test
        // would prove nothing.
        Tap(padlock, height: 4, zoom: 200, wait: .05);
        Assert.True(camera.ViewPoint.Has<CameraJumpMode>());
        // A new focus takes the camera elsewhere in mid-flight. Two more seconds leave time for an
        // opening that must not come.
        island.Finish(camera.FocusAsync(Grounds[Home.Id].Current.Center));
        island.Player.RunFor(2);
        Assert.True(padlock.Exists);
    }

    [Fact]
    public void Land_is_locked_below_its_level_and_then_bought_after_a_question_even_if_the_answer_is_lost()
    {
        var signs = World.With<BuyableExpansionSignTag>();
        var locked = new ViewAssetReference(Home.ExpansionDefinition.LockedSign);
        // The same signs are looked at on both sides of level 2: below it all show the locked
        // view, from it on none does.
        Assert.All(signs, each => Assert.Equal(locked, each.Get<ViewAssetReference>()));
        island.GrowTo(2);
        Assert.All(signs, each => Assert.NotEqual(locked, each.Get<ViewAssetReference>()));
        var sign = signs.Single(each => each.Get<BuyableExpansionSignTag>().ClientExpansionId == 42);
        Tap(sign, height: 1);
        Press("land.buy");
        island.Player.RunFor(1);
        // The first press merely opens the question. After a second the land must still be closed,
        // as only the confirmation buys it.
        Assert.DoesNotContain(42, Grounds[Home.Id].Current.Unlocked);

        // The answer to the purchase is lost on purpose. The land must open all the same, which
        // shows by its sign going away, and no floating text may tell the player of a failure.
        island.LoseAnswer(() => Press("land.confirm.yes"));
        island.Player.Until(() => !sign.Exists, what: "the land");
        Assert.Null(island.Player.Find<FloatingText>());
        // Opening 42 makes 43 buyable, so a sign for it must now stand there.
        Assert.Contains(World.With<BuyableExpansionSignTag>(),
            each => each.Get<BuyableExpansionSignTag>().ClientExpansionId == 43);
    }

    [Fact]
    public void Land_that_grew_dearer_while_its_dialog_was_open_shows_the_new_price_first()
    {
        island.GrowTo(12);
        island.Give(("coins", 100_000));
        // The list holds on to two particular signs, since the first purchase changes which signs
        // stand in the world.
        var signs = World.With<BuyableExpansionSignTag>().ToList();
        Tap(signs[0], height: 1);
        Press("land.buy");
        // With the wire silent, the first purchase stays unanswered while the second dialog opens,
        // so that dialog still shows the price from before it. The player mustn't wait for outside
        // work in the meantime; both settings are put back together below.
        island.Wire.IsSilent = true;
        island.Player.WaitsForOutsideWork = false;
        Press("land.confirm.yes");
        island.Player.RunFor(.5);
        Tap(signs[1], height: 1);
        var former = island.Player.Wait<ExpansionLayout>();
        island.Wire.Restore();
        island.Player.WaitsForOutsideWork = true;
        // Home starts with four open expansions, so the fifth means that the first purchase has
        // arrived.
        island.Player.Until(() => Grounds[Home.Id].Current.Unlocked.Count == 5);
        // Read once the first purchase is paid for, so that any later difference could only come
        // from the second.
        var coins = island.Amount("coins");

        Press("land.buy");
        Press("land.confirm.yes");
        // A dialog other than the former one has to appear. Together with unchanged coins this
        // shows that the confirmation of the old price bought nothing and led to a new offer.
        island.Player.Until(() => island.Player.Find<ExpansionLayout>() is { } now && now != former);
        Assert.Equal(coins, island.Amount("coins"));
    }

    [Fact]
    public void A_visit_shows_foreign_land_and_leaves_the_own_as_it_was()
    {
        var house = island.Building("house-1");
        // A foreign ground with two expansions, of which just the first is given a ClientId. Only
        // that one, 22, is expected among the unlocked.
        var foreign = new BuildingGroundParam { BalancingId = Home.Id.Value, Level = 1 };
        foreign.Expansion.Add([new() { ClientId = 22 }, new() { ExpansionId = 2 }]);
        var visits = island.Get<VisitOtherPlayerService>();
        island.Finish(visits.ShowAsync(new() { BuildingGround = { foreign } }));
        island.Player.RunFor(.2);

        // Shown answers with the land on display, here the visited one, while the indexer keeps
        // answering with the player's own four expansions.
        Assert.Equal([22], Grounds.Shown(Home.Id).Current.Unlocked);
        Assert.Equal(4, Grounds[Home.Id].Current.Unlocked.Count);
        Assert.All(World.With<BuyableExpansionSignTag>(), sign => Assert.True(sign.Has<IgnoreInteractionTag>()));
        // The own house is hidden but its entity lives on, so the same reference can be checked
        // again after the return. The query below finds no Building at all, since the visited
        // state brought none.
        Assert.False(house.Get<SpawnedView>().Link.Object.Active);
        Assert.Empty(World.With<Building>());
        Assert.Equal(5, Grounds.GetMaxPopulationOnBuildingGround(Home));

        island.Finish(visits.ReturnToOwnArchipelagoAsync());
        island.Player.RunFor(.2);
        Assert.True(house.Get<SpawnedView>().Link.Object.Active);
        Assert.Equal(8, World.With<BuyableExpansionSignTag>().Without<IgnoreInteractionTag>().Count);
    }

    [Fact]
    public void A_reconnect_leaves_a_visit_alone_and_the_own_state_is_loaded_on_the_way_home()
    {
        // The player's own state is passed off as the foreign one, which gives the visit real
        // buildings and a known number of them to compare with after the reconnect.
        var state = island.Ask(new PlayerGameStateRequest());
        var visits = island.Get<VisitOtherPlayerService>();
        island.Finish(visits.ShowAsync(
            new() { BuildingGround = { state.BuildingGround }, Building = { state.Building } }));
        // Counts updates of the player's own ground alone, as those of a foreign ground add 0. The
        // count must stay at 0 for as long as the visit lasts.
        var ownUpdates = 0;
        island.Events.AddListener<BuildingGroundDataUpdatedEvent>(told => ownUpdates += told.Ground.IsForeign ? 0 : 1);

        island.Wire.Cut();
        // The loss has to be noticed before connecting again, or the test wouldn't go through a
        // reconnect.
        island.Player.Until(() => !island.Get<INetworkService>().IsConnected.Current, what: "the loss");
        island.Connect();
        island.Player.RunFor(.2);
        Assert.Equal(0, ownUpdates);
        Assert.Equal(state.Building.Count, World.With<Building>().Count);
        Assert.Empty(World.With<Building>().With<WorldSign>());
        Assert.NotEmpty(World.With<TidewoodFlagVisitingTag>());

        // Kept to compare by reference: a different object after the return shows that the own
        // ground's state was loaded anew and not merely shown again.
        var before = Grounds[Home.Id].Current;
        island.Finish(visits.ReturnToOwnArchipelagoAsync());
        island.Player.RunFor(.2);
        Assert.NotSame(before, Grounds[Home.Id].Current);
        Assert.Empty(World.With<OtherPlayerOwnedTag>());
        Assert.NotEmpty(World.With<Building>().With<WorldSign>());
        Assert.NotEmpty(World.With<TidewoodFlagNoneTag>());
    }

    [Fact]
    public void Renown_raises_a_ground_level_by_level_with_a_dialog_for_each()
    {
        island.GrowTo(12);
        island.Finish(island.Get<IFeatureUnlockService>().UnlockFeatureAsync(FeatureUnlockType.TropicalIsland));
        var views = island.Get<IUiStackingService>();
        // Closes what growing and unlocking have left open, so that the count of level-up dialogs
        // below starts from none.
        views.ForceClose(UiStackingCategory.Dialog);
        var levels = TestIsland.Design.IslandLevels["parrotKeyLevels"].Levels;
        // The requirement of the third entry is given in one go, enough for level 3. The ground
        // must still go through level 2 instead of jumping past it.
        island.Give(("parrotRenown", levels[2].Requirements!.CurrentResourceState.Single().Amount));

        foreach (var level in (int[])[2, 3])
        {
            island.Player.Until(() => Grounds[ParrotKey.Id].Current.Level == level, what: $"level {level}");
            // After a further second the level must not have moved on: the next one waits until
            // this one's dialog is closed. Closing it at the end of each round is what lets level
            // 3 follow.
            island.Player.RunFor(1);
            Assert.Equal(level, Grounds[ParrotKey.Id].Current.Level);
            Assert.Single(island.Get<UiRoot>().All<LevelUpDialog>());
            views.ForceClose(UiStackingCategory.Dialog);
        }
    }

    [Fact]
    public void Each_island_has_its_own_builders()
    {
        island.GrowTo(12);
        island.Finish(island.Get<IFeatureUnlockService>().UnlockFeatureAsync(FeatureUnlockType.TropicalIsland));
        island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        // The opened island has two build slots, and taking one away leaves one. A single hut is
        // then enough to keep all its builders busy.
        island.Give(("coins", 2000), ("wood", 8), ("parrotBuildSlots", -1));
        // A site at home that is still being built when the huts are ordered. It must neither use
        // up the other island's slot nor turn up in its dialog.
        island.Construct("windmill-1", 28, 49);

        Assert.True(island.Finish(BuildHut()));
        // Not awaited yet: the order stays open until the dialog is answered, and then ends as
        // false. The dialog lists one construction, the first hut, and leaves out the windmill.
        var refused = BuildHut();
        var busy = island.Player.Wait<ConstructionLimitReachedDialog>();
        Assert.Single(busy.All<ConstructionProgressView>());
        busy.CompleteWithDefault();
        Assert.False(island.Finish(refused));

        Task<bool> BuildHut()
        {
            var hut = TestIsland.Design.Buildings["palm-hut-1"];
            // Searched anew on each call, so the second hut isn't aimed at the tiles the first one
            // has taken.
            var place = Grounds.GetNextFreeGridPosition(ParrotKey.Id, hut.XExtend, hut.YExtend);
            return island.Start(() => island.Get<IBuildingService>().ConstructBuildingAsync(hut, ParrotKey, place));
        }
    }

    [Fact]
    public void A_state_without_a_ground_locks_it_and_takes_its_signs()
    {
        // The minimum of 4 is exactly what Home starts with, so the condition holds at first and
        // fails as soon as the ground is gone.
        var hasLand = new HasUnlockedExpansionsCondition(island.Get<UiRoot>().Stage, Home.Id, minimum: 4);
        var answers = new List<bool>();
        hasLand.Watch(answers.Add);
        // No ground is passed at all. With removeNotSetData, a ground missing from the data loses
        // its land instead of keeping what it had.
        island.Finish(Grounds.SetDataAsync([], isOwnPlayerData: true, removeNotSetData: true));

        // Just the first and the last answer are compared, so the condition may report more than
        // once in between.
        Assert.Equal((true, false), (answers[0], answers[^1]));
        Assert.Empty(World.With<BuyableExpansionSignTag>());
    }

    [Fact]
    public void Free_places_are_searched_by_the_village_first()
    {
        Assert.Equal(new(32, 44), Grounds.GetNextFreeGridPosition(Home.Id, 3, 2));
        // A strip of 2 × 16 gets a place only turned round, which the result says by IsRotated.
        // For 19 × 1 there is no room, and the answer is then the default position.
        Assert.Equal(new(27, 36, IsRotated: true), Grounds.GetNextFreeGridPosition(Home.Id, 2, 16));
        Assert.Equal(default, Grounds.GetNextFreeGridPosition(Home.Id, 19, 1));
    }

    [Fact]
    public void A_new_building_is_offered_by_the_village_of_each_further_island()
    {
        foreach (var (layout, opening) in TestIsland.Design.BuildingGrounds.Select(each => (each.Layout, each.Opening)))
        {
            // Without buildings from the start there is no village that a new one could stand
            // near.
            if (opening.Buildings.Count == 0) continue;
            var village = opening.Buildings.Select(start =>
                Footprint.Of(TestIsland.Design.Buildings[start.Building], start.X, start.Y, start.Rotated)).ToList();
            // Does the search by hand for a 3 × 3 building: the first tile in placement order
            // whose footprint lies on opened land and clear of the village. First throws if a
            // ground has no such place.
            var place = layout.TilesInPlacementOrder().Select(tile => new Footprint(tile.X, tile.Y, 3, 3))
                .First(tiles => layout.AreTilesFree(tiles, opening.Expansions, village));
            // Measured between the footprints' X and Y, in tiles. From (10, 10), a building at
            // (12, 13) is about 3.6 away and counts as near; one at (14, 10) is exactly 4 away and
            // doesn't.
            Assert.Contains(village, each => Vector2.Distance(new(each.X, each.Y), new(place.X, place.Y)) < 4);
        }
    }

    [Fact]
    public void A_slot_on_a_building_moves_with_it()
    {
        var fountain = island.Building("fountain-1");
        var slot = TestIsland.Design.WorldSlots["residentAtFountain"];
        // The resident starts with empty position, rotation and scale. Its place has to come from
        // the slot it names, which is what the comparison after the move shows.
        var resident = World.Create().Set(new UsedWorldSlotId(slot.Id.Value))
            .Set<WorldPosition>().Set<WorldRotation>().Set<WorldScale>();
        island.Get<BuildingSpace>().Put(fountain, new(30, 37));
        island.Player.RunFor(.2);
        Assert.Equal(
            fountain.Get<WorldPosition>().Value + slot.Position.ToVector3(), resident.Get<WorldPosition>().Value);
    }

    /// <summary>
    /// Finds the button by the text key its label was given, not by the translated words, and
    /// clicks it only after it has come to rest.
    /// </summary>
    void Press(string text) =>
        island.ClickSettled<Button>(button =>
            button.All<Localizer>().Any(label => label.Shows == LocalizerParams.CreateText(text)));

    /// <summary>
    /// Closes dialogs that could catch the click, brings the camera to the thing and gives it a
    /// second to settle. Only then is the window point worked out, as it depends on the camera. The
    /// height lifts the aim above the ground, to where a sign or a lock has its body.
    /// </summary>
    void Tap(Entity thing, float height, float zoom = 50, double wait = .5)
    {
        var place = thing.Get<WorldPosition>().Value;
        island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        island.Get<IGameCamera>().Place(place, zoom);
        island.Player.RunFor(1);
        island.Player.ClickAt(island.Get<WorldCamera>().ToWindow(place + Vector3.UnitY * height).Point);
        island.Player.RunFor(wait);
    }
}
