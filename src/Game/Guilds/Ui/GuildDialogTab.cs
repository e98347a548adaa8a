/*
 * Defines the guild dialog's tabs and two of their pages. A GuildDialogTab ties a tab type to a
 * factory for its page, and pages share the spacing of GuildTabContent. The pages refresh
 * themselves in OnEnabled, so reopening a tab brings them up to date.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Ui.Forms;
using Kestrel.Tidewood.Game.Guilds.Ui.Members;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

sealed class GuildDialogTab : Tab
{
    public GuildDialogTab(GuildDialogTabType tabType, string icon, string name, Func<GuildTabContent> create)
        : base(icon, new Localizer(name))
    {
        TabType = tabType;
        Page = create;
    }

    /// <summary>
    /// GuildDialog finds tabs by this value and takes the first match, so it must be unique within
    /// the dialog.
    /// </summary>
    public GuildDialogTabType TabType { get; }
}

/// <summary>A page. It is enabled whenever its tab is opened.</summary>
abstract class GuildTabContent : Column
{
    protected GuildTabContent() => Spacing = 18;
}

/// <summary>The own guild's card and members, and for those who may invite others, how that is done.</summary>
sealed class GuildInfoContent : GuildTabContent
{
    readonly Localizer howToInvite = new("guildDialog.howToInvite")
    {
        Style = TextStyles.Note with { Align = TextAlign.Center },
    };

    public GuildInfoContent() => Children =
    [
        new GuildInfoWidget { ShowsOwnGuild = true },
        new GuildMemberListScrollerController { ShowsOwnGuild = true, Grow = 1 },
        howToInvite,
    ];

    protected override void OnEnabled()
    {
        // A change of role can grant or take the right to invite while the page is open.
        Listen<GuildMemberUpdatedEvent>(_ => ShowHint());
        ShowHint();
    }

    void ShowHint() =>
        howToInvite.Active = Get<IGuildMemberManagement>().CanPlayerPerformAction(GuildAction.InvitePlayer);
}

sealed class GuildCreateContent : GuildTabContent
{
    readonly GuildForm form = new() { Grow = 1 };
    /// <summary>
    /// False only until the first opening, which uses the form as built; each later one reloads it.
    /// </summary>
    bool wasOpened;

    public GuildCreateContent() => Children = [form];

    protected override void OnEnabled()
    {
        if (wasOpened) form.Reload();
        wasOpened = true;
    }
}
