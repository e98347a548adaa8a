using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.SeasonDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class SeasonTests
{
    /// <summary>The track has steps at 0, 10 and 20 points, and levels of the vault at 30 and 40.</summary>
    [Theory]
    [InlineData(0, -1, false, 0, -1, Ok, 0, -1)]
    [InlineData(9, 0, false, 10, -1, NotEnoughProgress, 0, -1)]
    [InlineData(20, 0, false, 20, -1, InvalidData, 0, -1)]
    [InlineData(20, 0, false, 15, -1, InvalidData, 0, -1)]
    [InlineData(20, 10, false, 10, -1, AlreadyClaimed, 10, -1)]
    [InlineData(20, 10, false, 20, 0, SeasonPassNotOwned, 10, -1)]
    [InlineData(20, 10, true, -1, 0, Ok, 10, 0)]
    [InlineData(20, 10, true, 20, 10, InvalidData, 10, -1)]
    [InlineData(35, 10, false, 40, -1, InvalidData, 10, -1)]
    [InlineData(35, 20, false, 40, -1, Ok, 30, -1)]
    [InlineData(35, 30, false, 40, -1, NotEnoughProgress, 30, -1)]
    [InlineData(40, 40, true, -1, 30, AlreadyClaimed, 40, -1)]
    public async Task Each_track_is_claimed_in_order_as_far_as_the_points_reach(
        int points, int claimedUpTo, bool hasPass, int free, int premium, StatusCode status, int freeAfter,
        int premiumAfter)
    {
        await using var server = await TestServer.Start(Game);
        await using var client = await server.Join();
        if (points > 0) await client.Succeed(TestDesign.Add(Points, points));
        if (hasPass) await client.Succeed(TestDesign.Add(Pass, 1));
        for (var step = 0; step <= claimedUpTo; step += 10) await client.Succeed(Claim(step));

        Assert.Equal(status, (StatusCode)(await client.Try(Claim(free, premium))).StatusCode);
        var info = await client.Ask(new SeasonFestivalInfoRequest { EventId = Run });
        Assert.Equal((freeAfter, premiumAfter), (info.Threshold, info.PassThreshold));
    }

    [Fact]
    public async Task A_task_counts_before_it_has_been_seen()
    {
        await using var server = await TestServer.Start(Game);
        await using var client = await server.Join();
        await client.Succeed(Claim(0));

        Assert.Contains((await client.Ask(new QuestInfoRequest())).Quest,
            quest => quest is { Type: QuestType.DailySeasonQuest, State: QuestStateType.Completed });
    }

    [Fact]
    public async Task A_completed_task_outlasts_its_day_and_its_season()
    {
        await using var server = await TestServer.Start(Game);
        await using var client = await server.Join();
        var first = await Complete();
        server.Time.Advance(TimeSpan.FromDays(1));
        Assert.Equal((first.QuestId, QuestStateType.Completed), ((await Daily()).QuestId, (await Daily()).State));

        await client.Succeed(new FinishQuestRequest { QuestId = first.QuestId, QuestType = first.Type });
        Assert.NotEqual(first.QuestId, (await Complete()).QuestId);
        server.Time.Advance(TimeSpan.FromDays(3));

        var state = await client.Ask(new PlayerGameStateRequest());
        var letter = state.InboxMessage.Single(title => title.MessageType == InboxMessageType.SeasonFestivalEndMessage);
        var read = await client.Ask(new ReadInboxMessageRequest { MessageId = letter.MessageId });
        Assert.Equal(3, read.MessageBody.AttachmentItem.Single().Amount); // One gem each for 0, 10 and 20 points.
        Assert.DoesNotContain(state.Quest, quest => quest.Type == QuestType.DailySeasonQuest);

        async Task<QuestParam> Daily() =>
            (await client.Ask(new QuestInfoRequest())).Quest.Single(quest => quest.Type == QuestType.DailySeasonQuest);

        async Task<QuestParam> Complete()
        {
            var quest = await Daily();
            await client.Succeed(
                new ProgressQuestTasksCheatRequest { QuestId = quest.QuestId, QuestType = quest.Type });
            return quest;
        }
    }
}
