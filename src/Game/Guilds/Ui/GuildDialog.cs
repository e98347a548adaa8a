/*
 * Hosts the guild tabs and decides which are visible and which one is open. Requests from the
 * constructor, from ShowGuildDialogAsync and from the tab switch event all end in ShowTab, which
 * resolves Automatic to a real tab. Guild events recompute visibility from the current guild and
 * role, and shownGuild tells a change of guild from a mere update of the same one.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Ui.Invitations;
using Kestrel.Tidewood.Game.Guilds.Ui.Members;
using Kestrel.Tidewood.Game.Guilds.Ui.Search;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

/// <summary>The frame of all that concerns membership. Which tabs it has follows the player's guild and role.</summary>
public sealed class GuildDialog : View<bool>
{
    /// <summary>
    /// Pages are given as factories, not instances. A type without an entry here can't be opened:
    /// ShowTab logs an error and leaves the selection alone.
    /// </summary>
    readonly GuildDialogTab[] availableTabs =
    [
        new(GuildDialogTabType.Info, "shield", "guildDialog.info", () => new GuildInfoContent()),
        new(GuildDialogTabType.Inbox, "mail", "guildDialog.inbox", () => new GuildInboxContent())
        {
            Components = [new GuildInboxBadge()],
        },
        new(GuildDialogTabType.Search, "search", "guildDialog.search", () => new GuildSearchContent()),
        new(GuildDialogTabType.Create, "flag", "guildDialog.create", () => new GuildCreateContent()),
    ];

    readonly GuildDialogTabType preselectedTab;
    /// <summary>
    /// Id of the guild the tabs were last arranged for; null stands for no guild.
    /// </summary>
    long? shownGuild;

    public GuildDialog(GuildDialogTabType preselectedTab = GuildDialogTabType.Automatic) =>
        this.preselectedTab = preselectedTab;

    /// <summary>
    /// First throws while no tab is on, so read this only after one has been selected.
    /// </summary>
    public GuildDialogTabType OpenTab => availableTabs.First(tab => tab.IsOn).TabType;

    IGuildService Guilds => Get<IGuildService>();

    /// <summary>Brings the open dialog to a tab. Ends when the dialog closes.</summary>
    public Task ShowGuildDialogAsync(GuildDialogTabType tab)
    {
        UpdateVisibilityForAllTabs();
        ShowTab(tab);
        return Ended;
    }

    public override void OnEscape()
    {
        // An open player panel takes the first Escape; the dialog itself reacts to the next.
        if (Find<VisitPlayerContextPanel>() is { } panel) panel.ForceClose();
        else base.OnEscape();
    }

    protected override void OnCreated()
    {
        var tabs = new Tabs(availableTabs) { Grow = 1 };
        shownGuild = Guilds.CurrentGuild?.GuildId;
        // The task is dropped on purpose: it ends only with the dialog, and the tab is already
        // chosen when the call returns.
        ShowGuildDialogAsync(preselectedTab);
        Add(new DialogFrame
        {
            Width = 1620, Height = 948, Icon = "guild", Title = new Localizer("guildDialog.title"), Children = [tabs],
        });
    }

    protected override void OnEnabled()
    {
        Listen<GuildUpdatedEvent>(_ => OnGuildUpdated());
        Listen<GuildDialogTabSwitchRequestedEvent>(request => ShowTab(request.TabToOpen));
        Listen<GuildMemberUpdatedEvent>(_ => OnRolesChanged());
    }

    /// <summary>Whoever stays in the guild also stays where they are in the dialog.</summary>
    void OnGuildUpdated()
    {
        // Leaving guild 7 compares 7 with null, so the tabs are rearranged and Automatic leads to
        // Search. A new description for guild 7 compares equal and moves nothing.
        if (shownGuild == Guilds.CurrentGuild?.GuildId) return;
        shownGuild = Guilds.CurrentGuild?.GuildId;
        ShowGuildDialogAsync(GuildDialogTabType.Automatic);
    }

    void OnRolesChanged()
    {
        // The inbox is the one tab whose visibility hangs on a permission, so the others need no
        // check here.
        var inbox = availableTabs.First(tab => tab.TabType == GuildDialogTabType.Inbox);
        inbox.UpdateTabVisibility(IsVisible(inbox.TabType));
        // Runs after the visibility update: a player who loses the right while reading the inbox
        // is moved on, not left on a hidden tab.
        if (inbox is { IsOn: true, Active: false }) ShowTab(GuildDialogTabType.Automatic);
    }

    void ShowTab(GuildDialogTabType requested)
    {
        var type = GetTabToSelect(requested);
        if (Array.Find(availableTabs, tab => tab.TabType == type) is { } found) found.SelectTab();
        else Log.Error<GuildDialog>($"Could not find tab {type} in available tabs");
    }

    /// <summary>
    /// Never returns Automatic, which has no entry among the tabs.
    /// </summary>
    GuildDialogTabType GetTabToSelect(GuildDialogTabType requested) =>
        requested != GuildDialogTabType.Automatic ? requested
        : Guilds.IsPlayerInGuild ? GuildDialogTabType.Info
        : GuildDialogTabType.Search;

    void UpdateVisibilityForAllTabs()
    {
        foreach (var tab in availableTabs)
            if (!Enum.IsDefined(tab.TabType))
                Log.Error<GuildDialog>($"Tried to update tab visibility for unknown tab type {tab.TabType}");
            else if (tab.TabType != GuildDialogTabType.Automatic) tab.UpdateTabVisibility(IsVisible(tab.TabType));
    }

    bool IsVisible(GuildDialogTabType type) => type switch
    {
        GuildDialogTabType.Create => !Guilds.IsPlayerInGuild,
        GuildDialogTabType.Info => Guilds.IsPlayerInGuild,
        GuildDialogTabType.Inbox => Guilds.IsPlayerInGuild
            && Get<IGuildMemberManagement>().CanPlayerPerformAction(GuildAction.ViewGuildInbox),
        _ => true,
    };
}
