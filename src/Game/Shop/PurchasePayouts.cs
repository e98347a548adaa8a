/*
 * Turns purchase letters in the inbox into payouts. RunAsync, called from outside or by a pushed
 * letter, passes each one to ClaimAsync, which shows the contents, waits for the player to close
 * the dialog, claims the attachments and deletes the letter.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>A purchase arrives as a letter. This shows what it holds, claims that, and deletes it.</summary>
sealed class PurchasePayouts : GameService
{
    /// <summary>
    /// Created on first use and then kept, so all runs go through the same Refresher.
    /// </summary>
    Refresher Letters => field ??= new(() => Inbox.TakeEachAsync(
        Inbox.GetInboxMessageTitles(title => title.MessageType == InboxMessageType.OfferPurchaseMessage), ClaimAsync));

    IInboxService Inbox => Get<IInboxService>();

    public Task RunAsync() => Letters.RunAsync();

    protected override void Initialize() =>
        Events.AddListener<InboxMessagePushedEvent>(_ => Guard.InBackground(RunAsync));

    async Task ClaimAsync(InboxMessageTitleParam title)
    {
        if (title.AttachmentState == InboxMessageAttachmentStateType.ContainsAttachments)
        {
            var letter = await Inbox.ReadInboxMessageAsync(
                title.MessageId, noUpdateOnReadStatus: false, OfferPurchaseMessage.CreateReadMessage);
            // Leaves before the deletion below, so a letter that couldn't be read stays in the
            // inbox.
            if (letter is null) return;
            await ShowPayoutDialogAsync(letter);
            await Inbox.ClaimMessageAttachmentsWithPelletDropAsync(title.MessageId);
        }
        // Comes last, after the claim. Letters without attachments come straight here.
        await Inbox.DeleteInboxMessageAsync(title.MessageId);
    }

    async Task ShowPayoutDialogAsync(OfferPurchaseMessage letter)
    {
        var bought = InboxMessageOfferPurchaseTitleParam.Parser.ParseFrom(letter.Title.TitleProtoMessage);
        // An offer unknown to the design skips only the dialog; the caller still claims and
        // deletes the letter.
        if (!Get<IPaymentOfferService>().TryGetOfferBalancingAsset(bought.OfferId, out var offer)) return;
        var rewards = letter.Attachments.Where(item => item.Amount >= 1).Select(item => item.ToItemTransaction());
        var dialog = Get<IPayoutDialogs>().Create(offer);
        dialog.ShowPayoutInfo(offer, bought.OfferSpecificationId, [.. rewards]);
        await Get<IUiStackingService>().AskAsync(dialog);
    }
}
