using System.Globalization;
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
    public async Task A_holiday_is_greeted_once_a_year_where_the_player_lives()
    {
        await using var server = await TestServer.Start();
        server.Time.Zone = TimeZoneInfo.CreateCustomTimeZone("California", TimeSpan.FromHours(-8), null, null);
        server.Time.Error = new DateTimeOffset(2000, 1, 2, 0, 0, 0, TimeSpan.Zero) - server.Time.GetUtcNow();
        Assert.Equal(0, await Greetings()); // The computer has forgotten the date.
        server.Time.Error = TimeSpan.Zero;
        foreach (var (date, letters) in new[]
        {
            ("2030-12-23T23:59-08:00", 0), ("2030-12-24T00:01-08:00", 1), ("2030-12-26T09:00-08:00", 1),
            ("2030-12-31T23:59-08:00", 1), ("2031-01-01T00:01-08:00", 2), ("2031-12-25T09:00-08:00", 3),
        })
        {
            server.Time.SetUtcNow(DateTimeOffset.Parse(date, CultureInfo.InvariantCulture).ToUniversalTime());
            Assert.Equal(letters, await Greetings());
        }

        server.Time.Error = -TimeSpan.FromDays(365);
        Assert.Equal(3, await Greetings());
        server.Time.Error = -TimeSpan.FromDays(2 * 365);
        Assert.Equal(3, await Greetings());

        async Task<int> Greetings() => (await (await server.Join()).Ask(new PlayerGameStateRequest())).InboxMessage
            .Count(title => title.MessageType is InboxMessageType.LiveOpsXMas or InboxMessageType.LiveOpsNewYear);
    }
}
