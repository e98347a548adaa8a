/*
 * Sees the leftover goods of an ended event through their conversion. When an event ends and the
 * player still holds goods of it, the server is asked, after a random wait, to convert them, and
 * the letters it answers with are put in the inbox. Letters can also be pushed. Both ways lead to
 * one shared refresher, which takes the waiting letters and for each one plays the closing
 * conversation, shows the dialog, claims the attachments and deletes the letter.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events.Intros;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Conversion;

/// <summary>
/// How an event ends for whoever has goods of it left: its closing conversation, and what they have turned into.
/// </summary>
sealed class EventResourceConversionHandler : GameService
{
    /// <summary>Seconds. Spreads the requests of all players, for whom an event ends at once.</summary>
    const double MinRequestDelayOnEventEnd = 1, MaxRequestDelayOnEventEnd = 5;

    const InboxMessageType Kind = InboxMessageType.EventResourceConversionMessage;

    /// <summary>
    /// Waiting is read inside the lambda, so each run looks at the inbox afresh and finds letters
    /// that came after the previous run.
    /// </summary>
    Refresher Letters => field ??= new(() => Inbox.TakeEachAsync(Waiting, FinishAsync));

    IInboxService Inbox => Get<IInboxService>();
    IReadOnlyList<InboxMessageTitleParam> Waiting => Inbox.GetInboxMessageTitles(title => title.MessageType == Kind);

    /// <summary>Shows, claims and deletes the letters that wait.</summary>
    public Task ShowEventResourceConversionEndingSequenceAsync() => Letters.RunAsync();

    protected override void Initialize()
    {
        Events.AddListener<EventEndedEvent>(ended =>
            Guard.InBackground(() => CheckForResourceConversionsAsync(ended.EventParam)));
        Events.AddListener<InboxMessagePushedEvent>(pushed =>
        {
            // Pushes of other kinds of letters are ignored here, as this service has nothing to
            // show for them.
            if (Inbox.DoMessagesIncludeType(pushed.PushedMessageTitleParams, Kind))
                Guard.InBackground(ShowEventResourceConversionEndingSequenceAsync);
        });
    }

    async Task CheckForResourceConversionsAsync(EventParam run)
    {
        // Without the event's design data its goods are unknown, so nothing can be checked and no
        // request is sent.
        if (Design.EventOf(run) is not { } type)
        {
            Log.Error<EventResourceConversionHandler>(
                $"Did not find balancing for id {run.BalancingId}, cannot check for event resource conversion");
            return;
        }
        if (DoesEventNeedResourceConversion(type)) await ConvertAsync(run);
    }

    /// <summary>
    /// One good with an amount above zero is enough. Ids that the design data lack are passed over.
    /// </summary>
    bool DoesEventNeedResourceConversion(EventType type) => type.EventResource.Any(id =>
        Design.Resources.Find(id) is { } good && Get<IPlayerInventoryService>().GetAmount(good.Item) > 0);

    async Task ConvertAsync(EventParam run)
    {
        // The seed mixes the player's id with the event's, so players get different delays, while
        // the same player gets the same one for the same event. A draw of 0.25 gives 1 + 0.25 * 4
        // = 2 seconds.
        var chance = new Random((int)Get<ILoginService>().PlayerId.Current ^ run.EventId);
        await Loop.Delay(double.Lerp(MinRequestDelayOnEventEnd, MaxRequestDelayOnEventEnd, chance.NextDouble()));
        var answer = await Get<INetworkService>()
            .SendNetworkMessageAsync(new ConvertEventResourcesRequest { EventId = { run.EventId } });
        if (answer.Message.Count == 0) return;
        // The letters must be in the inbox before the sequence starts, because it takes them from
        // there and not from the answer.
        Inbox.AddOrUpdateInboxMessageTitles(answer.Message);
        await ShowEventResourceConversionEndingSequenceAsync();
    }

    async Task FinishAsync(InboxMessageTitleParam title)
    {
        // A letter without attachments has nothing to show or claim and goes straight to deletion.
        if (title.AttachmentState == InboxMessageAttachmentStateType.ContainsAttachments)
        {
            var message = await Inbox.ReadInboxMessageAsync(
                title.MessageId, noUpdateOnReadStatus: false, EventResourceConversionMessage.CreateReadMessage);
            await Get<PlayerActivity>().UntilFreeAsync();
            // The wait above can be long, and the letter may have been collected meanwhile.
            // Checking again keeps it from being shown and claimed a second time.
            if (!Inbox.IsUncollected(title.MessageId)) return;
            // If the letter could not be read, conversation and dialog are left out, but the
            // attachments are still claimed.
            if (message is not null)
            {
                await SayGoodbyeAsync(new(message.Body.BalancingId));
                await Get<IUiStackingService>()
                    .AskAsync(new EventResourceConversionDialog(message.Body, message.Attachments));
            }
            // Claiming comes before deleting: if it throws, the deletion is not reached and the
            // letter is still there for a later run.
            await Inbox.ClaimMessageAttachmentsWithPelletDropAsync(title.MessageId);
        }
        await Inbox.DeleteInboxMessageAsync(title.MessageId);
    }

    async Task SayGoodbyeAsync(Id<EventType> id)
    {
        if (Get<IEventLifecycleService>().TryGetConversationForEventId(id, out var conversation))
            await Get<IConversationService>().ShowConversationAsync(conversation);
    }
}
