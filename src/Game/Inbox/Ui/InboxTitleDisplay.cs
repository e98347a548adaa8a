/*
 * Turns a message title into the text shown in the list and at the head of the open letter. For
 * most purposes the type's localization key is enough; types marked as needing the byte string go
 * through FromRecord, which parses the title record and puts a name into the text. An unknown type
 * or a damaged record is logged and gets a substitute text, so one bad message does not stop the
 * others from being drawn.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Inbox.Ui;

/// <summary>What a message is called.</summary>
sealed class InboxTitleDisplay : Localizer
{
    public void UpdateTitleDisplay(InboxMessageTitleParam title)
    {
        if (!Get<IInboxService>().TryGetMessageTypeAdditionalData(title.MessageType, out var data))
        {
            Shows = CreateUnlocalizedPlainText($"{title.MessageType}");
            Log.Error<InboxTitleDisplay>($"Did not get additional data for inbox message type {title.MessageType}");
            return;
        }

        try
        {
            Shows = data.TitleDisplayNeedsByteString ? FromRecord(title, data.TitleLocalizationKey)
                : CreateText(data.TitleLocalizationKey);
        }
        catch (InvalidProtocolBufferException damage)
        {
            // Only parsing errors end here. Any other exception goes on to the caller.
            Shows = CreateText("inbox.damaged");
            Log.Warning<InboxTitleDisplay>($"The title of message {title.MessageId} is damaged: {damage.Message}");
        }
    }

    LocalizerParams FromRecord(InboxMessageTitleParam title, string key)
    {
        var record = title.TitleProtoMessage;
        switch (title.MessageType)
        {
            case InboxMessageType.GuildProjectCompletedMessage:
                var id = InboxMessageGuildProjectCompletedTitleParam.Parser.ParseFrom(record).BalancingId;
                // The record holds just the project's id, and its name comes from the current
                // balancing data. An id that is not found there gives "letters.project.unknown".
                var project = Get<IBalancingDataService>().Current.GuildProjects.Find(new(id));
                return CreateText(key, CreateText(project?.NameKey() ?? "letters.project.unknown"));
            case InboxMessageType.CompensationMessage:
                // The compensation type decides the whole title, so the key from the type's data
                // is not used.
                return CompensationTypeConfig.Title(CompensationMessage.GetReadTitle(title));
            case InboxMessageType.GuildInvitation or InboxMessageType.GuildInvitationFromApplication:
                var guild = InboxMessageGuildInvitationTitleParam.Parser.ParseFrom(record).GuildName;
                // The guild's name is inserted as plain text, so it is not looked up as a
                // localization key.
                return CreateText(key, CreateUnlocalizedPlainText(guild));
            default:
                // Reached when a type's data asks for the byte string but no case above reads it;
                // the key is then shown without arguments.
                Log.Error<InboxTitleDisplay>($"Inbox message type {title.MessageType} is defined as needing "
                    + "ByteString for title display, but it's not handled");
                return CreateText(key);
        }
    }
}
