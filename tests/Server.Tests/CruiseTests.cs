/*
 * Follows cruise missions from the guild's pool to the result of the cruise. A picked mission
 * exists twice, as an entry in the pool that all members see through Info and as a quest of the
 * member who holds it, so the tests check both. Players are numbered in the order they join, which
 * FoundGuild and SpendCoins rely on, and a guild must be founded before anything is picked. A
 * cruise is over five days after the start, and the next one is running two days later.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.CruiseShip;
using Kestrel.Tidewood.Server.Guilds;
using static Kestrel.Tidewood.Protocol.GuildMissionState;
using static Kestrel.Tidewood.Server.Tests.CruiseDesign;

namespace Kestrel.Tidewood.Server.Tests;

public sealed class CruiseTests
{
    [Fact]
    public async Task Of_two_members_who_pick_one_mission_only_one_gets_it()
    {
        await using var server = await TestServer.Start(CruiseDesign.Design);
        TestClient[] members = [await server.Join("one"), await server.Join("two")];
        await server.FoundGuild(1, 2);

        // Both requests are sent before either answer is awaited, so they compete for the mission.
        // Try hands back the refusal as an answer.
        var answers = await Task.WhenAll(members.Select(member => member.Try(Pick(1))));

        // Either member may lose, so the test looks for the one refused; -1 would mean that both
        // got the mission.
        var loser = Array.FindIndex(answers, answer => answer.StatusCode == (int)StatusCode.AlreadyClaimed);
        Assert.NotEqual(-1, loser);
        Assert.Null(await QuestOf(members[loser]));
        var held = Assert.Single((await members[loser].Ask(Info)).Mission, each => each.State == GuildMissionPicked);
        // A member's id is the index plus 1, and the winner has index 1 - loser. If index 0 loses,
        // the holder is player 2; if index 1 loses, it is player 1.
        Assert.Equal((2 - loser, server.Now + Hour), (held.AssignedMemberId, held.EndTime));
        Assert.Equal(held.EndTime, (await QuestOf(members[1 - loser]))!.EndTime);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Only_deeds_before_the_deadline_count_and_their_reward_waits(bool isInTime)
    {
        await using var server = await TestServer.Start(CruiseDesign.Design);
        var player = await server.Join();
        await server.FoundGuild(1);
        await player.Ask(Pick(1));
        var deadline = server.Now + Hour;

        // Only here does the spending come before the deadline. The spending after it happens in
        // both cases and must not complete the mission.
        if (isInTime) await server.SpendCoins();
        server.Time.Advance(TimeSpan.FromSeconds(2 * Hour));
        await server.SpendCoins();

        // The wrong ending is tried first, since the right one takes the mission out of the
        // player's hands. A completed mission can't be failed and an expired one can't be
        // finished, though the reward can still be taken an hour after the deadline.
        await player.Refuse(isInTime ? Fail(1) : Finish());
        await player.Succeed(isInTime ? Finish() : Fail(1));
        var ended = (await player.Ask(Info)).Mission.Single(each => each.Id == 1);
        // A success ends at the moment its reward is taken, a failure at the deadline, however
        // late it is reported.
        Assert.Equal(isInTime ? (GuildMissionSuccess, server.Now) : (GuildMissionFail, deadline),
            (ended.State, ended.EndTime));
        Assert.Null(await QuestOf(player));
    }

    [Fact]
    public async Task Beyond_the_daily_limit_one_mission_is_for_sale_and_the_next_day_begins_anew()
    {
        await using var server = await TestServer.Start(CruiseDesign.Design);
        var player = await server.Join();
        await server.FoundGuild(1);
        for (var mission = 1; mission <= DailyLimit; mission++)
        {
            // An empty item list means that nothing was paid, although the request offered to buy.
            // Missions that are given up still use up the daily limit.
            Assert.Empty((await player.Ask(Pick(mission, buy: true))).Item);
            await player.Ask(Finish(giveUp: true));
        }
        // The limit is reached too, but the wait is what the player is told first. An hour later
        // the refusal names the limit.
        Assert.Equal(StatusCode.TimerNotReady, await player.Refuse(Pick(4)));
        server.Time.Advance(TimeSpan.FromSeconds(Hour));

        Assert.Equal(StatusCode.GuildCruiseShipMissionLimitReached, await player.Refuse(Pick(4)));
        // The one changed item is what the player paid with.
        Assert.Single((await player.Ask(Pick(4, buy: true))).Item);
        await player.Ask(Finish(giveUp: true));
        Assert.Equal(StatusCode.GuildCruiseShipMissionLimitReached, await player.Refuse(Pick(5, buy: true)));

        server.Time.Advance(TimeSpan.FromDays(1));
        // The refusal is no longer about the limit: mission 5 isn't free any more. The next line
        // therefore picks one that the pool shows as free.
        Assert.Equal(StatusCode.AlreadyClaimed, await player.Refuse(Pick(5)));
        await player.Ask(Pick((await player.Ask(Info)).Mission.First(each => each.State == GuildMissionFree).Id));
    }

    [Fact]
    public async Task A_cruise_from_the_first_mission_to_promotion()
    {
        await using var server = await TestServer.Start(CruiseDesign.Design);
        var player = await server.Join();
        await server.FoundGuild(1);
        for (var mission = 1; mission <= 2; mission++)
        {
            await player.Ask(Pick(mission));
            await server.SpendCoins();
            await player.Ask(Finish());
        }
        var ranking = await player.Ask(new EventRankingInfoRequest { EventId = Run });
        Assert.Equal(2 * Points, ranking.Points.Points);
        // Left unfinished on purpose, to show that the end of the cruise takes it from the player.
        await player.Ask(Pick(3));

        server.Time.Advance(TimeSpan.FromDays(5));

        var state = await player.Ask(new PlayerGameStateRequest());
        Assert.Single(state.InboxMessage, Is(InboxMessageType.GuildEventCruiseShipThresholdMessage));
        Assert.Single(state.InboxMessage, Is(InboxMessageType.GuildEventCruiseShipCompletedMessage));
        // The promotion: 2 missions of 60 points were enough for the second level of the league.
        Assert.Equal(2, state.League.Single(league => league.BalancingId == TournamentType.CruiseShip.Value).Level);
        Assert.Null(await QuestOf(player));
        Assert.Equal(StatusCode.EventIsNotRunning, await player.Refuse(Info));

        server.Time.Advance(TimeSpan.FromDays(2));
        Assert.All((await player.Ask(Info)).Mission, mission => Assert.Equal(GuildMissionFree, mission.State));

        static Predicate<InboxMessageTitleParam> Is(InboxMessageType type) => title => title.MessageType == type;
    }

    [Fact]
    public async Task A_completed_mission_counts_in_the_result_although_its_reward_is_taken_later()
    {
        await using var server = await TestServer.Start(CruiseDesign.Design);
        var player = await server.Join();
        await server.FoundGuild(1);
        for (var mission = 1; mission <= 2; mission++)
        {
            // Takes the reward of the mission before, so that after the loop the second is
            // completed but its reward is still waiting.
            if (mission > 1) await player.Ask(Finish());
            await player.Ask(Pick(mission));
            await server.SpendCoins();
        }

        server.Time.Advance(TimeSpan.FromDays(5));

        var result = (await player.Ask(new PlayerGameStateRequest())).InboxMessage
            .Single(title => title.MessageType == InboxMessageType.GuildEventCruiseShipCompletedMessage);
        // The state lists only titles. The body is asked for by id and arrives as bytes of a
        // message of its own, which are parsed here.
        var letter = await player.Ask(new ReadInboxMessageRequest { MessageId = result.MessageId });
        var ranking = InboxMessageGuildEventCompletedBodyParam.Parser.ParseFrom(letter.MessageBody.BodyProtoMessage)
            .Ranking;
        // 2 times 60 is 120, so the mission whose reward is still waiting has counted.
        Assert.Equal(2 * Points, Assert.Single(ranking).Points);

        // During the next cruise, for which it doesn't count.
        server.Time.Advance(TimeSpan.FromDays(2));
        await player.Ask(Info);
        // The reward outlives its cruise, but the two lines after this one show that taking it
        // neither adds points to the new cruise nor changes its pool.
        Assert.NotEmpty((await player.Ask(Finish())).Item);
        Assert.All((await player.Ask(new EventStateRequest())).Points, each => Assert.Equal(0, each.Points));
        Assert.All((await player.Ask(Info)).Mission, each => Assert.Equal(GuildMissionFree, each.State));
    }

    [Fact]
    public async Task Who_leaves_after_a_completed_mission_gets_the_reward_by_post_and_the_guild_its_points()
    {
        await using var server = await TestServer.Start(CruiseDesign.Design);
        var (leaver, mate) = (await server.Join("one"), await server.Join("two"));
        await server.FoundGuild(1, 2);
        await leaver.Ask(Pick(1));
        // Spends for player 1 by default, who is the leaver because that client joined first.
        await server.SpendCoins();

        await leaver.Ask(new LeaveGuildRequest { GuildId = 1 });

        var letter = (await leaver.Ask(new PlayerGameStateRequest())).InboxMessage
            .Single(title => title.MessageType == InboxMessageType.CompensationMessage);
        var gift = (await leaver.Ask(new ReadInboxMessageRequest { MessageId = letter.MessageId })).MessageBody;
        // The letter carries the mission's reward of 2 gems, which the player never collected.
        Assert.Equal(Gems, Assert.Single(gift.AttachmentItem).Amount);
        Assert.Null(await QuestOf(leaver));
        // Asked by the member who stayed, since the 60 points belong to the guild.
        Assert.Equal(Points, (await mate.Ask(new EventRankingInfoRequest { EventId = Run })).Points.Points);
    }

    [Fact]
    public async Task Simulated_members_hold_missions_and_complete_some()
    {
        await using var server = await TestServer.Start(
            Shipped.StartingAt(17, "en"), server => server.HasNeighbours = true);
        var player = await server.Join();
        HashSet<GuildMissionState> seen = [];
        for (var hour = 0; hour < 36; hour++)
        {
            // States are gathered hour by hour, because a single look could miss one that has come
            // and gone.
            seen.UnionWith((await player.Ask(Info)).Mission.Select(mission => mission.State));
            server.Time.Advance(TimeSpan.FromHours(1));
        }
        // Other states may turn up as well; these two must.
        Assert.Superset(new HashSet<GuildMissionState> { GuildMissionPicked, GuildMissionSuccess }, seen);
        // The player has done nothing, so the points come from simulated members.
        Assert.True((await player.Ask(new EventRankingInfoRequest { EventId = Run })).Points.Points > 0);
    }

    [Fact]
    public async Task What_a_simulated_member_still_holds_is_over_with_the_cruise()
    {
        await using var server = await TestServer.Start(
            Shipped.StartingAt(17, "en"), server => server.HasNeighbours = true);
        var player = await server.Join();
        var end = await server.Inside(game => game.Get<MissionPool>().Run!.End);
        // Stops one second before the end, so that the mission assigned next can't be completed in
        // time.
        server.Time.Advance(TimeSpan.FromSeconds(end - 1 - server.Now));
        var held = (await player.Ask(Info)).Mission.First(mission => mission.State == GuildMissionFree).Id;
        await server.Inside(game =>
        {
            var guild = game.Get<GuildRoster>().Require(game.Get<Players>()[1]);
            var neighbour = game.Get<GuildRoster>().Members(guild).First(member => member.Profile.Neighbour != null);
            // Assigns the mission directly to a neighbour, so that the test doesn't depend on when
            // simulated members choose to pick.
            game.Get<MissionPool>().Assign(guild.Get<CruiseState>().Find(held)!, neighbour.Id);
        });

        // Goes past the pause between two cruises, so that Info is answered from the pool of the
        // next one.
        server.Time.Advance(TimeSpan.FromDays(2.1));

        Assert.DoesNotContain((await player.Ask(Info)).Mission, mission => mission.Id == held);
    }

    /// <summary>
    /// Gives null when the member holds no cruise mission and throws if there is more than one.
    /// </summary>
    static async Task<QuestParam?> QuestOf(TestClient member) =>
        (await member.Ask(new QuestInfoRequest())).Quest
            .SingleOrDefault(each => each.Type == QuestType.CruiseShipQuest);
}
