/*
 * Checks the inbox service without a dialog or an island, against a scripted server. The
 * constructor sets the answer for each kind of request and has title updates of one message type
 * written to a list. The tests feed titles in, use Finish to run the player until a call is done,
 * and compare that list, the recorded requests and the titles the service holds.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Inbox.VessaMessages;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.InboxMessageAttachmentStateType;
using static Kestrel.Tidewood.Protocol.InboxMessageType;

namespace Kestrel.Tidewood.Game.Tests.Inbox;

/// <summary>The inbox against a server that answers when the test lets it.</summary>
public sealed class InboxServiceTests : IDisposable
{
    readonly ScriptedGame game = new(new ServiceOnly());
    readonly List<string> heard = [];

    public InboxServiceTests()
    {
        // The arm for message 13 stands before the general claim arm, because the first match
        // wins. Its exception plays a claim that the server refuses.
        game.Server.Answer = request => request switch
        {
            ReadInboxMessageRequest => new ReadInboxMessageResponse { MessageBody = new() },
            ClaimMessageAttachmentRequest { MessageId: 13 } =>
                throw new NetworkException(CommandCode.ClaimMessageAttachment, StatusCode.InvalidInboxAttachmentState),
            ClaimMessageAttachmentRequest => new ClaimMessageAttachmentResponse(),
            _ => new DeleteInboxMessagesResponse(),
        };
        Inbox.RegisterForSpecificInboxMessageTypeUpdates(
            PlaneCompletedMessage, (title, update) => heard.Add($"{update} {title.MessageId}"));
    }

    IInboxService Inbox => game.Get<IInboxService>();

    /// <summary>
    /// Evaluated anew on each enumeration, so it reflects the requests recorded up to then.
    /// </summary>
    IEnumerable<long> Claims => game.Server.Requests.OfType<ClaimMessageAttachmentRequest>().Select(c => c.MessageId);

    public void Dispose() => game.Dispose();

    [Fact]
    public void Lists_pushes_and_deletions_tell_what_came_and_went()
    {
        Inbox.SetInboxMessageTitles([Title(1), Title(2), Title(3)]);
        // Title 1 is unchanged and stays silent. Title 2 has changed, which is told as added and
        // then removed, and title 3 is missing, so it is removed.
        Inbox.SetInboxMessageTitles([Title(1), new(Title(2)) { IsRead = true }]);
        // Here the changed title 1 is updated without a word, and just 4 is told as added.
        Inbox.AddOrUpdateInboxMessageTitles([new(Title(1)) { IsRead = true }, Title(4)]);
        Finish(Inbox.DeleteMultipleInboxMessagesAsync([2, 99]));

        Assert.Equal(
            ["Added 1", "Added 2", "Added 3", "Added 2", "Removed 2", "Removed 3", "Added 4", "Removed 2"], heard);
        // 99 is no known title, so it is left out of the request.
        Assert.Equal([2], Assert.IsType<DeleteInboxMessagesRequest>(Assert.Single(game.Server.Requests)).MessageId);
        Assert.Equal([1, 4], Inbox.GetInboxMessageTitles().Select(title => title.MessageId));
        Assert.Equal(1, Inbox.GetUnreadMessageCount());
    }

    [Fact]
    public void A_message_is_fetched_again_only_to_mark_it_read()
    {
        Inbox.SetInboxMessageTitles([Title(1)]);
        // The first peek fetches the message and the second needs no request. Reading it properly
        // sends a second request to mark it read, and doing so again sends none.
        foreach (var (peeks, requests, unread) in new[] { (true, 1, 1), (true, 1, 1), (false, 2, 0), (false, 2, 0) })
        {
            Finish(Inbox.ReadInboxMessageAsync(1, peeks, RewardInboxMessage.CreateRewardMessage));
            Assert.Equal((requests, unread), (game.Server.Requests.Count, Inbox.GetUnreadMessageCount()));
        }
    }

    [Fact]
    public void Late_answers_reach_the_titles_of_a_new_game_state()
    {
        var answers = new TaskCompletionSource();
        game.Server.Delay = answers.Task;
        Inbox.SetInboxMessageTitles([Title(1)]);
        var both = Task.WhenAll(
            Inbox.ClaimMessageAttachmentsAsync(1),
            Inbox.ReadInboxMessageAsync(1, false, RewardInboxMessage.CreateRewardMessage));
        // Replaces the title object while both requests are under way. The answers must be applied
        // to the title now listed under id 1, not to the one the calls started with.
        Inbox.SetInboxMessageTitles([Title(1)]);
        answers.SetResult();
        Finish(both);

        Assert.Equal((CollectedAttachments, true), (Inbox.FindTitle(1)!.AttachmentState, Inbox.FindTitle(1)!.IsRead));
        Finish(Inbox.ClaimMessageAttachmentsAsync(1));
        // The second claim finds the attachments collected and sends nothing, so there is one
        // request for two calls.
        Assert.Equal([1], Claims);
    }

    [Fact]
    public void Receipts_are_claimed_by_themselves_and_a_bad_one_holds_up_no_other()
    {
        const InboxMessageType Receipt = InboxMessageType.VessaMessage;
        Inbox.SetInboxMessageTitles(
        [
            Title(13, Receipt), new(Title(14, Receipt)) { AttachmentState = CollectedAttachments },
            Title(15, Receipt), Title(16),
        ]);
        game.Player.RunFor(.1);

        // No test code asks for these claims; they are sent while the player runs. 14 is already
        // collected and 16 is of another type. 13 is refused, yet 15 still gets its turn.
        Assert.Equal([13, 15], Claims);
        Assert.Single(game.Errors);
        game.Errors.Clear();
    }

    static InboxMessageTitleParam Title(long id, InboxMessageType type = PlaneCompletedMessage) =>
        new() { MessageId = id, MessageType = type, AttachmentState = ContainsAttachments };

    /// <summary>
    /// GetResult rethrows the failure of a finished task as it is, so a failed call fails the test.
    /// </summary>
    void Finish(Task work)
    {
        game.Player.Until(() => work.IsCompleted);
        work.GetAwaiter().GetResult();
    }

    sealed class ServiceOnly : IFeature
    {
        public void AddTo(GameSetup game)
        {
            game.Service(new InboxService());
            game.Service(new VessaMessageListener());
        }
    }
}
