/*
 * Follows quests through their states, from being offered to finished or removed, for story, event
 * and daily quests. Each test starts a server with a design, joins as a new player, then sends
 * requests and moves the server's clock. The answers are reduced by States to pairs of id and
 * state. Most time-dependent results come from the clock alone, so the order of requests and
 * advances matters.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Design.Quests.QuestTaskKind;
using static Kestrel.Tidewood.Protocol.QuestStateType;
using static Kestrel.Tidewood.Server.Tests.QuestDesign;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class QuestTests
{
    /// <summary>
    /// AutoComplete is fulfilled once its quest is started, while JoinGuild stays open because no
    /// player in these tests joins a guild.
    /// </summary>
    static readonly QuestGoal Nothing = new(AutoComplete), Never = new(JoinGuild);

    [Fact]
    public async Task A_finished_quest_pays_once_and_brings_the_next()
    {
        await using var server = await TestServer.Start(QuestDesign.Quests);
        await using var client = await server.Join();
        await client.Ask(Start(Talk));

        var answer = await client.Ask(Finish(Talk));

        // Finishing the talk meets the condition of Later, and the same answer brings both, the
        // finished quest first.
        Assert.Equal([(Talk, Finished), (Later, InProgressNew)], States(answer.Quest));
        // The answer carries the new total, not the reward of 1.
        Assert.Equal([Item(Gems, 11)], answer.Item);
        Assert.Equal(StatusCode.InvalidQuestId, await client.Refuse(Finish(Talk)));
    }

    [Fact]
    public async Task Quests_come_and_go_by_their_conditions()
    {
        await using var server = await TestServer.Start(With(new()
        {
            Quests =
            [
                Quest(1, Nothing) with { TimeLimit = 60 },
                Quest(2, Never) with { TimeLimit = 60, FinishedOnRemoval = true },
                Quest(3, Never) with { RemovalConditions = [new(2)] },
                Quest(4, Never) with { MaxRemovalPlayerLevel = 1 },
                Quest(5, Nothing) with { Level = 2, RemovedOnUnlockIfCompleted = true },
                Quest(6, Never) with
                {
                    ActivationConditions = [new(1), new(5)], LogicOperatorActivation = LogicOperator.Or,
                },
                Quest(7, Never) with { ActivationConditions = [new(1), new(5)] },
                Quest(8, Never) with { Level = 2, MutualExclusion = [new(1)] },
            ],
        }));
        await using var client = await server.Join();
        await client.Ask(Start(1));

        server.Time.Advance(TimeSpan.FromSeconds(60));
        await client.Ask(new PlayerLevelUpRequest());

        // Quest 1 was completed at once and so outlives its limit. Quest 2 runs out after 60
        // seconds and counts as finished, which removes quest 3. Level 2 removes quest 4 and
        // unlocks quest 5, which is already fulfilled and finishes by itself. Quest 6 needs only
        // one of 1 and 5, so it opens. Quest 7 needs both and quest 1 is not finished yet, while
        // quest 8 is shut out by quest 1, so neither is listed.
        Assert.Equal(
            [(1, Completed), (2, Finished), (3, Removed), (4, Removed), (5, Finished), (6, InProgressNew)],
            States((await client.Ask(new QuestInfoRequest())).Quest).Order());
        // A completed quest no longer has a deadline, so its reward can wait.
        Assert.Equal(0, (await client.QuestOf(1))!.EndTime);
    }

    [Fact]
    public async Task A_player_who_is_further_on_takes_up_the_story_at_their_level()
    {
        // Quest 2 stands before quest 1, on which it depends, so the result must not hang on the
        // order of the list. The player starts at level 2, which puts both behind them and makes
        // quest 3 the first open one.
        await using var server = await TestServer.Start(With(
            new()
            {
                Quests =
                [
                    Quest(2, Never) with { ActivationConditions = [new(1)] },
                    Quest(1, Never),
                    Quest(3, Never) with { Level = 2, ActivationConditions = [new(2)] },
                ],
            },
            start: Game.Start with { Level = 2 }));
        await using var client = await server.Join();

        Assert.Equal(
            [(1, Finished), (2, Finished), (3, InProgressNew)],
            States((await client.Ask(new PlayerGameStateRequest())).Quest).Order());
    }

    [Fact]
    public async Task An_events_quest_comes_anew_in_its_next_run_even_if_the_player_was_away_in_between()
    {
        await using var server = await TestServer.Start(QuestDesign.Quests);
        await using var client = await server.Join();
        // The runs last from 0 to 100 and from 200 to 300 seconds. The quest is finished in the
        // first, and second 250 lies inside the second, with no request in between to tell the
        // server that the first has ended.
        foreach (var start in (int[])[server.Now, server.Now + 200])
            await client.Ask(new CreateEventCheatRequest { BalancingId = 1, StartTime = start, Duration = 100 });
        await client.Ask(Start(OfEvent));
        await client.Ask(Finish(OfEvent));

        server.Time.Advance(TimeSpan.FromSeconds(250));

        Assert.Equal(InProgressNew, (await client.QuestOf(OfEvent))!.State);
    }

    [Fact]
    public async Task Thirty_two_things_are_found_only_when_the_last_one_is()
    {
        await using var server = await TestServer.Start(QuestDesign.Quests);
        await using var client = await server.Join();
        await client.Ask(Start(Search));

        // The design gives this task 32 visuals, so the places are 0 to 31. They are found from
        // the top down, and only place 0, the last one missing, completes the quest.
        for (var place = 31; place >= 0; place--)
        {
            var found = await client.Ask(new FindQuestItemRequest { QuestId = Search, TaskId = 1, Position = place });
            Assert.Equal(place == 0 ? Completed : InProgress, found.Quest.State);
        }
    }

    [Fact]
    public async Task The_next_day_brings_a_new_set_and_loses_no_reward()
    {
        await using var server = await TestServer.Start(QuestDesign.Quests);
        await using var client = await server.Join();
        await client.Ask(new StartDailyQuestsRequest());
        // Baking fulfils the errand, and finishing the errand in turn completes the main quest,
        // whose reward is deliberately left unclaimed.
        await client.Ask(Bake(1));
        var errand = await client.Ask(Finish(Errand, QuestType.DailyQuest));
        Assert.Equal([(Errand, Finished), (Main, Completed)], States(errand.Quest));
        // The test's clock starts twelve hours before the daily change, so advancing by twelve
        // hours lands exactly on the new day.
        Assert.Equal((server.Now + 12 * 3600, 12 * 3600), (errand.Quest[0].EndTime, errand.Quest[0].RemainingTime));

        server.Time.Advance(TimeSpan.FromHours(12));

        Assert.Equal(InProgressNew, (await client.QuestOf(Errand))!.State);
        var late = await client.Ask(Finish(Main, QuestType.DailyQuest));
        // The same id appears twice: yesterday's main quest, which still pays, and today's, which
        // takes its place only now and lasts 24 hours from the change.
        Assert.Equal([(Main, Finished), (Main, InProgressNew)], States(late.Quest));
        Assert.Equal(server.Now + 24 * 3600, late.Quest[1].EndTime);
    }

    [Fact]
    public async Task An_errand_that_was_done_before_the_list_was_read_counts()
    {
        await using var server = await TestServer.Start(QuestDesign.Quests);
        await using var client = await server.Join();
        await client.Ask(Bake(1));
        Assert.Equal(InProgressNew, (await client.QuestOf(Errand))!.State);

        // Until this request the errand shows as new, though the baking has already been counted.
        await client.Ask(new StartDailyQuestsRequest());

        Assert.Equal(Completed, (await client.QuestOf(Errand))!.State);
    }

    [Fact]
    public async Task Yesterdays_errand_does_not_count_for_todays_main_quest()
    {
        await using var server = await TestServer.Start(QuestDesign.Quests);
        await using var client = await server.Join();
        await client.Ask(new StartDailyQuestsRequest());
        await client.Ask(Bake(1));
        server.Time.Advance(TimeSpan.FromHours(12));
        await client.Ask(new StartDailyQuestsRequest());

        // Nothing was baked today, so this claims yesterday's errand. Today's main quest must not
        // move on because of it.
        await client.Ask(Finish(Errand, QuestType.DailyQuest));

        Assert.Equal(InProgress, (await client.QuestOf(Main))!.State);
    }

    /// <summary>
    /// Keeps the order of the answer; callers that do not care about it sort the pairs with Order.
    /// </summary>
    static IEnumerable<(int, QuestStateType)> States(IEnumerable<QuestParam> quests) =>
        quests.Select(quest => (quest.QuestId, quest.State));
}
