/*
 * Plays a like, a declined guild application and an expulsion through real requests, then checks
 * which letters the affected players receive. The test drives three clients against one server,
 * and NoticeReader turns an inbox into short strings that can be compared. Reading takes two
 * steps, since the inbox lists only titles and each body needs a request of its own.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Progression;
using static Kestrel.Tidewood.Server.Tests.GuildDesign;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>What one player does to another reaches them, whether they play or not.</summary>
public sealed class NoticeTests
{
    [Fact]
    public async Task Who_is_liked_declined_or_expelled_gets_one_letter()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(3);
        await server.FoundGuild(1, 3);
        await clients[0].Succeed(Settings(GuildJoinPolicyType.Application));
        await clients[1].Succeed(new GuildApplicationRequest { GuildId = 1 });

        await server.Inside(game =>
            game.Get<Players>()[1].Get<ProgressState>().Features.Add(FeatureUnlockType.Leaderboards));
        // The second like follows a neutral attitude, so it is a real change again, yet the
        // expected list holds one liked letter.
        foreach (var attitude in new[] { AttitudeType.Like, AttitudeType.Neutral, AttitudeType.Like })
            await clients[0].Succeed(new LikeOtherPlayerRequest { PlayerId = 2, Attitude = attitude });
        await clients[0].Succeed(Answer(2, GuildAnswer.GuildDecline));
        await clients[0].Succeed(Assign(3, GuildRoleType.Outsider));

        Assert.Equal(["letters.liked from Islander 1", "letters.declined from Gulls 1"], await clients[1].Letters());
        Assert.Equal(["letters.expelled from Gulls 1"], await clients[2].Letters());
    }
}

static class NoticeReader
{
    /// <summary>The letters that say one of the game's texts, and whom they name.</summary>
    public static async Task<List<string>> Letters(this TestClient client)
    {
        List<string> letters = [];
        foreach (var title in (await client.Ask(new PlayerGameStateRequest())).InboxMessage)
        {
            // Other message types are skipped because the body below is parsed as a compensation
            // message.
            if (title.MessageType != InboxMessageType.CompensationMessage) continue;
            var read = await client.Ask(new ReadInboxMessageRequest { MessageId = title.MessageId });
            var body = InboxMessageCompensationBodyParam.Parser.ParseFrom(read.MessageBody.BodyProtoMessage);
            // The last five characters are cut without a check, so "letters.liked.text" becomes
            // "letters.liked".
            letters.Add($"{body.HardCodedText[..^".text".Length]} from {body.Name}");
        }
        return letters;
    }
}
