/*
 * Shows the guild's inbox as a scrolling list, with the member count below it. Enabling the tab
 * fills the list, and each inbox event fills it again. The entries come from what the client last
 * heard, without a request from here, and GuildInboxDataFactory sorts them and adds the player's
 * rights.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Invitations;

/// <summary>Who has applied to the guild and whom it has invited, as the guild service last heard.</summary>
sealed class GuildInboxContent : GuildTabContent
{
    readonly RecyclingList<GuildInboxData, GuildInboxCellView> list = new() { Padding = 18, Spacing = 12 };

    /// <summary>
    /// Shares the tray with the list and is only active while the list is empty.
    /// </summary>
    readonly Column noMessages = new()
    {
        Gather = Align.Center, Spacing = 18, TextStyle = TextStyles.Soft,
        Children = [new IconView("inbox", 150), new ReplaceGuildNameText("guildInbox.empty")],
    };

    public GuildInboxContent() => Children =
    [
        new Panel { Style = Plates.Tray, Grow = 1, Children = [list, noMessages] },
        new Row
        {
            Spacing = 12, Gather = Align.Center,
            Children =
            [
                new IconView("friends", 45), new Localizer("guildDialog.members") { Style = TextStyles.Soft },
                new GuildMemberDisplay(),
            ],
        },
    ];

    protected override void OnEnabled()
    {
        // The list goes back to the top here and not in ShowCurrentInboxContent, which also runs
        // while the player is scrolling.
        list.ScrollShare = 0;
        Listen<GuildInboxUpdatedEvent>(_ => ShowCurrentInboxContent());
        // The event only tells of later changes, so what is already known must be shown by hand.
        ShowCurrentInboxContent();
    }

    /// <summary>The list keeps its place, as each entry that is marked as seen comes through here.</summary>
    void ShowCurrentInboxContent()
    {
        // An inbox that hasn't been heard of yet looks the same as an empty one: no entries, and
        // the message in their place.
        list.Items = Get<IGuildInboxManagement>().TryGetLastKnownGuildInboxContent(out var invitations)
            ? new GuildInboxDataFactory(Get<IGuildMemberManagement>()).GetGuildInboxDataList(invitations)
            : [];
        noMessages.Active = list.Items.Count == 0;
    }
}
