using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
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

    public GuildDialogTabType TabType { get; }
}

/// <summary>A page. It is enabled whenever its tab is opened.</summary>
abstract class GuildTabContent : Column
{
    protected GuildTabContent() => Spacing = 18;
}

/// <summary>The own guild's card and members.</summary>
sealed class GuildInfoContent : GuildTabContent
{
    public GuildInfoContent() => Children =
    [
        new GuildInfoWidget { ShowsOwnGuild = true },
        new GuildMemberListScrollerController { ShowsOwnGuild = true, Grow = 1 },
    ];
}

sealed class GuildCreateContent : GuildTabContent
{
    readonly GuildForm form = new() { Grow = 1 };
    bool wasOpened;

    public GuildCreateContent() => Children = [form];

    protected override void OnEnabled()
    {
        if (wasOpened) form.Reload();
        wasOpened = true;
    }
}
