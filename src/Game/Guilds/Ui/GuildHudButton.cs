/*
 * Shows a HUD button that opens the guild dialog and switches between two pictures. The base class
 * supplies the handshake icon, the constructor puts the emblem beside it, and ShowMembership keeps
 * exactly one of them active, on enabling and after each guild update.
 */
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Emblems;
using Kestrel.Tidewood.Game.Guilds.Ui.Invitations;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

/// <summary>Opens the guild dialog. Members see their guild's emblem on it, officers also what is new.</summary>
sealed class GuildHudButton : HudButton
{
    readonly IconView handshake;
    readonly OwnGuildEmblem emblem = new(75) { AlignY = Align.Start };

    public GuildHudButton() : base("guild", "guildDialog.title")
    {
        // Single throws unless the base constructor has added exactly one IconView as a direct
        // child.
        handshake = Children.OfType<IconView>().Single();
        ActionAsync = () => Get<IGuildService>().OpenGuildDialogAsync(GuildDialogTabType.Automatic);
        // Taking the handshake's index gives the emblem the same place among the children.
        Insert(handshake.SiblingIndex, emblem);
        Add(new GuildInboxBadge { CountsHelpRequests = true });
        Add(new UiElementRegisterer(UiElementType.GuildHudButton));
        Add(new TrackingDialogInteractionWithName(nameof(GuildDialog)));
    }

    protected override void OnEnabled()
    {
        Listen<GuildUpdatedEvent>(_ => ShowMembership());
        ShowMembership();
    }

    void ShowMembership()
    {
        emblem.Active = Get<IGuildService>().IsPlayerInGuild;
        handshake.Active = !emblem.Active;
    }
}
