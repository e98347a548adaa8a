using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Ui.Members;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

/// <summary>What anybody may know of a guild: its card and its members.</summary>
sealed class GuildProfileDialog : View<bool>, IProfileDialog
{
    readonly GuildInfoWidget card = new() { Active = false };
    readonly GuildMemberListScrollerController members = new() { Grow = 1, Active = false };
    long guildId;

    public GuildProfileDialog()
    {
        card.OnGuildJoined += CompleteWithDefault;
        Add(new DialogFrame
        {
            Width = 1620, Height = 930, Icon = "guild", Title = new Localizer("guildDialog.profile"),
            Children = [card, members],
        });
    }

    /// <summary>Shown from the start, for a guild that the server doesn't know.</summary>
    public GuildPublicInfoResponse? Sample { get; init; }

    public async Task ShowProfileAsync(long id)
    {
        guildId = id;
        members.ScrollToStart();
        // The player may give up while the answer is on its way.
        await await Task.WhenAny(LoadAsync(), Ended);
        await Ended;
    }

    protected override void OnCreated()
    {
        if (Sample is not null) Show(Sample);
    }

    /// <summary>The guild may invite the player, or answer an application: that changes what the card offers.</summary>
    protected override void OnEnabled() => Listen<InboxMessagePushedEvent>(_ => InBackground(LoadAsync));

    async Task LoadAsync()
    {
        var info = await Get<IGuildManagement>().GetPublicGuildInfoAsync(guildId);
        if (!Ended.IsCompleted) Show(info);
    }

    void Show(GuildPublicInfoResponse info)
    {
        card.Active = members.Active = true;
        card.ShowGuildInfo(info.Guild);
        members.ShowOtherGuildInformation(info.GuildMember);
    }
}
