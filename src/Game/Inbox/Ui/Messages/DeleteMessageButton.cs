/*
 * Deletes an inbox message after a confirmation dialog, taking its id from a delegate that the
 * owning view supplies. A press runs DeleteAsync, which waits for the dialog's answer and then
 * calls the inbox service. Request failures end here as a log entry and a floating text at the
 * button.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Ui.Messages;

/// <summary>Asks, then deletes the message that was shown when it was pressed.</summary>
sealed class DeleteMessageButton : Button
{
    readonly Func<long> shownMessageId;

    public DeleteMessageButton(Func<long> shownMessageId)
    {
        this.shownMessageId = shownMessageId;
        Icon = "bin";
        Label = new Localizer("inbox.delete.yes");
        Colors = Palette.Red;
        ActionAsync = DeleteAsync;
        Refused = () => Say("inbox.claimFirst");
    }

    async Task DeleteAsync()
    {
        // Read before the dialog is awaited, so the question and the deletion concern the same
        // message even if the view shows another one meanwhile.
        var messageId = shownMessageId();
        if (!await Get<IUiStackingService>().AskAsync(new ConfirmInboxMessageDeletion())) return;

        try
        {
            await Get<IInboxService>().DeleteInboxMessageAsync(messageId);
        }
        catch (Exception trouble) when (trouble.IsRequestFailure())
        {
            Log.Warning<DeleteMessageButton>(trouble.Message);
            // InvalidInboxAttachmentState gets the text that Refused shows; other request failures
            // get the general one. Exceptions that fail the filter pass on to the caller.
            var isUnclaimed = trouble is NetworkException { StatusCode: StatusCode.InvalidInboxAttachmentState };
            Say(isUnclaimed ? "inbox.claimFirst" : "refusals.other");
        }
    }

    void Say(string key) => Get<IFloatingTextService>().ShowText(this, LocalizerParams.CreateText(key));
}

sealed class ConfirmInboxMessageDeletion : ConfirmDialog
{
    public ConfirmInboxMessageDeletion() : base("inbox.delete") => (Picture, IsDestructive) = ("bin", true);
}
