/*
 * Supplies the inbox requests for reading, claiming and deleting messages, plus the cheat that
 * sends them. Message ids are handed out by the server at run time, so these cases use Arranged:
 * Send delivers a letter and returns its id, from which the request and its refusals are built.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class InboxCommands : ChangingCommands
{
    protected override ChangingCommand[] Cases =>
    [
        new(Gift(5)) { Refused = { { Gift(long.MaxValue), InvalidInventoryItemAmount } } },
        new(new CloudServicesConfigRequest { Config = 5 }),
        Arranged(async scenario =>
        {
            var read = new ReadInboxMessageRequest { MessageId = await Send(scenario, Gift(5)) };
            // The message exists, but in another player's inbox, so the id is invalid for this
            // client.
            scenario.Refused.Add(read, InvalidInboxMessageId, await scenario.Server.Join("other"));
            return read;
        }),
        Arranged(async scenario =>
        {
            var claimed = new ClaimMessageAttachmentRequest { MessageId = await Send(scenario, Gift(1)) };
            // Claims the first gift, so that a repeat fails on the attachment's state while the
            // second gift is still there to claim.
            await scenario.Player.Ask(claimed);
            var claim = new ClaimMessageAttachmentRequest { MessageId = await Send(scenario, Gift(5)) };
            scenario.Refused.Add(claimed, InvalidInboxAttachmentState);
            scenario.Refused.Add(claim, InvalidInboxMessageId, await scenario.Server.Join("other"));
            return claim;
        }),
        Arranged(async scenario =>
        {
            var plain = await Send(scenario, new());
            var unclaimed = await Send(scenario, Gift(5));
            // One unclaimed attachment is enough to have the whole deletion refused, plain message
            // included.
            scenario.Refused.Add(
                new DeleteInboxMessagesRequest { MessageId = { plain, unclaimed } }, InvalidInboxAttachmentState);
            // The unknown id 999 does not spoil the deletion.
            return new DeleteInboxMessagesRequest { MessageId = { plain, 999 } };
        }),
    ];

    static async Task<long> Send(Scenario scenario, SendInboxMessageCheatRequest letter) =>
        (await scenario.Player.Ask(letter)).MessageId;

    static SendInboxMessageCheatRequest Gift(long coins) =>
        new() { AttachmentItem = { new ItemTransaction(Coins, coins).ToItemParam() } };
}
