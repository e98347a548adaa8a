/*
 * Runs guild projects from start to completion or failure, mostly while members are offline.
 * Leaders start projects by request; one runs and a second waits until the first has ended. Goods
 * reach a project through Collect, which contributes inside the game and needs no connected
 * player. Completion ranks the helpers and sends each a letter with a reward, which Letters finds
 * in the player's state. Several tests restart the server or jump in time to show that the outcome
 * follows the project's own timetable.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds.Projects;
using static Kestrel.Tidewood.Server.Tests.ProjectGuild;

namespace Kestrel.Tidewood.Server.Tests;

public class GuildProjectTests
{
    [Fact]
    public async Task A_project_pays_its_helpers_by_rank_while_they_are_away_and_the_waiting_one_begins()
    {
        await using var server = await TestServer.Start(ProjectGuild.Design);
        await using (var leader = await server.Join())
        {
            // These players sign in only to exist and leave at once, so the project is completed
            // without them being connected. They become players 2, 3 and 4.
            foreach (var device in (string[])["second", "third", "idle"])
                await (await server.Join(device)).DisposeAsync();
            await Found(server, members: 4);
            await leader.Ask(Start(Breakfast));
            // Breakfast is still running, so Jetty has to wait.
            await leader.Ask(Start(Jetty));
            await leader.Ask(Video("wheat"));
        }

        await server.Restart();
        // Far more than any task takes, but not all goods that are needed. The project stays open
        // until player 3 brings bread three hours later, which also makes the duration
        // predictable.
        await Collect(server, player: 2, Some("wheat", 9999), Some("egg", 9999), Some("wood", 9999));
        server.Time.Advance(TimeSpan.FromHours(3));
        await Collect(server, player: 3, Some("wheat", 9999), Some("bread", 9999));

        await using var third = await server.Join("third");
        var state = await third.Ask(new PlayerGameStateRequest());
        var letter = (await third.Ask(new ReadInboxMessageRequest { MessageId = Letters(state).Single() })).MessageBody;
        var body = InboxMessageGuildProjectCompletedBodyParam.Parser.ParseFrom(letter.BodyProtoMessage);
        // Ordered by contribution, not by time or role: the leader helped first but gave least.
        // Player 4 gave nothing and is missing.
        Assert.Equal([2, 3, 1], body.Contribution.Select(place => place.PlayerId));
        Assert.Equal((2, 3 * 3600, 110 * 12), (body.Rank, body.Duration, body.Contribution[1].Amount));
        // Rewards stand in order of rank, so index 1 belongs to rank 2 and has to match what is
        // attached to this player's letter.
        Assert.Equal(body.ContributionReward[1], letter.AttachmentItem.Single());
        Assert.Equal(Some("gems", 3), letter.AttachmentItem[0].ToItemTransaction());
        Assert.Contains(Some("guildFunds", 450), state.GuildItem.Select(item => item.ToItemTransaction()));
        // Success raises the difficulty that may be chosen next from 1 to 2 and clears the
        // activation.
        Assert.Equal((2, null), (state.GuildProject[0].MaxDifficultyLevel, state.GuildProject[0].Activation));
        Assert.True(state.GuildProject[1].IsRunning());
        // The follower starts from zero: none of the surplus goods given to Breakfast were carried
        // over.
        Assert.All(state.GuildProject[1].Activation.Task, task => Assert.Equal(0, task.CurrentAmount));

        await using var idle = await server.Join("idle");
        Assert.Empty(Letters(await idle.Ask(new PlayerGameStateRequest())));
    }

    [Fact]
    public async Task Projects_that_run_out_while_the_server_is_off_fail_one_after_the_other()
    {
        await using var server = await TestServer.Start(ProjectGuild.Design);
        var start = server.Now;
        await using (var leader = await server.Join())
        {
            await Found(server);
            await leader.Ask(Start(Breakfast));
            await leader.Ask(Start(Jetty));
            await leader.Ask(Video("wheat"));
        }

        // The three days pass while the server is down, so both ends have to be worked out
        // afterwards.
        await server.Restart(() => server.Time.Advance(TimeSpan.FromDays(3)));

        await using var back = await server.Join();
        var state = await back.Ask(new PlayerGameStateRequest());
        var log = (await back.Ask(new GuildLogInfoRequest())).Logs;
        // Newest first. Jetty began the moment Breakfast failed, one day after the start, and
        // failed a day later; both carry those times and not the time of the restart.
        Assert.Equal(
            [(Jetty.Id.Value, start + 2 * 86400), (Breakfast.Id.Value, start + 86400)],
            log.Where(entry => entry.Type == GuildLogType.ProjectFailed)
                .Select(entry => ((int)entry.Parameters[0], entry.Time)));
        // Failure does not raise the difficulty, and nobody gets a letter.
        Assert.All(
            state.GuildProject, project => Assert.Equal((1, null), (project.MaxDifficultyLevel, project.Activation)));
        Assert.Empty(Letters(state));
    }

    [Fact]
    public async Task Newcomers_add_nothing_and_who_leaves_drops_out_of_the_ranking()
    {
        await using var server = await TestServer.Start(ProjectGuild.Design);
        await using var leader = await server.Join();
        await using var leaver = await server.Join("leaver");
        await using var newcomer = await server.Join("newcomer");
        await Found(server, members: 3);
        // Puts player 3 into probation, as founding the guild this way leaves members without it.
        await newcomer.Ask(new SetGuildProbationRemainingTimeCheatRequest { RemainingSeconds = 60 });
        await leader.Ask(Start(Breakfast));

        await Collect(server, player: 2, Some("wheat", 20));
        // Goods of a member in probation are passed over without an error, while the explicit
        // request below is refused.
        await Collect(server, player: 3, Some("wheat", 50));
        Assert.Equal(StatusCode.GuildMemberInProbation, await newcomer.Refuse(Video("wheat")));
        await leaver.Ask(new LeaveGuildRequest { GuildId = 1 });

        var ranking = await leader.Ask(new GuildProjectContributionInfoRequest { BalancingId = Breakfast.Id.Value });
        var run = (await leader.Ask(new GuildProjectInfoRequest())).GuildProject[0].Activation;
        // The leaver was the only one who had counted, so the ranking is empty, yet the progress
        // made remains.
        Assert.Empty(ranking.GuildProjectContribution);
        // 20 wheat become 21; the newcomer's 50 would have shown here had they counted.
        Assert.Equal(21, run.Task[0].CurrentAmount); // The depot adds its 5 %.
    }

    [Fact]
    public async Task During_a_tournament_a_project_scores_each_time_but_boosts_only_once_in_its_cooldown()
    {
        await using var server = await TestServer.Start(ProjectGuild.Design);
        await using var leader = await server.Join();
        await Found(server);
        var series = ProjectGuild.Design.Events["guildTournament"].Id.Value;
        var run = (await leader.Ask(new EventStateRequest())).Event.First(each => each.BalancingId == series);
        // The same project is started twice, which works because the cheat fills every task and so
        // completes the first round before the second begins.
        for (var round = 0; round < 2; round++)
        {
            await leader.Ask(Start(Breakfast));
            await leader.Ask(new ProgressGuildProjectTasksCheatRequest { Amount = 9999 });
        }

        var state = await leader.Ask(new PlayerGameStateRequest());
        // Two completions would give 6 boosters if each one paid; the cooldown leaves it at 3.
        Assert.Contains(Some("guildTournamentBooster", 3), state.GuildItem.Select(item => item.ToItemTransaction()));
        // Despite its name this time lies in the future: it tells when boosters can next be
        // gained.
        Assert.True(state.GuildProject[0].TournamentBoosterAcquisitionTime > server.Now);
        var score = await leader.Ask(new EventRankingInfoRequest { EventId = run.EventId });
        // Both rounds score, 100 and then 103, so the cooldown holds back only the boosters.
        Assert.Equal(100 + 103, score.Points.Points);

        server.Time.Advance(TimeSpan.FromSeconds(run.EndTime - server.Now));
        var afterwards = (await leader.Ask(new GuildInfoRequest())).GuildItem;
        // The amount 0 serves just to build the item to look for: boosters must be gone altogether
        // once the tournament ends.
        Assert.DoesNotContain(afterwards, item => item.ToInventoryItemData() == Some("guildTournamentBooster", 0).Item);
    }

    /// <summary>
    /// Takes the goods as given, without removing them from an inventory or checking that the
    /// player has them.
    /// </summary>
    static Task Collect(TestServer server, long player, params ItemTransaction[] goods) => server.Inside(game =>
        game.Get<ProjectContributionFeature>().Contribute(game.Get<Players>()[player], goods));

    /// <summary>
    /// Filters by type, since the inbox can also hold other messages.
    /// </summary>
    static IEnumerable<long> Letters(PlayerGameStateResponse state) => state.InboxMessage
        .Where(title => title.MessageType == InboxMessageType.GuildProjectCompletedMessage)
        .Select(title => title.MessageId);
}
