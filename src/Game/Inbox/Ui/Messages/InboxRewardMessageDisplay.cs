/*
 * Offers claiming and deleting for one message and builds the reward grid and scroll indicator
 * that its view places elsewhere. UpdateRewardDisplay sets the message id and fills the grid.
 * ShowButtons then derives the button states from the inbox service's title for that id, and runs
 * again on enabling and on inbox events. ClaimAsync sends the request and drops the reward
 * pellets, leaving the buttons to ShowButtons.
 */
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.InboxMessageAttachmentStateType;

namespace Kestrel.Tidewood.Game.Inbox.Ui.Messages;

/// <summary>The buttons to claim and delete a message. Its view places the rewards and the arrow to them.</summary>
sealed class InboxRewardMessageDisplay : Row
{
    const float ScrollSeconds = .1f;

    readonly Grid rows = new() { Columns = 2, Spacing = new(18, 9) };
    readonly Button claim;
    readonly DeleteMessageButton delete;
    readonly Button claimed = new()
    {
        Icon = "yes", Label = new Localizer("inbox.claimed"), MinWidth = 270, IsAvailable = false,
    };
    /// <summary>
    /// The message that the buttons act on. The delete button reads it through its delegate and
    /// ClaimAsync reads it when pressed.
    /// </summary>
    long messageId;

    public InboxRewardMessageDisplay(ScrollArea scroll)
    {
        Rewards = new Panel { Style = Plates.Tray, Padding = new(24, 18), BlocksPointer = false, Children = [rows] };
        // Below the text, where the row of buttons is empty.
        Indicator = new(scroll, atEnd: true) { AlignX = Align.Start, Margin = new(60, 0, 0, -66) };
        Indicator.SetTarget(Rewards);
        // Moves linearly from the current scroll position to Overflow within ScrollSeconds, and
        // hands back Ended so that the caller can wait for the motion.
        Indicator.SetClickCallback(() =>
            Tween.Value(this, scroll.Scroll, scroll.Overflow, ScrollSeconds, at => scroll.Scroll = at, Ease.Linear)
                .Ended);
        delete = new(() => messageId);
        claim = new()
        {
            Icon = "gift", Label = new Localizer("inbox.claim"), Colors = Palette.Orange, MinWidth = 270,
            ActionAsync = ClaimAsync, Components = [Shortcut.MainButton()],
        };
        claimed.Refused = () => Say(claimed, "inbox.alreadyClaimed");
        Spacing = 21;
        Children = [delete, claim, claimed];
    }

    public UiNode Rewards { get; }
    public RewardCollectableInScrollRectIndicator Indicator { get; }

    public void UpdateRewardDisplay(InboxMessageTitleParam title, IReadOnlyList<ItemParam> attachments)
    {
        // Must be set before ShowButtons, which looks up the state by this id.
        messageId = title.MessageId;
        // Both conditions count: a title that reports attachments still hides the tray when the
        // list is empty.
        Rewards.Active = title.AttachmentState != NoAttachments && attachments.Count > 0;
        // The grid is rebuilt for each call; without this the previous message's items would stay
        // in front of the new ones.
        rows.DestroyChildren();
        foreach (var item in attachments)
            rows.Add(new ItemTransactionDisplay(item.ToItemTransaction(), 78) { AlignX = Align.Start });
        ShowButtons();
    }

    /// <summary>The buttons follow the shown message's title, whichever message a late answer is for.</summary>
    protected override void OnEnabled()
    {
        // Catches up with inbox changes from before the listeners below are registered.
        ShowButtons();
        Listen<InboxUpdatedEvent>(_ => ShowButtons());
        Listen<InboxInfoReceivedEvent>(_ => ShowButtons());
    }

    void ShowButtons()
    {
        // The state comes from the service and not from the title last passed in, so a finished
        // claim shows up. With ContainsAttachments, claim and indicator show and delete is
        // unavailable; with CollectedAttachments, claimed shows and delete is available. A title
        // that isn't found gives null, which equals neither state: both claim buttons hide and
        // delete stays available.
        var state = Get<IInboxService>().FindTitle(messageId)?.AttachmentState;
        claim.Active = state == ContainsAttachments;
        claimed.Active = state == CollectedAttachments;
        delete.IsAvailable = !claim.Active;
        Indicator.ShouldShowIndicator(claim.Active);
    }

    async Task ClaimAsync()
    {
        // Taken before the request, because an inbox event during the wait can hide the claim
        // button through ShowButtons.
        var start = claim.WindowBounds.Center;
        try
        {
            var changes = await Get<IInboxService>().ClaimMessageAttachmentsAsync(messageId);
            Get<IAudioService>().Play("collect");
            Get<IFlyingRewardPelletService>().DropPellets(changes.Select(change => change.ToItemTransaction()), start);
        }
        catch (Exception trouble) when (trouble.IsRequestFailure())
        {
            Say(claim, "refusals.other");
            // The text tells the player, and rethrowing still lets whoever runs the action see
            // that it failed.
            throw;
        }
    }

    void Say(UiNode at, string key) => Get<IFloatingTextService>().ShowText(at, LocalizerParams.CreateText(key));
}
