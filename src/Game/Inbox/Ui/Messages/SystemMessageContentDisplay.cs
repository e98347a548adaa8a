/*
 * Shows a fixed English sentence with the message id from the title, passed as plain text and so
 * without a localization key.
 */
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Inbox.Ui.Messages;

sealed class SystemMessageContentDisplay()
    : AMessageContentDisplay<SystemMessageInboxMessage>(SystemMessageInboxMessage.CreateReadMessage)
{
    protected override void Show(SystemMessageInboxMessage message) =>
        Description.Shows = LocalizerParams.CreateUnlocalizedPlainText(
            $"This is a system message with messageId {message.Title.MessageId}");
}
