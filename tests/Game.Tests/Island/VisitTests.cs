/*
 * Travels to the islands of other players and back, and checks that nothing of the own island is
 * lost and nothing of the visited one stays. The constructor takes a snapshot of the own island as
 * text, and AssertAtHome compares with it after each return. Travel carries out one step and can
 * lose the connection during it. The server and its neighbours are part of the test island, so the
 * tests can ask for profiles, refuse a command or hold back an answer.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events.Tournaments.Rewards;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Guilds.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Strollers;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Profile.Leaderboards;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class VisitTests : IDisposable
{
    readonly TestIsland island = new(sample: 9, neighbours: true);
    readonly string ownBefore;

    /// <summary>
    /// The island gets time to settle before the snapshot, which must be taken before a test
    /// changes anything. The entries of entities are sorted, so a different order in the world
    /// after a return makes no difference.
    /// </summary>
    public VisitTests()
    {
        island.Player.RunFor(6);
        ownBefore = OwnIsland();
    }

    IVisitOtherPlayerService Visit => island.Get<IVisitOtherPlayerService>();

    /// <summary>
    /// The type is written with its namespace because World alone would mean the namespace
    /// Game.World here.
    /// </summary>
    Engine.Entities.World World => island.Get<Engine.Entities.World>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_visit_goes_from_the_ranks_to_one_island_and_the_next_and_leaves_nothing_behind()
    {
        island.Player.Click(island.Player.Ui.FindControl("leaderboard.button")!);
        // Only the row of rank 1 will do, as its name is compared with that of the visited player
        // later. The short pauses before the clicks let each view settle.
        var first = island.Player.Wait<LeaderboardEntryCellView>(row => row.Data?.Rank == 1);
        island.Player.RunFor(.5);
        island.Player.Click(first);
        island.Player.Wait<OtherPlayerProfileInformation>();
        island.Player.RunFor(.5);
        island.Player.Click(island.Player.Ui.FindControl("profile.visit")!);
        island.Player.RunFor(2);
        Assert.Equal(first.Data!.Name, Visit.OtherPlayerName);
        Assert.False(island.Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog));
        // During the visit the entities of the own island are gone from the world, while people
        // and order boards of the visited one are there.
        Assert.Empty(World.With<PlayerOwnedTag>());
        Assert.NotEmpty(World.With<Stroller>());
        Assert.NotEmpty(World.With<OrderBoardPositionVisualizerTag>().With<OtherPlayerOwnedTag>());

        var likes = Visit.OtherPlayerSocialParam!.Likes;
        var like = island.Player.Wait<OtherPlayerProfileDisplay>().Find<Button>()!;
        // The first click is refused and brings up a message, the second is accepted. The count
        // must then be up by exactly one, so the failed like leaves no trace.
        island.Wire.RefuseNextCommand(CommandCode.LikeOtherPlayer, StatusCode.CommandFailed);
        island.Player.Click(like);
        island.Player.Wait<Label>(label => label.Text.Text.Contains("That didn't work"));
        island.Player.Click(like);
        island.Player.Until(() => Visit.OtherPlayerSocialParam.Likes == likes + 1, what: "the like");

        // At home a tap on such a building would collect. On a visit it selects the building
        // instead.
        island.LookAndTap(World.With<Building>().First(each => each.IsIn(BuildingState.Collectable)));
        Assert.True(island.Get<IBuildingSelection>().Selected.Current?.Has<OtherPlayerOwnedTag>());

        Assert.All(World.With<GuildProjectBuildingTag>(), house => Assert.True(house.Has<IgnoreInteractionTag>()));

        // The next visit starts from the first one, without a return between them. The low level
        // makes sure that this island still has something locked.
        var beginner = NeighbourBelow(level: 12);
        island.Finish(Visit.VisitOtherPlayerAsync(beginner));
        var locks = World.With<IslandLocked>().Select(padlock => padlock.Get<IslandLocked>().FeatureId).ToList();
        // Asks for exactly one lock of this feature; others may be in the list too.
        Assert.Single(locks, FeatureUnlockType.TropicalIsland);
        // The world holds just the buildings of the new visit. Any left over from the first island
        // would make the count too high.
        Assert.Equal(Visit.Visited!.Building.Count + Visit.Visited.GuildBuilding.Count, World.With<Building>().Count);

        island.Player.Click(island.Player.Find<ReturnToOwnArchipelago>()!);
        AssertAtHome();
    }

    /// <summary>
    /// Each case loses the connection in one of the three steps and makes the other two normally,
    /// so all cases must end alike.
    /// </summary>
    [Theory]
    [InlineData("on the way out")]
    [InlineData("there")]
    [InlineData("on the way home")]
    public void A_lost_connection_changes_nothing(string when)
    {
        var host = NeighbourBelow(level: 30);
        Travel(() => Visit.VisitOtherPlayerAsync(host), losesConnection: when == "on the way out");
        Assert.Equal(host, Visit.CurrentlyVisitedPlayerId);
        Travel(() => Visit.LikeOtherPlayer(host, AttitudeType.Like), losesConnection: when == "there");
        Assert.Equal(host, Visit.CurrentlyVisitedPlayerId);
        Travel(Visit.ReturnToOwnArchipelagoAsync, losesConnection: when == "on the way home");
        AssertAtHome();
    }

    [Fact]
    public void A_gift_that_came_while_the_connection_was_lost_waits_at_home()
    {
        Travel(() => Visit.VisitOtherPlayerAsync(NeighbourBelow(level: 30)), losesConnection: false);
        Travel(() => island.Get<INetworkService>().SendNetworkMessageAsync(new SendInboxMessageCheatRequest
        {
            MessageType = InboxMessageType.PlayerEventThresholdMessage,
            BodyProtoMessage = new InboxMessagePlayerEventThresholdBodyParam().ToByteString(),
            AttachmentItem = { TestIsland.Item("gems", 5) },
        }), losesConnection: true);
        // The message reached the inbox while its answer was lost, but its dialog must not open
        // before the player is home again.
        Assert.Null(island.Player.Find<TournamentThresholdRewardDialog>());
        Travel(Visit.ReturnToOwnArchipelagoAsync, losesConnection: false);
        island.Player.Wait<TournamentThresholdRewardDialog>();
    }

    [Fact]
    public void There_is_one_switch_at_a_time_and_a_failed_one_ends_at_home()
    {
        var host = NeighbourBelow(level: 30);
        // Three switches are asked for at once. The first one wins, and the other two finish
        // without changing where the player is.
        island.Finish(Task.WhenAll(
            Visit.VisitOtherPlayerAsync(host), Visit.VisitOtherPlayerAsync(host + 1),
            Visit.ReturnToOwnArchipelagoAsync()));
        Assert.Equal(host, Visit.CurrentlyVisitedPlayerId);

        // No player has this id. The failed visit shows a floating text and leads home, although
        // it started from another island.
        island.Finish(Visit.VisitOtherPlayerAsync(99_999));
        island.Player.Wait<FloatingText>();
        AssertAtHome();
    }

    [Fact]
    public void Whoever_sets_out_from_placing_or_from_the_sea_takes_neither_along()
    {
        var (host, modes) = (NeighbourBelow(level: 30), island.Get<ITidewoodGlobalsService>());
        island.Get<IBuildingPlacement>().CreatePreviewBuilding(
            TestIsland.Design.Buildings["flower-bed-1"], TestIsland.Design.BuildingGrounds["home"].Id,
            PlaceBuildingType.Construct);
        VisitAndReturn();

        // The boatyard stays open while the test sets out, so its task is not awaited.
        _ = island.Get<IFishingService>().OpenBoatyardDialogAsync();
        VisitAndReturn();

        void VisitAndReturn()
        {
            island.Player.RunFor(2);
            // Placing or the boatyard must have set a mode by now, or the check after the
            // departure would prove nothing.
            Assert.NotEqual(TidewoodFlag.None, modes.ActiveFlags);
            island.Finish(Visit.VisitOtherPlayerAsync(host));
            island.Player.RunFor(1);
            // Visiting has to be the only flag left, so the mode that was active before must have
            // ended.
            Assert.Equal(TidewoodFlag.Visiting, modes.ActiveFlags);
            island.Finish(Visit.ReturnToOwnArchipelagoAsync());
            AssertAtHome();
        }
    }

    [Fact]
    public void A_ship_that_comes_back_during_the_visit_is_shown_with_its_crates()
    {
        island.Finish(Visit.VisitOtherPlayerAsync(NeighbourBelow(level: 30)));
        // Takes a type that both goes away and shows an entity for each order position, since only
        // such a ship has crates to count.
        var ship = TestIsland.Design.OrderboardSlots
            .First(type => type is { HasProductionState: true, SpawnEntityForEachOrderPosition: true });
        var crate = new OrderPositionParam { PositionId = 1, Requirement = TestIsland.Item("wheat", 1) };
        // The start lies 3 seconds ahead, so the ship is still away when the board is first set.
        // After the 4 seconds below it has passed, and setting the same board again brings the
        // crates.
        var away = new OrderBoardParam
        {
            BalancingId = ship.Id.Value, StartTime = island.Get<ITimeService>().CurrentUtcTimestampInt + 3,
            Order = { new OrderParam { OrderId = 1, Position = { crate } } },
        };
        var boards = (VisitOrderBoardService)Visit.OtherPlayerOrderBoardService;
        boards.SetOrderBoards([away], shouldForceAnimationProgress: true);
        Assert.Empty(Crates());

        island.Player.RunFor(4);
        boards.SetOrderBoards([away], shouldForceAnimationProgress: false);
        Assert.NotEmpty(Crates());

        IEnumerable<Entity> Crates() => World.With<OrderBoardPositionVisualizerTag>().With<OtherPlayerOwnedTag>();
    }

    /// <summary>The answer is lost after the server has given it.</summary>
    void Travel(Func<Task> start, bool losesConnection)
    {
        // The wire falls silent before the step starts, so that the answer is held back from the
        // beginning. Waiting for outside work is off for as long as that answer cannot arrive.
        island.Wire.IsSilent = losesConnection;
        island.Player.WaitsForOutsideWork = !losesConnection;
        var way = start();
        if (losesConnection)
        {
            // Once the wire holds an answer the server has done its part. Cutting only then tests
            // a step that took effect without the player hearing of it.
            island.Player.Until(island.Wire.HoldsAnswer, what: "the answer");
            island.Wire.Cut();
            island.Wire.IsSilent = false;
            island.Player.WaitsForOutsideWork = true;
        }
        // The step has to finish even though its answer was lost. Connect follows in both cases,
        // so the next step starts online.
        island.Finish(way);
        island.Player.RunFor(1);
        island.Connect();
    }

    /// <summary>
    /// Asks the server for the profiles of players 2 to 91 in turn and takes the first one below
    /// the level, so 12 means 11 at most. It throws when there is none.
    /// </summary>
    long NeighbourBelow(int level) => Enumerable.Range(2, 90)
        .First(id => island.Ask(new PlayerProfileRequest { PlayerId = id }).PlayerLevel < level);

    /// <summary>
    /// Called after each return. Besides the visiting state it checks that nothing living belongs
    /// to another player, that guild buildings can be tapped again, and that the visit HUD and the
    /// transition are gone. The snapshot comes last, after 2 seconds in which the own island is
    /// built up again.
    /// </summary>
    void AssertAtHome()
    {
        island.Player.RunFor(2);
        Assert.False(Visit.IsVisitingAnotherPlayer);
        Assert.Empty(World.Everything.With<OtherPlayerOwnedTag>().With<Alive>());
        Assert.All(World.With<GuildProjectBuildingTag>(), house => Assert.False(house.Has<IgnoreInteractionTag>()));
        Assert.Null(island.Player.Find<VisitHud>());
        Assert.Null(island.Player.Find<TransitionAnimator>());
        Assert.Equal(ownBefore, OwnIsland());
    }

    /// <summary>What stands in the world, and what the services hold.</summary>
    string OwnIsland() => string.Join('\n', (IEnumerable<string>)
    [
        .. World.With<Building>()
            .Select(each => $"{each.Get<Building>().Type.Name} {each.Get<WorldPosition>()}").Order(),
        .. World.With<OrderBoardIdentifiers>().Select(each => $"{each.Get<OrderBoardIdentifiers>()}").Order(),
        .. World.With<IslandLocked>().Select(each => $"{each.Get<IslandLocked>()}").Order(),
        .. TestIsland.Design.BuildingGrounds.Select(ground =>
            $"{island.Get<IBuildingGroundService>().Shown(ground.Id).Current.Unlocked.Count}"),
        .. TestIsland.Design.Resources.Select(each => $"{island.Get<IPlayerInventoryService>().GetAmount(each.Item)}"),
        $"{island.Get<IPlayerService>().PlayerName.Current} {island.Get<IPlayerService>().PlayerLevel.Current}",
        $"{island.Get<ITidewoodGlobalsService>().ActiveFlags}",
    ]);
}
