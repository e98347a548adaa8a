using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Invitations;

/// <summary>Counts what is new in the guild's inbox at its object's corner, for those who may see it.</summary>
public sealed class GuildInboxBadge : Component
{
    readonly CountBadge badge = new();

    protected override void OnCreated() => Object.Add(badge);

    protected override void OnEnabled()
    {
        Listen<GuildUpdatedEvent>(_ => CheckBadgeStatus());
        Listen<GuildInboxUpdatedEvent>(_ => CheckBadgeStatus());
        Listen<GuildMemberUpdatedEvent>(_ => CheckBadgeStatus());
        CheckBadgeStatus();
    }

    void CheckBadgeStatus()
    {
        var guilds = Get<IGuildService>();
        var maySee = guilds.IsPlayerInGuild && guilds.CanPlayerPerformAction(GuildAction.ViewGuildInbox);
        badge.Count = guilds.GetMarkedInboxContentCount();
        badge.Active = maySee && badge.Count > 0;
    }
}
