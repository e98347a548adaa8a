/*
 * Pays out the inbox letters that carry a season's vault rewards. A run goes through the letters
 * of this kind: it reads one, waits until the player is free, shows the dialog, claims the
 * attachments and deletes the letter. Runs start from ShowInBackground, called after the login and
 * for letters added later.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Progression.SeasonPass.Ui;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass;

/// <summary>Shows, claims and deletes the letters with a season's vault: after each login, and as they come.</summary>
sealed class SeasonPassVaultRewardsHandler : GameService
{
    const InboxMessageType Kind = InboxMessageType.SeasonPassVaultMessage;

    /// <summary>
    /// The titles are looked up inside the callback, so each run works on the letters present at
    /// that time.
    /// </summary>
    Refresher Letters => field ??= new(() =>
        Inbox.TakeEachAsync(Inbox.GetInboxMessageTitles(title => title.MessageType == Kind), PayOutAsync));

    IInboxService Inbox => Get<IInboxService>();

    public void ShowInBackground() => Guard.InBackground(Letters.RunAsync);

    protected override void Initialize() => Inbox.RegisterForSpecificInboxMessageTypeUpdates(Kind, OnMessageUpdated);

    /// <summary>The letters of the first game state wait for the end of the login.</summary>
    void OnMessageUpdated(InboxMessageTitleParam title, MessageUpdateType update)
    {
        if (update == MessageUpdateType.Added && Get<IInitializationStateService>().IsGameReady) ShowInBackground();
    }

    async Task PayOutAsync(InboxMessageTitleParam title)
    {
        // A letter without attachments has nothing to show or claim, and is deleted at once.
        if (title.AttachmentState == InboxMessageAttachmentStateType.ContainsAttachments)
        {
            var dialog = await ReadAsync(title);
            await Get<IPlayerActivity>().UntilFreeAsync();
            // The wait may be long, and the letter may have been collected elsewhere meanwhile. It
            // is then left alone.
            if (!Inbox.IsUncollected(title.MessageId)) return;
            if (dialog is not null) await Get<IUiStackingService>().AskQueuedAsync(dialog);
            await Inbox.ClaimMessageAttachmentsWithPelletDropAsync(title.MessageId);
        }
        // Reached only after the claim has returned, so a claim that throws leaves the letter and
        // its rewards in the inbox.
        await Inbox.DeleteInboxMessageAsync(title.MessageId);
    }

    /// <summary>
    /// Null means that there is no dialog to show, because the message is missing or can't be
    /// parsed. Other failures go on to the caller.
    /// </summary>
    async Task<SeasonPassVaultDialog?> ReadAsync(InboxMessageTitleParam title)
    {
        try
        {
            var message = await Inbox.ReadInboxMessageAsync(
                title.MessageId, noUpdateOnReadStatus: true, SeasonPassVaultMessage.CreatedReadMessage);
            return message is not { Body: var body } ? null : new(
                Design.SeasonFestivals.Find(new(body.BalancingId)), body.VaultLevel,
                [.. message.Attachments.Select(item => item.ToItemTransaction())]);
        }
        catch (InvalidProtocolBufferException unreadable)
        {
            Log.Exception<SeasonPassVaultRewardsHandler>(unreadable); // Its rewards are claimed all the same.
            return null;
        }
    }
}
