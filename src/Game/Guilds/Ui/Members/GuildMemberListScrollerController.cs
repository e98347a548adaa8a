using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Members;

/// <summary>The members of the player's guild, kept up to date, or those of another guild.</summary>
sealed class GuildMemberListScrollerController : Panel
{
    /// <summary>Seconds after which the own guild is asked for again: no push tells who comes and goes.</summary>
    const double UpdateInterval = 10;

    readonly RecyclingList<GuildMemberEntryData, GuildMemberCellView> list = new() { Padding = 18, Spacing = 12 };

    VisitPlayerContextPanel? visitPanel;

    public GuildMemberListScrollerController()
    {
        Style = Plates.Tray;
        Children = [list];
    }

    public bool ShowsOwnGuild { get; init; }

    public void ShowOtherGuildInformation(IEnumerable<PublicGuildMemberParam> members) =>
        list.Items = new GuildMemberEntryDataFactory(Stage.Tools).GetOtherGuildMemberListEntries(members);

    public void ScrollToStart() => list.ScrollShare = 0;

    public void AllowScrolling(bool isAllowed) => list.CanScroll = isAllowed;

    protected override void OnEnabled()
    {
        if (!ShowsOwnGuild) return;
        ShowOwnGuildInformation();
        // Whoever needs help is in sight. The server's order stays.
        var asking = list.Items.TakeWhile(member => !member.HasOpenHelpRequest).Count();
        if (asking < list.Items.Count) _ = list.JumpToAsync(asking, at: .5f);
        Listen<GuildMemberUpdatedEvent>(_ => ShowOwnGuildInformation());
        Listen<OrderHelpInfoUpdatedEvent>(_ => ShowOwnGuildInformation());
        Listen<GuildUpdatedEvent>(_ => AskForNewcomers());
        AskForNewcomers();
        InBackground(() => Stage.Loop.KeepAskingAsync<GuildMemberListScrollerController>(
            UpdateInterval, Get<IGuildService>().GetGuildInfoAsync, UntilDisabled));
    }

    protected override void OnDisabled() => visitPanel?.ForceClose();

    /// <summary>The news come at any time, so the list stays where the player is about to press.</summary>
    void ShowOwnGuildInformation()
    {
        list.Items = new GuildMemberEntryDataFactory(Stage.Tools).GetOwnMemberListEntries(OpenVisitPanel);
        InBackground(MarkRequestsAsSeenAsync);
    }

    /// <summary>Until then they have a badge, and new ones a notice.</summary>
    async Task MarkRequestsAsSeenAsync()
    {
        await Stage.Loop.Until(() => IsInSight, UntilDisabled);
        Get<IGuildHelpService>().MarkRequestsAsSeen();
    }

    /// <summary>When somebody joins, the server pushes only the new count.</summary>
    void AskForNewcomers()
    {
        var guilds = Get<IGuildService>();
        if (guilds.CurrentGuild?.MemberCount > Get<IGuildMemberManagement>().GetCurrentGuildMembers().Count)
            InBackground(guilds.GetGuildInfoAsync);
    }

    /// <summary>It catches presses all over the dialog, so a second one on the badge closes it, too.</summary>
    void OpenVisitPanel(long playerId, UiNode badge)
    {
        visitPanel ??= FindAbove<View>()!.Add(new VisitPlayerContextPanel());
        AllowScrolling(false);
        visitPanel.Setup(playerId, badge, onForceClosed: () => AllowScrolling(true));
    }
}
