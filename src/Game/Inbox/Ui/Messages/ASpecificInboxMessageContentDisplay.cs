/*
 * Lays out an opened letter and controls when its content may appear. DisplayMessageContentAsync
 * notes the wanted id, has the subclass read the message, drops the answer if something else is
 * wanted by then, and otherwise fills the head, then the body, and makes the view visible. The
 * generic class below supplies the reading and a typed Show, and the reward class adds attachments
 * under the body. One view serves all letters of its type in turn, so each filling must overwrite
 * what the last one left.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Ui.Messages;

/// <summary>The view of one type of message: a head with picture, title and date, a body, and buttons below.</summary>
abstract class ASpecificInboxMessageContentDisplay : Column
{
    protected ASpecificInboxMessageContentDisplay()
    {
        // Invisible until a message has been filled in, so an empty sheet is never seen during the
        // first read.
        Active = false;
        Padding = new(33, 27);
        Spacing = 18;
        Picture = new() { Style = Plates.Stage, Width = 114, Height = 114, Children = [Icon] };
        Body = new() { Spacing = 18, Padding = new(6, 6, 6, 12), Children = [Description] };
        Scroll = new() { Content = Body };
        var heading = new Column { Grow = 1, Gather = Align.Center, Children = [Title, Date] };
        Children =
        [
            new Row { Height = 114, Spacing = 24, Children = [Picture, heading] },
            new UiNode { Grow = 1, Children = [Scroll] },
            Buttons,
        ];
    }

    /// <summary>The message that it is to show; 0 for none. An answer for another one is dropped.</summary>
    public long LastRequestedMessageId { get; private set; }

    /// <summary>The message that it was last filled with. The buttons act on this one.</summary>
    protected long ShownMessageId { get; private set; }

    protected Panel Picture { get; }
    protected IconView Icon { get; } = new(size: 93);

    protected InboxTitleDisplay Title { get; } =
        new() { Style = TextStyles.Heading with { Size = 38, Align = TextAlign.Left }, MaxLines = 1 };

    protected Localizer Date { get; } = new() { Style = TextStyles.Small with { Size = 24, Align = TextAlign.Left } };

    protected Localizer Description { get; } =
        new() { Style = TextStyles.Body with { Size = 29, Align = TextAlign.Left } };

    protected Column Body { get; }
    protected ScrollArea Scroll { get; }
    protected Row Buttons { get; } = new() { Height = 78, Spacing = 21, Gather = Align.End };

    public async Task DisplayMessageContentAsync(InboxMessageTitleParam title)
    {
        // Noted before the await, so that a later call can overrule this one while it waits.
        LastRequestedMessageId = title.MessageId;
        // A letter that was filled in last is shown again without another read.
        if (ShownMessageId != title.MessageId)
        {
            var message = await ReadInboxMessageAsync(title);
            // Three reasons to drop the answer: there is none, another letter was requested or the
            // view hidden meanwhile, or the view is gone.
            if (message is null || LastRequestedMessageId != title.MessageId || IsDestroyed) return;

            // With 0 here, a failed filling is not taken for a finished one, and selecting the
            // letter again reads it anew.
            ShownMessageId = 0; // Filling may fail halfway.
            ShowHead(message.Title);
            UpdateContentDisplay(message);
            ShownMessageId = title.MessageId;
            Scroll.ScrollShare = 0;
        }

        Active = true;
    }

    public void HideMessageContent()
    {
        // Only the request is forgotten. ShownMessageId stays, so returning to the same letter
        // needs no read.
        LastRequestedMessageId = 0;
        Active = false;
    }

    /// <summary>
    /// Null means that there is nothing to show, and the view then stays as it was.
    /// </summary>
    protected abstract Task<IInboxMessage?> ReadInboxMessageAsync(InboxMessageTitleParam title);

    /// <summary>Picture, title, date and description already are those of the message's type.</summary>
    protected abstract void UpdateContentDisplay(IInboxMessage message);

    void ShowHead(InboxMessageTitleParam title)
    {
        Title.UpdateTitleDisplay(title);
        Date.Shows = LocalizerParams.CreateDate(title.CreationTime);
        if (!Get<IInboxService>().TryGetMessageTypeAdditionalData(title.MessageType, out var data)) return;

        Icon.Icon = data.Icon;
        // A default text: UpdateContentDisplay runs after this and may replace it.
        Description.Shows = LocalizerParams.CreateText(data.DescriptionLocalizationKey);
    }
}

/// <summary>Reads its messages as one class, which marks them read.</summary>
abstract class AMessageContentDisplay<TMessage>(Func<InboxMessageTitleParam, InboxMessageBodyParam, TMessage> create)
    : ASpecificInboxMessageContentDisplay where TMessage : class, IInboxMessage
{
    /// <summary>
    /// The create function builds the TMessage from title and body, which lets one generic class
    /// serve many message types.
    /// </summary>
    protected override async Task<IInboxMessage?> ReadInboxMessageAsync(InboxMessageTitleParam title) =>
        await Get<IInboxService>().ReadInboxMessageAsync(title.MessageId, noUpdateOnReadStatus: false, create);

    /// <summary>
    /// The cast holds because ReadInboxMessageAsync above yields only TMessage. A subclass that
    /// overrides the reading must keep to that class.
    /// </summary>
    protected override void UpdateContentDisplay(IInboxMessage message) => Show((TMessage)message);

    /// <summary>
    /// Empty for letters whose head and description already say everything.
    /// </summary>
    protected virtual void Show(TMessage message) { }
}

/// <summary>A view that ends with the reward block. It is hidden during a read, and so are its buttons.</summary>
abstract class ARewardMessageContentDisplay<TMessage> : AMessageContentDisplay<TMessage>
    where TMessage : class, IRewardInboxMessage
{
    readonly InboxRewardMessageDisplay rewardDisplay;

    protected ARewardMessageContentDisplay(Func<InboxMessageTitleParam, InboxMessageBodyParam, TMessage> create)
        : base(create)
    {
        rewardDisplay = Buttons.Add(new InboxRewardMessageDisplay(Scroll));
        // The parent exists because the base constructor has already placed Scroll in a node. The
        // indicator goes beside the scroll area, not into Body, so it does not scroll away with
        // the content.
        Scroll.Parent!.Add(rewardDisplay.Indicator);
        Body.Add(rewardDisplay.Rewards);
    }

    protected override void UpdateContentDisplay(IInboxMessage message)
    {
        // The subclass's Show runs first, through the base, and the rewards are filled after it.
        base.UpdateContentDisplay(message);
        rewardDisplay.UpdateRewardDisplay(message.Title, ((TMessage)message).Attachments);
    }

    protected T AddAboveRewards<T>(T node) where T : UiNode
    {
        // The index is read at each call, so nodes keep the order of the calls: adding A and then
        // B gives A, B, rewards.
        Body.Insert(rewardDisplay.Rewards.SiblingIndex, node);
        return node;
    }
}
