using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Inbox;

namespace Kestrel.Tidewood.Server.Tests;

public class InboxTests
{
    [Fact]
    public async Task Letters_wait_for_an_absent_player_and_the_oldest_without_rewards_make_room()
    {
        await using var server = await TestServer.Start();
        await server.SignIn();
        var sent = await server.Inside(game =>
        {
            var inbox = game.Get<InboxFeature>();
            var plain = new Letter(InboxMessageType.VoucherMessage);
            Assert.Null(inbox.Send(999, plain));
            var gift = inbox.Send(1, plain with { Attachments = [new(TestDesign.Coins, 5)] })!;
            return Enumerable.Range(0, InboxTable.MaxLetters).Select(_ => inbox.Send(1, plain)!).Prepend(gift).ToList();
        });

        var titles = (await (await server.Join()).Ask(new PlayerGameStateRequest())).InboxMessage;
        Assert.Equal([sent[0], .. sent[2..]], titles); // The welcome letter and the first plain one are gone.
    }

    [Fact]
    public async Task A_correction_lists_what_it_brings_and_takes()
    {
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        ItemParam[] changes = [TestDesign.Item(TestDesign.Coins, 5), TestDesign.Item(TestDesign.Wheat, -3)];
        var letter = (await client.Ask(new SendInboxMessageCheatRequest
        {
            MessageType = InboxMessageType.VessaMessage, AttachmentItem = { changes },
        })).MessageId;

        var body = (await client.Ask(new ReadInboxMessageRequest { MessageId = letter })).MessageBody;
        Assert.Equal(changes, Wire.Read<InboxMessageVessaBodyParam>(body.BodyProtoMessage).Item);
        var totals = (await client.Ask(new ClaimMessageAttachmentRequest { MessageId = letter })).Item;
        Assert.Equal([TestDesign.StartCoins + 5, 7], totals.Select(item => item.Amount).OrderDescending());
    }

    [Fact]
    public async Task A_holiday_is_greeted_once_a_year()
    {
        await using var server = await TestServer.Start();
        foreach (var (year, day) in new[] { (2030, 23), (2030, 24), (2030, 26), (2031, 25) })
        {
            server.Time.SetUtcNow(new(year, 12, day, 9, 0, 0, TimeSpan.Zero));
            await using var visit = await server.Join();
        }

        var titles = (await (await server.Join()).Ask(new PlayerGameStateRequest())).InboxMessage;
        Assert.Equal(2, titles.Count(title => title.MessageType == InboxMessageType.LiveOpsXMas));
    }
}
