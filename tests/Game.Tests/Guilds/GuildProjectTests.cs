/*
 * Plays guild projects, donations and the buildings of Beacon Rock through the buttons a player
 * would press, with cheat requests to set up what would take too long. The constructor founds a
 * guild on a fresh island. Most tests tap a building, wait for its view, click and let the game
 * run on before looking at the result. Requests sent with Ask go straight to the server, so a test
 * then waits for a push or refreshes before it checks the game. The small helpers at the end find
 * buildings, funds and buffs, and one test uses them on two games at once.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Bank;
using Kestrel.Tidewood.Game.Guilds.Buildings;
using Kestrel.Tidewood.Game.Guilds.Logbook;
using Kestrel.Tidewood.Game.Guilds.Projects;
using Kestrel.Tidewood.Game.Guilds.Projects.Ui;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Inbox.Ui;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Guilds;

/// <summary>Projects and the places of Beacon Rock, by the player's buttons.</summary>
public sealed class GuildProjectTests : IDisposable
{
    /// <summary>
    /// The ids are looked up by design name, so the tests hold no numbers of their own.
    /// </summary>
    static readonly int Breakfast = TestIsland.Design.GuildProjects["harbourBreakfast"].Id.Value;
    static readonly int Jetty = TestIsland.Design.GuildProjects["newJetty"].Id.Value;

    readonly TestIsland island = new(sample: 12);

    public GuildProjectTests() => island.FoundGuild();

    VirtualPlayer Player => island.Player;

    IGuildService Guilds => island.Get<IGuildService>();

    IGuildProjectManagement Projects => island.Get<IGuildProjectManagement>();

    /// <summary>
    /// The type is written with its namespace because plain World would mean the namespace
    /// Kestrel.Tidewood.Game.World here.
    /// </summary>
    Engine.Entities.World World => island.Get<Engine.Entities.World>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_project_is_started_fed_by_a_harvest_and_a_video_and_pays_by_letter()
    {
        Tap<GuildProjectBuildingTag>();
        Choose(Breakfast);
        Press<GuildProjectContentController>("projects.start");
        Press<GuildProjectConfirmationDialog>("projects.start");
        Assert.Equal(BuildingState.ProductionFinished, Place<GuildProjectBuildingTag>().Get<BuildingState>());

        Player.Wait<VideoAdvertisementButton>(button => button.IsAvailable);
        Player.Click(Player.Ui.Find<VideoAdvertisementButton>()!);
        Player.Wait<InGameAdvertisementDialog>();
        Player.RunFor(5.5);
        Player.Press(Key.Enter);
        Player.Wait<VideoAdvertisementButton>(button => button.CurrentLook == VideoButtonLook.AlreadyWatched);
        // What the video added is the baseline, so that the later growth can be credited to the
        // harvest alone.
        var afterVideo = Wheat();
        Assert.True(afterVideo > 0);

        // The field has to be idle, since the next request starts a production on it.
        var field = World.With<Building>().First(entity =>
            entity.Get<Building>().Type.Name.StartsWith("field-") && entity.IsIn(BuildingState.Idle))
            .Get<Building>().Id;
        var wheat = TestIsland.Design.Recipes["wheat"].Id.Value;
        island.Ask(new StartProductionRequest { BuildingId = field, RecipeId = wheat, StackSize = 1 });
        // The order counts: a production must have started before its time can be skipped, and be
        // finished before its products are collected.
        island.Ask(new SkipBuildingTimesCheatRequest { BuildingId = field });
        island.Ask(new CollectProductsRequest { BuildingId = field });
        Player.Until(() => Wheat() > afterVideo, what: "the harvest");

        island.Ask(new ProgressGuildProjectTasksCheatRequest { Amount = 9999 });
        Player.Until(() => !Projects.TryGetRunningProject(out _), what: "the end");
        // Read after the project has ended and before the letter is claimed, so the difference at
        // the end is the reward from the letter and nothing else.
        var coins = island.Amount("coins"); // There was nobody to win gems from.
        var letter = island.Ask(new PlayerGameStateRequest()).InboxMessage
            .Single(title => title.MessageType == InboxMessageType.GuildProjectCompletedMessage);
        // Started without waiting for its end, because the dialog stays open while the test reads
        // the row and presses the claim button.
        island.Start(() => island.Get<IUiStackingService>().AskAsync(new InboxDialog { FirstTitle = letter }));
        var row = Player.Wait<GuildProjectParticipationCellView>().Item;
        Press<InboxDialog>("inbox.claim");
        Assert.True(row.IsOwnPlayer);
        Assert.Equal(coins + row.Reward!.Value.Amount, island.Amount("coins"));

        // Gives 0 when no project runs, so a wait on it goes on instead of failing. It looks at
        // the first task, which is the one the wheat feeds.
        int Wheat() => Projects.TryGetRunningProject(out var running) ? running.Activation.Task[0].CurrentAmount : 0;
    }

    [Fact]
    public void The_panel_offers_what_fits_the_project_and_its_difficulty_and_a_push_keeps_the_choice()
    {
        // Jetty gets the completions for difficulty 2 and Breakfast does not, so the same button
        // leads to a locked level for one and an open level for the other.
        island.Ask(new SetGuildProjectCompletionsCheatRequest { BalancingId = Jetty, DifficultyLevel = 2 });
        island.Finish(Guilds.StartGuildProject(Breakfast, 1));
        Player.RunFor(1);
        Player.Click(Player.Wait<GuildProjectsHudButton>());
        var layout = Player.Wait<GuildProjectLayout>();
        // Breakfast runs at difficulty 1 and the panel shows that level, so it can be cancelled.
        // One level up, the panel shows a difficulty that is not running and still locked, and the
        // start button is disabled.
        Assert.Equal([layout.Cancel, layout.Overview], Offered());

        layout.DifficultyButtons.Increment();
        Assert.Equal([layout.StartDisabled], Offered());
        Assert.True(layout.LockedDifficulty.Active);

        Choose(Jetty);
        layout.DifficultyButtons.Increment();
        // Progress on the running Breakfast arrives while Jetty is shown at difficulty 2. If that
        // push rebuilt the panel from scratch, the project queued next would have difficulty 1.
        island.Ask(new ProgressGuildProjectTasksCheatRequest { Amount = 1 });
        Player.RunFor(1);
        Press<GuildProjectContentController>("projects.queue");
        Assert.Equal([layout.RemoveFromQueue], Offered());
        Assert.True(Projects.TryGetProjectById(Jetty, out var queued) && queued.DifficultyLevel() == 2);

        // A third project, found by the id after Jetty's. With one running and one waiting there
        // is no room for it, so the start is disabled although its difficulty is not the obstacle.
        Choose(Jetty + 1);
        Assert.Equal([layout.StartDisabled], Offered());
        Assert.False(layout.LockedDifficulty.Active);

        island.Ask(new LeaveGuildRequest { GuildId = Guilds.CurrentGuild!.GuildId });
        island.Finish(Guilds.GetGuildInfoAsync());
        // Nobody closes the dialog here; losing the guild has to do it.
        Player.Until(() => Player.Find<GuildProjectContentController>() is null, what: "the dialog to close");
        Assert.False(Projects.TryGetRunningProject(out _));

        // The sequences are compared whole and in order, so one button too many fails the test.
        // Sign and video buttons are left out because they are no offers for the project.
        IEnumerable<Button> Offered() => layout.All<Button>()
            .Where(button => button is not (SignButton or VideoAdvertisementButton));
    }

    [Fact]
    public void Thinking_again_before_a_start_keeps_the_chosen_difficulty()
    {
        island.Ask(new SetGuildProjectCompletionsCheatRequest { BalancingId = Jetty, DifficultyLevel = 2 });
        Tap<GuildProjectBuildingTag>();
        Choose(Jetty);
        Player.Wait<GuildProjectLayout>().DifficultyButtons.Increment();
        Press<GuildProjectContentController>("projects.start");
        // Escape leaves the confirmation and not the panel behind it, so the start button can be
        // pressed again. Had the panel fallen back to its first difficulty, the project would
        // start at 1.
        Player.Press(Key.Escape);
        Player.RunFor(1);
        Press<GuildProjectContentController>("projects.start");
        Press<GuildProjectConfirmationDialog>("projects.start");
        Assert.True(Projects.TryGetRunningProject(out var running) && running.DifficultyLevel() == 2);
    }

    [Fact]
    public void The_waiting_project_takes_over_at_the_end_time_without_word_from_the_server()
    {
        var now = island.Get<ITimeService>().CurrentUtcTimestampInt;
        // The projects are put into the game alone and the server knows nothing of them, so the
        // change at the end time has to come from the game's own clock. Breakfast ends in 5
        // seconds, and Jetty has no Running flag and therefore waits.
        Projects.SetGuildProjects(
        [
            new() { BalancingId = Breakfast, Activation = new() { Running = true, EndTime = now + 5 } },
            new()
            {
                BalancingId = Jetty, Activation = new() { DifficultyLevel = 2 },
                MaxDifficultyLevel = 3, Completions = 1,
            },
        ]);
        Assert.True(Projects.AreMaxAmountOfProjectsRunning());
        // The range gives levels 3, 4 and 5. Level 3 is within MaxDifficultyLevel and needs
        // nothing more, level 4 needs 2 more completions and level 5 needs 4.
        Assert.Equal(
            [0, 2, 4],
            Enumerable.Range(3, 3).Select(level => Projects.GetRequiredCompletionsUntilDifficultyUnlock(Jetty, level)));

        // Runs 2 seconds past the end time.
        Player.RunFor(7);

        Assert.True(Projects.TryGetRunningProject(out var running));
        // Jetty was handed over without tasks, so the game must have filled them in from the
        // design for difficulty 2 when the project took over.
        var wanted = TestIsland.Design.GuildProjects["newJetty"].GetDifficultyLevel(2)!.RequiredResources[0].Amount;
        Assert.Equal((Jetty, wanted), (running.BalancingId, running.Activation.Task[0].TargetAmount));
        Assert.False(Projects.AreMaxAmountOfProjectsRunning());
    }

    [Fact]
    public void Donations_fill_the_log_page_by_page_and_pay_for_a_building_whose_bonus_grows()
    {
        Tap<GuildBankBuildingTag>();
        var coins = island.Amount("coins");
        Player.Click(Player.Wait<GuildBankDialog>().Find<CostButton>()!);
        Player.RunFor(.6);
        Player.Click(Player.Wait<SingleCostRewardConfirmationDialog>().FindControl("bank.donate")!);
        Player.RunFor(2);
        // One purse costs 250 coins and brings 10 funds.
        Assert.Equal((coins - 250, 10), (island.Amount("coins"), Funds(island)));
        Player.Press(Key.Escape);

        var purse = TestIsland.Design.ResourceExchangeContainers["guildCoinPurse"].Id.Value;
        // Counting starts at 1 because the first purse was bought by button. The 29 requests make
        // 30 donations and 300 funds, which is exactly what the upgrade below uses up.
        for (var i = 1; i < 30; i++) island.Ask(new BuyGuildResourceExchangeContainerRequest { Id = purse });
        Tap<GuildMessageBoardBuildingTag>();
        // A page holds 20 entries, and one more row at the end loads the next page.
        var log = Player.Wait<GuildLogScroller>(list => list.Items.Count == 20 + 1);
        // The level-up is added while the first page is already on show, so new entries at the top
        // and older ones at the bottom have to fit together without a gap or a double.
        island.Ask(new AddGuildItemsCheatRequest { GuildItem = { TestIsland.Item("guildExperience", 200) } });
        island.Finish(log.Items[^1].OnShowMoreButtonPressedTask!());
        // One level-up, 30 donations, one founder's entry and the closing row make 33.
        Player.Until(() => log.Items.Count == 1 + 30 + 1 + 1, what: "the level-up, all donations and the founder");
        Assert.True(log.Items[^1].IsLastPage);
        Player.Press(Key.Escape);

        var buildings = island.Get<IBuildingService>();
        var depot = Depot(island);
        Assert.True(island.Finish(buildings.TryUpgradeBuildingAsync(depot)));
        // The funds are gone as soon as the upgrade begins, but the bonus is still that of level 1
        // while the building work lasts.
        Assert.Equal((0, "guild-depot-1"), (Funds(island), DepotBuff(island)));
        var builders = TestIsland.Design.BuildingGrounds["beaconRock"].BuildingSlots;
        // Building for the guild takes none of the player's builders.
        Assert.Equal(0, island.Get<IBuildingFacts>().GetRunningConstructions(builders));
        Assert.True(island.Finish(buildings.SkipConstructionAsync(depot)));
        Assert.True(island.Finish(buildings.FinishBuildingAsync(depot)));
        Assert.Equal("guild-depot-2", DepotBuff(island));
    }

    [Fact]
    public void Coins_that_a_donation_lacks_are_bought_with_gems()
    {
        // The amount may be negative, so the purse ends at 200 coins whatever the sample held.
        // That is 50 short of the 250 for a donation.
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("coins", 200 - island.Amount("coins")) } });
        var gems = island.Amount("gems");
        Tap<GuildBankBuildingTag>();
        Player.Click(Player.Wait<GuildBankDialog>().Find<CostButton>()!);
        Player.RunFor(.6);
        Player.Click(Player.Wait<SingleCostRewardConfirmationDialog>().All<Button>().Last());
        Player.Click(Player.Wait<MissingResourcesViewController>().Find<CostButton>()!);
        Player.Until(() => Funds(island) == 10, what: "the donation");
        Assert.Equal(0, island.Amount("coins"));
        Assert.True(island.Amount("gems") < gems);
    }

    [Fact]
    public void Another_member_follows_funds_upgrades_and_projects_without_asking()
    {
        // The second game shares the server of the first and is disposed at the end of the test,
        // before the island whose guest it is.
        using var mate = new TestIsland(guestOf: island);
        mate.WaitForGuilds();
        mate.Ask(new JoinGuildRequest { GuildId = Guilds.CurrentGuild!.GuildId });
        var sack = TestIsland.Design.ResourceExchangeContainers["guildCoinSack"].Id.Value;
        var depot = Depot(island).Get<Building>().Id;

        Ask(new AddGuildItemsCheatRequest { GuildItem = { TestIsland.Item("guildExperience", 200) } });
        for (var i = 0; i < 4; i++) Ask(new BuyGuildResourceExchangeContainerRequest { Id = sack });
        // Four sacks bring 360 funds, 90 each. The upgrade then takes 300 and leaves 60.
        mate.Player.Until(() => Funds(mate) == 360, what: "the donations");
        Ask(new UpgradeGuildBuildingRequest { BuildingId = depot });
        mate.Player.Until(() => Funds(mate) == 60 && Depot(mate).IsIn(BuildingState.Upgrade), what: "the upgrade");
        Ask(new SkipBuildingTimeRequest { BuildingId = depot });
        Ask(new FinishBuildingRequest { BuildingId = depot });
        Ask(new StartGuildProjectRequest { BalancingId = Jetty, DifficultyLevel = 1 });

        // The project was started last. Once it has reached the mate, the finished depot and its
        // bonus must have arrived too, so they are checked without another wait.
        mate.Player.Until(() => mate.Get<IGuildProjectManagement>().TryGetRunningProject(out _), what: "the project");
        Assert.Equal((true, "guild-depot-2"), (Depot(mate).IsIn(BuildingState.Idle), DepotBuff(mate)));

        // Begun in the game's own loop, because the other game has run on this thread since.
        void Ask<T>(IRequest<T> request) where T : IMessage<T>, new() =>
            island.Finish(island.Start(() => island.Get<INetworkService>().SendNetworkMessageAsync(request)));
    }

    [Fact]
    public void The_statue_shows_a_member_the_leagues_and_the_lighthouse_leads_others_to_the_guilds()
    {
        Tap<LeagueStatueTag>();
        Player.Wait<LeaguesDialog>();
        Player.Press(Key.Escape);
        island.Ask(new LeaveGuildRequest { GuildId = Guilds.CurrentGuild!.GuildId });
        island.Finish(Guilds.GetGuildInfoAsync());

        var tower = Place<GuildLighthouseTag>().Get<WorldPosition>().Value;
        island.Get<IGameCamera>().Place(tower with { Y = 0 });
        Player.RunFor(1);
        // The camera is set on the foot of the lighthouse, and the click goes to a point 2 units
        // higher, on the tower itself.
        Player.ClickAt(island.Get<WorldCamera>().ToWindow(tower with { Y = tower.Y + 2 }).Point);
        Assert.Equal(GuildDialogTabType.Search, Player.Wait<GuildDialog>().OpenTab);
    }

    [Fact]
    public void In_probation_neither_the_project_house_nor_a_donation_opens()
    {
        island.Ask(new SetGuildProbationRemainingTimeCheatRequest { RemainingSeconds = 600 });
        // The probation was set on the server, and the refresh brings it into the game.
        island.Finish(Guilds.GetGuildInfoAsync());

        Tap<GuildProjectBuildingTag>();
        // The project house opens no view at all, while the bank does open and stops the player at
        // the donation.
        Assert.Empty(island.Get<IUiStackingService>().Views);
        Tap<GuildBankBuildingTag>();
        Player.Click(Player.Wait<GuildBankDialog>().Find<CostButton>()!);
        Player.RunFor(.6);
        Assert.Null(Player.Find<SingleCostRewardConfirmationDialog>());
    }

    static long Funds(TestIsland game) =>
        game.Get<IGuildInventoryService>().GetAmount(TestIsland.Design.Constants.GuildFunds!.Value);

    static Entity Depot(TestIsland game) => game.Get<Engine.Entities.World>().With<GuildBuildingTag>()
        .First(entity => entity.Get<Building>().Type.Name.Contains("depot"));

    /// <summary>
    /// Single also proves that the buff of the old level is gone: two depot buffs at once would
    /// throw.
    /// </summary>
    static string DepotBuff(TestIsland game) =>
        game.Get<IBuffService>().Active.Current.Single(buff => buff.Name.Contains("depot")).Name;

    /// <summary>
    /// Throws when no building carries the tag.
    /// </summary>
    Entity Place<TTag>() where TTag : struct => World.With<TTag>().First!.Value;

    void Tap<TTag>() where TTag : struct => island.LookAndTap(Place<TTag>());

    void Choose(int project)
    {
        Player.Click(Player.Wait<GuildProjectItemView>(cell => cell.Item.BalancingProjectId == project));
        Player.RunFor(.6);
    }

    /// <summary>
    /// Waits for the view before looking for the control by its text key, and lets the game run on
    /// so that whatever the click opens is there for the next step.
    /// </summary>
    void Press<TView>(string text) where TView : View
    {
        Player.Click(Player.Wait<TView>().FindControl(text)!);
        Player.RunFor(1);
    }
}
