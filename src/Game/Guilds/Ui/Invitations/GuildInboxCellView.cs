/*
 * Shows one inbox entry in a reusable list cell and sends the player's answer to it. The
 * constructor builds the widgets once, and Fill then writes each new entry into them. Update
 * renews the passed time and adds up how long the badge has been in sight, until MarkAsSeenAsync
 * reports the entry to the inbox service. As the cell may get another entry while that call is
 * under way, shownPlayerId records whose entry is on show now.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Invitations;

/// <summary>An application or invitation. It stops being new once its badge has been in sight for a moment.</summary>
sealed class GuildInboxCellView : ListCell<GuildInboxData>, IUpdated
{
    /// <summary>
    /// Compared with the summed deltas of unbroken sight, not with the total over several glimpses.
    /// </summary>
    const float MarkAsSeenDelay = 2;

    readonly CustomizableProfilePicture picture = new(96);
    readonly LevelDisc level = new(45);
    readonly AlertBadge badge = new(39) { AlignX = Align.Start, Margin = new(-6, -3, 0, 0) };
    readonly PlayerProfileDialogButton profile;
    readonly Localizer name = new() { Style = TextStyles.Heading with { Align = TextAlign.Left }, MaxLines = 1 };
    readonly Localizer status = new() { Style = TextStyles.Body with { Align = TextAlign.Left }, MaxLines = 1 };
    readonly Localizer sender = new() { Style = TextStyles.Note, MaxLines = 1 };
    readonly Label passedTime = new() { Style = TextStyles.Note };
    readonly Button accept, decline, revoke, chat;
    /// <summary>
    /// Compared with the next entry in Fill, and after the wait in MarkAsSeenAsync, to notice that
    /// the cell has moved on to another player.
    /// </summary>
    long shownPlayerId;
    int writtenAt;
    float secondsInSight;
    /// <summary>
    /// Update keeps running while the call is awaited; without this flag it would start another one
    /// on every pass.
    /// </summary>
    bool isMarking;

    public GuildInboxCellView()
    {
        Height = 132;
        profile = new() { AlignY = Align.Center, Children = [picture, level, badge] };
        chat = new() { Icon = "chat", Label = new Localizer("guildInbox.chat"), ActionAsync = OpenChatAsync };
        revoke = AnswerButton("guildInvitation.revoke.yes", Palette.Red, GuildAnswer.GuildRevoke);
        decline = AnswerButton("guildInvitation.declineApplication.yes", Palette.Red, GuildAnswer.GuildDecline);
        accept = AnswerButton("guildInvitation.acceptApplication.yes", Palette.Orange, GuildAnswer.GuildInvite);
        var words = new Column
        {
            Grow = 1, Gather = Align.Center,
            Children = [new Row { Spacing = 21, Children = [name, passedTime, sender] }, status],
        };
        var buttons = new Row { Spacing = 15, AlignY = Align.Center, Children = [chat, revoke, decline, accept] };
        Add(new Panel
        {
            Style = Plates.Card, Padding = new(24, 0),
            Children = [new Row { Spacing = 27, Children = [profile, words, buttons] }],
        });
    }

    public void Update(float delta)
    {
        // A cell with a negative index is skipped, so nothing below reads its Item or looks for a
        // scroll view.
        if (Index < 0) return;
        // The timestamp is a whole number, so the text is only localized again when the clock has
        // moved on, not on every pass.
        if (writtenAt != Get<ITimeService>().CurrentUtcTimestampInt) WritePassedTime();
        if (!badge.Active || isMarking) return;
        // Partly hidden counts as out of sight. A badge seen for 1.5 and then scrolled over the
        // edge starts again from 0 and needs the full 2.
        secondsInSight = badge.IsFullyInsideUiRect(FindAbove<ScrollView>()!) ? secondsInSight + delta : 0;
        if (secondsInSight >= MarkAsSeenDelay) InBackground(MarkAsSeenAsync);
    }

    /// <summary>
    /// Entries are told apart by player, so a fresh record about the same player still counts as
    /// the same entry.
    /// </summary>
    protected override object IdentityOf(GuildInboxData entry) => entry.Invitation.PlayerId;

    protected override void Fill(GuildInboxData entry)
    {
        var invitation = entry.Invitation;
        // The inbox is filled again after each update. Time already gathered for the same player
        // is kept, and only another player's entry starts from zero.
        if (invitation.PlayerId != shownPlayerId) secondsInSight = 0;
        shownPlayerId = invitation.PlayerId;
        picture.Setup(invitation.PlayerVisual);
        profile.SetPlayerId(invitation.PlayerId);
        level.Level = invitation.PlayerLevel;
        name.Shows = PlayerNames.ToText(invitation.PlayerName);
        status.Shows = entry.StatusLocalizerParams;
        sender.Shows = CreateText("guildInbox.inviter", PlayerNames.ToText(invitation.InviterName));
        // Entries without an inviter carry an empty name, and the line would then have nobody to
        // mention.
        sender.Active = invitation.InviterName != "";
        WritePassedTime();
        // Both states are written each time, as the cell may still show the buttons of an earlier
        // entry.
        accept.Active = decline.Active = entry.ShowAcceptButton;
        revoke.Active = entry.ShowRevokeButton;
        chat.Active = entry.ShowChatButton;
        badge.Active = invitation.Marked;
    }

    void WritePassedTime()
    {
        writtenAt = Get<ITimeService>().CurrentUtcTimestampInt;
        passedTime.Text = Get<ILocalizationService>()
            .Localize(CreateDate(Item.Invitation.CreationTime, DateTimeLocalizationType.DateTimePassedSince));
    }

    /// <summary>After a failure the badge stays, and the delay begins again.</summary>
    async Task MarkAsSeenAsync()
    {
        // Kept in a local, since Fill may change shownPlayerId during the wait.
        var playerId = shownPlayerId;
        isMarking = true;
        try
        {
            await Get<IGuildInboxManagement>().MarkInboxContentAsSeen(playerId);
            // If the cell shows somebody else by now, that entry hasn't been seen yet and keeps
            // its badge.
            if (playerId == shownPlayerId) badge.Active = false;
        }
        finally
        {
            // Done after a success too, or the cell could never mark a later entry.
            isMarking = false;
            secondsInSight = 0;
        }
    }

    /// <summary>
    /// The action reads shownPlayerId and Item when it is pressed, not when the button is made, so
    /// buttons created once in the constructor answer for whichever entry the cell holds.
    /// </summary>
    Button AnswerButton(string text, Gradient colors, GuildAnswer answer) => new()
    {
        Label = new Localizer(text), Colors = colors, MinWidth = 225,
        ActionAsync = () => Get<IGuildService>().AnswerApplicationInvitationAsync(
            shownPlayerId, Item.Invitation.PlayerName, Item.Invitation.PlayerLevel, answer),
    };

    Task OpenChatAsync()
    {
        // The chat service and the entry are fetched before the guild dialog is closed, so that
        // the remaining steps don't rely on a cell whose dialog has gone.
        var chats = Get<IChatService>();
        var invitee = Item.Invitation;
        Get<IUiIdentifierService>().TryForceCloseDialog(UiIdentifier.Of<GuildDialog>());
        return chats.OpenChatPanelAsync(
            chats.AddNewChatRoom(invitee.PlayerId, invitee.PlayerName, new(invitee.PlayerVisual)));
    }
}
