using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Neighbours;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Kestrel.Tidewood.Server.Guilds.Membership;
using Kestrel.Tidewood.Server.Neighbours;
using Kestrel.Tidewood.Server.Neighbours.Life;
using static Kestrel.Tidewood.Design.Neighbours.ChatOccasion;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>The simulated people, with the shipped content.</summary>
public sealed class NeighbourTests
{
    const int Minute = 60, Day = 24 * 3600;

    static readonly DesignData Shipped = DesignData.Load(Path.Combine(Sources.Root, "content"));

    /// <summary>For a crate of the ship.</summary>
    static readonly FulfillOrderRequest AskForHelp = new()
    {
        BalancingId = Shipped.OrderboardSlots.First(board => board.OrderBoardType == OrderBoardKind.Ship).Id.Value,
        OrderId = 1, PositionId = 1, PaymentTypeId = (int)OrderPaymentType.Help,
    };

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(47)]
    public void An_island_keeps_to_the_rules_and_what_stands_stays_as_it_grows(int seed)
    {
        foreach (var ground in Shipped.GroundsAt(30))
        {
            var (early, late) = (LayOut(20), LayOut(30));
            var taken = new List<Footprint>();
            foreach (var building in late.Buildings.Where(each => !Shipped.Buildings[each.Building].IsOutskirtBuilding))
            {
                var plot = Footprint.Of(Shipped.Buildings[building.Building], building.X, building.Y, building.Rotated);
                Assert.True(ground.Layout.AreTilesFree(plot, late.Expansions, taken));
                taken.Add(plot);
            }
            Assert.Subset(Houses(late), Houses(early));
            Assert.True(Houses(late).Count > Houses(early).Count);

            StartGround LayOut(int level) => IslandPlanner.LayOut(Shipped, ground, seed, level);
        }

        static HashSet<(int, int, int)> Houses(StartGround island) =>
        [
            .. from building in island.Buildings
               let type = Shipped.Buildings[building.Building]
               where type.XExtend > 1
               select (type.BuildingGroupId.Value, building.X, building.Y),
        ];
    }

    [Fact]
    public async Task Nobody_moves_in_for_a_beginner()
    {
        await using var server = await Start(level: 1);
        await Pass(server, await server.Join(), Minute);

        Assert.False(await server.Inside(game => game.Get<Players>().Exists(2)));
    }

    [Fact]
    public async Task They_are_the_same_after_a_restart_and_have_grown_after_a_month()
    {
        await using var server = await Start(level: 7);
        var player = await server.Join();
        await Pass(server, player, Minute);
        var visit = new OtherPlayerGameStateRequest { PlayerId = 6 };
        var before = await player.Ask(visit);
        var guilds = (await player.Ask(new RecommendedGuildRequest())).Guild;

        await server.Restart();
        Assert.Equal(before.Building, (await (await server.Join()).Ask(visit)).Building);
        server.Time.Advance(TimeSpan.FromDays(30));
        var after = await (await server.Join()).Ask(visit);

        Assert.Equal(("Saltmarsh Sue", "Samphire Flats"), (after.PlayerName, after.Island[0].Name));
        Assert.True(after.PlayerLevel > before.PlayerLevel && after.Building.Count > before.Building.Count);
        Assert.Equal(3, guilds.DistinctBy(guild => guild.JoinPolicy).Count());
        Assert.Contains(guilds, guild => guild.MemberCount == guild.MemberLimit);
    }

    [Fact]
    public async Task A_guild_answers_an_application_welcomes_replies_helps_and_asks_for_help()
    {
        await using var server = await Start(level: 9);
        var player = await server.Join();
        await Pass(server, player, Minute);
        var guild = (await player.Ask(new SearchForGuildRequest { NamePattern = "Cabbage" })).Guild[0].GuildId;
        await player.Succeed(new GuildApplicationRequest { GuildId = guild });
        await Pass(server, player, Minute);
        await player.Succeed(new JoinGuildRequest { GuildId = guild });
        await Pass(server, player, Minute);
        await player.Succeed(ChatDesign.Say("Thanks, all!"));
        await Pass(server, player, Minute);
        Assert.Superset(new HashSet<ChatOccasion> { Welcome, Thanks }, await Heard(player));

        await player.Succeed(AskForHelp);
        await Pass(server, player, 40 * Minute);

        var boards = (await player.Ask(new OrderboardInfoRequest())).OrderBoard;
        var ship = AskForHelp.BalancingId;
        var crate = boards.Single(board => board.BalancingId == ship).Order[0].Position[0];
        Assert.Equal(OrderPositionStateType.PositionHelpProvided, crate.State);
        var requests = (await player.Ask(new OrderHelpInfoRequest())).OrderHelp;
        Assert.Equal([ship], requests.Select(request => request.BalancingId).Distinct()); // The plane opens later.
    }

    [Fact]
    public async Task They_leave_a_crate_to_a_real_friend_for_a_while()
    {
        await using var server = await TestServer.Start(
            Shipped.StartingAt(9, "en"), server => server.HasNeighbours = true);
        var player = await server.Join();
        var friend = await server.Join("friend");
        await player.Succeed(AskForHelp);

        await Pass(server, player, 14 * Minute);
        var call = Assert.Single(await Calls());
        await Pass(server, player, 26 * Minute);
        Assert.Empty(await Calls());

        server.Time.SetUtcNow(DateTimeOffset.FromUnixTimeSeconds(call.EndTime - 14 * Minute));
        await player.Succeed(new FulfillOrderRequest(AskForHelp) { OrderId = 2 });
        Assert.Single(await Calls());
        await Pass(server, player, 13 * Minute);
        Assert.Empty(await Calls()); // The ship would leave without it.

        async Task<IEnumerable<OrderHelpParam>> Calls() =>
            (await friend.Ask(new OrderHelpInfoRequest())).OrderHelp.Where(call => call.PlayerId == 1);
    }

    [Fact]
    public async Task They_answer_in_each_room_and_celebrate_no_level_that_the_guild_was_founded_with()
    {
        await using var server = await TestServer.Start(
            Shipped.StartingAt(9, "en"), server => server.HasNeighbours = true);
        var player = await server.Join();
        await player.Succeed(ChatDesign.Say("Hey all, good night!", ChatRoomType.GuildAdmin));
        await player.Succeed(ChatDesign.Say("Hallo! Ich muss los, tschüss", to: 2));
        await Pass(server, player, Minute, step: 5);

        Assert.Equal([2, 2], (await player.Rooms()).Skip(1).Select(room => room.Messages.Count));
        Assert.Equal([Farewell], await Heard(player, room: 1));
        Assert.Equal([Farewell], await Heard(player, room: 2));
        Assert.NotEmpty(await Heard(player));
        Assert.DoesNotContain((await player.Rooms())[0].Messages, message => message.Message.Contains("level 2"));
    }

    [Fact]
    public async Task They_translate_the_name_of_a_player_who_has_chosen_none()
    {
        await using var server = await Start(level: 7);
        var player = await server.Join();
        await player.Succeed(new LoginRequest { Language = "de" });
        await Pass(server, player, Minute);
        for (var i = 0; i < 4; i++)
        {
            await player.Succeed(ChatDesign.Say("Hallo", to: 2));
            await Pass(server, player, Minute);
        }

        var said = (await player.Rooms()).Single().Messages.Select(message => message.Message).ToList();
        Assert.Contains(said, text => text.Contains("Insulaner 1"));
        Assert.DoesNotContain(said, text => text.Contains("Islander"));
        // Nobody has looked at their island.
        Assert.Equal(0, await server.Inside(game => game.Get<Players>().Peek(2)!.Get<NeighbourIslandState>().Level));
    }

    [Fact]
    public async Task They_start_a_project_and_finish_it_while_the_player_is_away()
    {
        await using var server = await TestServer.Start(
            Shipped.StartingAt(9, "en"), server => server.HasNeighbours = true);
        await Pass(server, await server.Join(), 90 * Minute, step: Minute);

        await server.Restart(() => server.Time.Advance(TimeSpan.FromDays(2)));

        var player = await server.Join();
        var log = (await player.Ask(new GuildLogInfoRequest())).Logs;
        Assert.Contains(log, entry => entry.Type == GuildLogType.ProjectWasCompleted);
        Assert.Contains(log, entry => entry.Type == GuildLogType.FundDonation);
        Assert.Contains(ProjectCompleted, await Heard(player));
        Assert.Empty(await server.Inside(game =>
            game.Get<Database>().Read($"SELECT type FROM inbox WHERE player != 1", row => row.GetInt32(0))));
    }

    [Fact]
    public async Task A_guild_that_has_fallen_to_one_of_them_waits_for_its_founder()
    {
        await using var server = await Start(level: 9);
        var player = await server.Join();
        await Pass(server, player, Minute);
        await player.Succeed(new CreateGuildRequest { Name = "Terns", Language = "en" });
        await Pass(server, player, 20 * Minute, step: Minute);
        await server.Restart(() => server.Time.Advance(TimeSpan.FromDays(8)));
        await server.Inside(game =>
        {
            var guild = game.Get<GuildStore>().Of(game.Get<Players>()[1])!;
            var neighbour = guild.Members.All.First(member => member.Player != 1);
            game.Get<LeadershipFeature>().SetRole(guild, neighbour, GuildRoleType.Leader, by: 1);
            guild.Profile.JoinPolicy = GuildJoinPolicyType.Application;
        });
        var stranger = await server.Join("stranger");
        var found = (await stranger.Ask(new SearchForGuildRequest { NamePattern = "Terns" })).Guild[0].GuildId;
        await stranger.Succeed(new GuildApplicationRequest { GuildId = found });
        await Pass(server, stranger, 2 * Minute);
        Assert.Equal(StatusCode.GuildIsClosed, await stranger.Refuse(new JoinGuildRequest { GuildId = found }));

        player = await server.Join();
        await Pass(server, player, Minute);

        var members = (await player.Ask(new GuildInfoRequest())).GuildMember;
        Assert.Equal(1, members.Single(member => member.Role == GuildRoleType.Leader).PlayerId);
    }

    [Fact]
    public async Task A_founder_gets_company_and_a_week_of_talk_repeats_no_small_talk()
    {
        await using var server = await Start(level: 7);
        await (await server.Join()).Succeed(new CreateGuildRequest { Name = "Terns", Language = "de" });
        var said = new Dictionary<string, string>();
        for (var visit = 0; visit < 14; visit++)
        {
            var player = await server.Join();
            await Pass(server, player, 20 * Minute, step: Minute);
            foreach (var message in (await player.Rooms())[0].Messages) said[message.MessageId] = message.Message;
            await server.Restart(() => server.Time.Advance(TimeSpan.FromSeconds(Day / 2)));
        }

        var lines = Shipped.NeighbourLines.Single(each => each is { Language: "de", Occasion: SmallTalk }).Lines;
        var smallTalk = said.Values.Where(lines.Contains).ToList();
        Assert.InRange(smallTalk.Count, 14, lines.Count);
        Assert.Distinct(smallTalk);
        Assert.InRange((await (await server.Join()).Ask(new GuildInfoRequest())).GuildMember.Count, 4, 7);
    }

    [Fact]
    public async Task A_guild_rests_while_the_players_computer_sleeps()
    {
        await using var server = await Start(level: 7);
        var player = await server.Join();
        await player.Succeed(new CreateGuildRequest { Name = "Terns", Language = "en" });
        await Pass(server, player, 2 * Minute);
        server.Time.Advance(TimeSpan.FromDays(365));
        var rest = await server.Inside(game => game.Get<Clock>().Now
            - game.Get<GuildStore>().Of(game.Get<Players>()[1])!.Get<GuildLifeState>().LastRound);
        Assert.InRange(rest, 360 * Day, 363 * Day);
    }

    static Task<TestServer> Start(int level) =>
        TestServer.Start(Shipped.StartingAt(level), server => server.HasNeighbours = true);

    /// <summary>Asks after each step, so that what is due has run whatever the server's own timer does.</summary>
    static async Task Pass(TestServer server, TestClient player, int seconds, int step = 10)
    {
        for (; seconds > 0; seconds -= step)
        {
            server.Time.Advance(TimeSpan.FromSeconds(step));
            await player.Succeed(new ServerTimeRequest());
        }
    }

    static async Task<HashSet<ChatOccasion>> Heard(TestClient player, int room = 0) =>
    [
        .. from message in (await player.Rooms())[room].Messages
           from lines in Shipped.NeighbourLines
           where lines.Lines.Contains(message.Message.Replace(DefaultPlayerName.Of(1), "{0}"))
           select lines.Occasion,
    ];
}
