/*
 * Plays tournaments of single players and of guilds against simulated people, from the first
 * points to the letters with prizes. Points come from a cheat, from a report of earned order
 * points or from the guild feature, and days pass by moving the server's clock, often while it is
 * off. The outcome is read as a client sees it: the ranking while a run lasts, and the inbox once
 * it is over. Start, Points, Ranking, Results and Letters carry these steps for the tests.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Quests.OrderBoards;
using Kestrel.Tidewood.Server.Tournaments;
using static Kestrel.Tidewood.Protocol.InboxMessageType;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>With the shipped leagues and people. A world begins at noon of its first tournament's first day.</summary>
public sealed class TournamentTests
{
    const int FirstRun = 1221, FirstGuildRun = 1231;

    /// <summary>
    /// Loaded once and shared. Start derives a design for each server from it, so tests must not
    /// change it.
    /// </summary>
    static readonly DesignData Shipped = DesignData.Load(Path.Combine(Sources.Root, "content"));

    /// <summary>
    /// The run ends while the server is off for 40 days, so the payment has to be caught up on at
    /// the next start. The second restart moves no clock and would show a payment made twice.
    /// </summary>
    [Fact]
    public async Task Thresholds_and_the_result_are_paid_once_also_after_the_server_was_off()
    {
        await using var server = await Start();
        var player = await server.Join();

        // The player enters the ranking with the fiftieth point: 49 give an empty list, one more
        // gives eight lines. The later 10,000 pass the remaining thresholds, five in all.
        await player.Ask(Points(49));
        Assert.Empty(await Ranking(player));
        await player.Ask(Points(1));
        Assert.Equal(8, (await Ranking(player)).Count);
        await player.Ask(Points(5000));
        await player.Ask(Points(5000));

        await server.Restart(() => server.Time.Advance(TimeSpan.FromDays(40)));
        await server.Restart();
        player = await server.Join();

        var state = await player.Ask(new PlayerGameStateRequest());
        Assert.Equal(5, state.InboxMessage.Count(title => title.MessageType == PlayerEventThresholdMessage));
        var (result, prizes) = Assert.Single(await Results(player));
        // First of fifteen, now in league 2, which is one up. Rivals have therefore joined since
        // the ranking showed eight.
        Assert.Equal((1, 15, 2, 1),
            (result.Rank, result.Ranking.Count, result.PlayerLeagueLevel, result.PlayerLeagueLevelChange));
        Assert.Equal(Shipped.Tournaments["players"].League[0].Ranking[0].RankReward.Count, prizes.Count);
        Assert.Equal(2, Assert.Single(state.League).Level);
        Assert.True(state.AchievementCanBeClaimed);
    }

    /// <summary>
    /// Hours count from midnight of the first day, hence the start at 12. Steps of 9 up to 93 make
    /// ten rounds, and the clock ends at 102, past the four days of 96 hours, so the result is
    /// there after the loop.
    /// </summary>
    [Fact]
    public async Task Rivals_join_and_earn_bit_by_bit_and_a_restart_changes_nothing()
    {
        await using var server = await Start();
        await (await server.Join()).Ask(Points(50));
        var seen = new List<Dictionary<long, int>>();
        for (var hour = 12; hour < 4 * 24; hour += 9)
        {
            // The ranking is read on both sides of a restart with the clock unmoved. Rivals'
            // points must follow from the time and from what is stored, not from how often the
            // server started.
            seen.Add((await Ranking(await server.Join())).ToDictionary(line => line.Id, line => line.Points));
            await server.Restart();
            Assert.Equal(seen[^1], (await Ranking(await server.Join())).ToDictionary(l => l.Id, l => l.Points));
            server.Time.Advance(TimeSpan.FromHours(9));
        }
        var final = Assert.Single(await Results(await server.Join())).Body.Ranking;
        seen.Add(final.ToDictionary(line => line.Id, line => line.Points));

        // Compares each reading with the next. Whoever was there must still be there, or the
        // lookup throws, must not have lost points, and may have gained at most half of the
        // winner's final score in nine hours. With a winner at 1,000 that is 500, so nobody gets
        // their points in one leap.
        foreach (var (before, after) in seen.Zip(seen.Skip(1)))
            Assert.All(before, old => Assert.InRange(after[old.Key] - old.Value, 0, final[0].Points / 2));
        Assert.True(seen[^1].Values.Sum() > 4 * seen[0].Values.Sum());
    }

    /// <summary>
    /// A new player is in league 1, and so must be the whole group in the ranking. The profiles of
    /// ids 2 to 49 have to show at least four different leagues.
    /// </summary>
    [Fact]
    public async Task Simulated_people_are_spread_over_the_leagues_and_rivals_are_in_that_of_their_group()
    {
        await using var server = await Start();
        var player = await server.Join();
        await player.Ask(Points(50));

        foreach (var line in await Ranking(player))
            Assert.Equal(1, await LeagueOf(line.Id));
        var others = new HashSet<int>();
        for (var id = 2; id < 50; id++)
            others.Add(await LeagueOf(id));
        Assert.True(others.Count > 3);

        // A profile lists a league for more than one type of tournament, so the one for players
        // has to be picked.
        async Task<int> LeagueOf(long id) => (await player.Ask(new PlayerProfileRequest { PlayerId = id })).League
            .Single(league => league.BalancingId == TournamentType.Player.Value).Level;
    }

    /// <summary>
    /// Sixteen visits twelve hours apart are eight days, with 300 points a day. Two runs end in
    /// that time, and each has to lift the player by one league, to 2 and then to 3.
    /// </summary>
    [Fact]
    public async Task Two_visits_a_day_rise_through_the_lower_leagues()
    {
        await using var server = await Start();
        var id = (await (await server.Join()).Ask(new LoginRequest())).PlayerId;
        for (var visit = 0; visit < 2 * 8; visit++)
        {
            await server.Inside(game => game.Get<Players>()[id].Report(new OrderPointsEarned(150)));
            server.Time.Advance(TimeSpan.FromHours(12));
        }
        Assert.Equal([2, 3], (await Results(await server.Join())).Select(result => result.Body.PlayerLeagueLevel));
    }

    /// <summary>
    /// All three are put into league 5. The first gets far more points than anybody, the second
    /// just enough for the first threshold of that league, which is index 4, and the third a single
    /// point, which is too few to be ranked. They must end in league 6, in league 4 and without a
    /// result.
    /// </summary>
    [Fact]
    public async Task Real_players_of_a_league_meet_the_last_goes_down_and_the_unranked_stay()
    {
        await using var server = await Start();
        TestClient best = await InLeague("best"), last = await InLeague("last"), idle = await InLeague("idle");
        await best.Ask(Points(100_000));
        await last.Ask(Points(Shipped.Tournaments["players"].League[4].Threshold[0].TournamentPointsRequired));
        await idle.Ask(Points(1));
        Assert.Equal(await Ranking(best), await Ranking(last));

        // Prolongs the run to four days from now, 345,600 seconds. After 3.9 days it must still be
        // open, though the rivals' test finds the result of an unchanged run after 90 hours, or
        // 3.75 days. A duration of 0 then ends it at once.
        await best.Ask(new UpdateEventCheatRequest { EventId = FirstRun, Duration = 4 * 24 * 3600 });
        server.Time.Advance(TimeSpan.FromDays(3.9));
        Assert.Empty(await Results(best = await server.Join("best")));
        await best.Ask(new UpdateEventCheatRequest { EventId = FirstRun, Duration = 0 });

        Assert.Equal(6, Assert.Single(await Results(best)).Body.PlayerLeagueLevel);
        Assert.Equal(4, Assert.Single(await Results(await server.Join("last"))).Body.PlayerLeagueLevel);
        Assert.Empty(await Results(await server.Join("idle")));

        async Task<TestClient> InLeague(string name)
        {
            var player = await server.Join(name);
            await player.Ask(new SetPlayerLeagueCheatRequest { League = new() { Level = 5 } });
            return player;
        }
    }

    /// <summary>
    /// The same 7 points count as nothing at level 9, as 7 at level 10 and as 25 with a happiness
    /// of 150. At level 9 the event's state still has its one entry, with 0 points.
    /// </summary>
    [Theory]
    [InlineData(9, 0, 0)]
    [InlineData(10, 0, 7)]
    [InlineData(10, 150, 25)]
    public async Task Orders_earn_points_from_level_ten_and_happiness_scales_them(int level, int happiness, int points)
    {
        await using var server = await Start(level);
        var player = await server.Join();
        var id = (await player.Ask(new LoginRequest())).PlayerId;

        await server.Inside(game =>
        {
            var islander = game.Get<Players>()[id];
            // Happiness is set directly, in the same turn as the report, so no other work of the
            // server can come between the two.
            islander.Inventory.Overwrite(Shipped.Resources["happiness"].Item, happiness);
            islander.Report(new OrderPointsEarned(7));
        });

        Assert.Equal(points, Assert.Single((await player.Ask(new EventStateRequest())).Points).Points);
    }

    /// <summary>
    /// The third member's probation lasts 30 days and so outlives the 10 that pass while the server
    /// is off. That member hears of the result and rises with the guild, but gets no threshold
    /// letters and no prizes.
    /// </summary>
    [Fact]
    public async Task A_guild_rises_with_its_boosted_points_and_all_members_past_probation_are_paid()
    {
        await using var server = await Start();
        var members = await server.JoinMany(3);
        var id = await server.FoundGuild(1, 2, 3);
        await members[2].Ask(new SetGuildProbationRemainingTimeCheatRequest { RemainingSeconds = 30 * 24 * 3600 });
        await server.Inside(game =>
        {
            // A booster of 25 adds a quarter: 1,000 points count as 1,250 in the ranking.
            var guild = game.Get<GuildStore>()[id];
            guild.Inventory.Overwrite(Shipped.Guild.TournamentBooster, 25);
            game.Get<GuildTournamentFeature>().AddPoints(guild, TournamentKind.Guild, 1000);
        });
        var first = (await Ranking(members[1], FirstGuildRun))[0];
        Assert.Equal((id, 1250), (first.Id, first.Points));

        await server.Restart(() => server.Time.Advance(TimeSpan.FromDays(10)));

        foreach (var (name, isPaid) in (List<(string, bool)>)[("mate 0", true), ("mate 1", true), ("mate 2", false)])
        {
            var member = await server.Join(name);
            Assert.Equal(isPaid ? 5 : 0, (await Letters(member, GuildEventThresholdMessage)).Count);
            var letter = Assert.Single(await Letters(member, GuildEventCompletedMessage));
            var result = InboxMessageGuildEventCompletedBodyParam.Parser.ParseFrom(letter.BodyProtoMessage);
            Assert.Equal((8, 2), (result.Ranking.Count, result.GuildLeagueLevel));
            Assert.Equal(isPaid, letter.AttachmentItem.Count > 0);
            var state = await member.Ask(new PlayerGameStateRequest());
            Assert.Contains(new() { BalancingId = TournamentType.Guild.Value, Level = 2 }, state.League);
        }
    }

    /// <summary>
    /// Level and features are separate parts of the start state, so both have to be set for the
    /// level asked for. The neighbours are switched on in the preparation, since they are read when
    /// the server is made.
    /// </summary>
    static Task<TestServer> Start(int level = 10) => TestServer.Start(
        Shipped.With(Shipped.Start with { Level = level, Features = [.. Shipped.FeaturesAt(level)] }),
        server => server.HasNeighbours = true);

    static AddPlayerTournamentPointsCheatRequest Points(int points) => new() { EventId = FirstRun, Points = points };

    /// <summary>
    /// Gives an empty list, not an error, for a player who isn't ranked yet.
    /// </summary>
    static async Task<IList<RankingParam>> Ranking(TestClient player, int run = FirstRun) =>
        (await player.Ask(new EventRankingInfoRequest { EventId = run })).Ranking.Position;

    /// <summary>
    /// The places are in the body, which is a message of its own within the letter and has to be
    /// parsed. The prizes hang on the letter as attachments.
    /// </summary>
    static async Task<List<(InboxMessagePlayerEventCompletedBodyParam Body, IList<ItemParam> Prizes)>> Results(
        TestClient player) =>
    [
        .. from letter in await Letters(player, PlayerEventCompletedMessage)
           select (InboxMessagePlayerEventCompletedBodyParam.Parser.ParseFrom(letter.BodyProtoMessage),
               (IList<ItemParam>)letter.AttachmentItem),
    ];

    /// <summary>
    /// The game state has only the titles, so each letter of the wanted type takes a request of its
    /// own. The result keeps the order of the titles.
    /// </summary>
    static async Task<List<InboxMessageBodyParam>> Letters(TestClient player, InboxMessageType type)
    {
        var letters = new List<InboxMessageBodyParam>();
        var titles = (await player.Ask(new PlayerGameStateRequest())).InboxMessage;
        foreach (var title in titles.Where(title => title.MessageType == type))
            letters.Add((await player.Ask(new ReadInboxMessageRequest { MessageId = title.MessageId })).MessageBody);
        return letters;
    }
}
