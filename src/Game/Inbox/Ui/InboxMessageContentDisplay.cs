/*
 * Switches between the views of the message types and the info text that replaces them.
 * DisplayMessageContent hides the current view, finds the data of the new title's type and starts
 * DisplayAsync, which creates or reuses the view and lets it read the message. A failure is
 * remembered in hasFailed, because the owner calls UpdateInfoText afterwards and on later list
 * changes.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Inbox.Ui.Messages;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Ui;

/// <summary>The sheet on which the selected message is shown. It keeps one view for each type.</summary>
sealed class InboxMessageContentDisplay : UiNode
{
    readonly Dictionary<InboxMessageType, ASpecificInboxMessageContentDisplay> views = [];
    readonly Panel sheet = new() { Style = Plates.Tray };
    readonly InboxContentInfoText infoText = new();
    ASpecificInboxMessageContentDisplay? current;
    bool hasFailed;

    public InboxMessageContentDisplay() => Children = [sheet, infoText];

    public void UpdateInfoText(bool areMessagesAvailable, bool isSelected)
    {
        infoText.UpdateInfoText(areMessagesAvailable, isSelected);
        // Must follow the normal update, which has just set the text and perhaps hidden it.
        if (hasFailed) infoText.ShowFailure();
        sheet.Active = areMessagesAvailable;
        sheet.Style = isSelected ? Plates.Card with { Colors = Palette.White } : Plates.Tray;
    }

    /// <param name="title">Null shows none.</param>
    public void DisplayMessageContent(InboxMessageTitleParam? title)
    {
        // Hiding also makes the old view forget its request, so an answer still on its way cannot
        // bring it back.
        current?.HideMessageContent();
        hasFailed = false;
        if (title is null) return;
        if (Get<IInboxService>().TryGetMessageTypeAdditionalData(title.MessageType, out var data))
        {
            InBackground(() => DisplayAsync(title, data));
            return;
        }
        ShowFailure();
        Log.Error<InboxMessageContentDisplay>(
            $"Could not get additional data for inbox message type {title.MessageType}");
    }

    async Task DisplayAsync(InboxMessageTitleParam title, InboxMessageTypeAdditionalData data)
    {
        // The view is created on the first message of its type and stays a child from then on.
        if (!views.TryGetValue(title.MessageType, out var view))
            view = views[title.MessageType] = Add(data.ContentDisplayReference());
        current = view;
        try
        {
            await view.DisplayMessageContentAsync(title);
        }
        catch (Exception) when (view.LastRequestedMessageId == title.MessageId)
        {
            // Reached only if this message is still the wanted one. When an earlier read fails
            // after another letter was chosen, the exception passes on without touching what is
            // shown.
            ShowFailure();
            throw;
        }
    }

    /// <summary>It stays until something else is selected, whatever letters come meanwhile.</summary>
    void ShowFailure()
    {
        hasFailed = true;
        infoText.ShowFailure();
    }
}
