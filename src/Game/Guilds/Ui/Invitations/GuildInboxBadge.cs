using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Membership;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Invitations;

/// <summary>Counts what is new in the guild's inbox at its object's corner, for those who may see it.</summary>
/// <remarks>On what opens the whole guild, it also counts the members who want help.</remarks>
public sealed class GuildInboxBadge : Component
{
    readonly CountBadge badge = new();

    public bool CountsHelpRequests { get; init; }

    protected override void OnCreated() => Object.Add(badge);

    protected override void OnEnabled()
    {
        Listen<GuildUpdatedEvent>(_ => CheckBadgeStatus());
        Listen<GuildInboxUpdatedEvent>(_ => CheckBadgeStatus());
        Listen<GuildMemberUpdatedEvent>(_ => CheckBadgeStatus());
        Watch(Get<IGuildHelpService>().NewRequests, _ => CheckBadgeStatus());
    }

    void CheckBadgeStatus()
    {
        var guilds = Get<IGuildService>();
        var maySee = guilds.IsPlayerInGuild
            && Get<IGuildMemberManagement>().CanPlayerPerformAction(GuildAction.ViewGuildInbox);
        badge.Count = (maySee ? Get<IGuildInboxManagement>().GetMarkedInboxContentCount() : 0)
            + (CountsHelpRequests ? Get<IGuildHelpService>().NewRequests.Current.Count : 0);
    }
}
