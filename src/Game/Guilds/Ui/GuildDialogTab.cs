using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Ui.Forms;
using Kestrel.Tidewood.Game.Guilds.Ui.Members;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

sealed class GuildDialogTab : Tab
{
    GuildTabContent? content;

    public GuildDialogTab(GuildDialogTabType tabType, string icon, string name, Func<GuildTabContent> create)
        : base(icon, new Localizer(name))
    {
        TabType = tabType;
        Page = () => content = create();
        ValueChanged += isOn =>
        {
            if (!isOn) content?.OnTabClosed();
        };
    }

    public GuildDialogTabType TabType { get; }
}

/// <summary>A page that starts anew when its tab is opened, but not when a dialog in front of it closes.</summary>
abstract class GuildTabContent : Column
{
    protected GuildTabContent() => Spacing = 18;

    public bool IsOpen { get; private set; }

    public void OnTabClosed() => IsOpen = false;

    protected override void OnEnabled()
    {
        if (IsOpen) return;
        IsOpen = true;
        OnTabOpened();
    }

    protected virtual void OnTabOpened() { }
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

    protected override void OnTabOpened()
    {
        if (wasOpened) form.Reload();
        wasOpened = true;
    }
}
