using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Notifications.Schedulers;

/// <summary>Tells of the player's own absence.</summary>
abstract class AbsenceNotificationScheduler(Toolbox tools, string textKey) : LocalNotificationScheduler(tools, textKey)
{
    protected bool IsGuildLeader => Get<IGuildMemberManagement>()
            .TryGetMemberInfoById(Get<IPlayerService>().PlayerId.Current, out var member)
        && member.Role == GuildRoleType.Leader;
}

sealed class GuildLeaderInactiveNotificationScheduler(Toolbox tools, int timerInSeconds)
    : AbsenceNotificationScheduler(tools, "reminders.guildLeader")
{
    protected override void Schedule()
    {
        if (IsGuildLeader) Notify(timerInSeconds);
    }
}

sealed class PlayerMissedNotificationScheduler(Toolbox tools, int timerInSeconds)
    : AbsenceNotificationScheduler(tools, "reminders.missed")
{
    public bool DoNotSendIfPlayerIsGuildLeader { get; init; }

    protected override void Schedule()
    {
        if (!(DoNotSendIfPlayerIsGuildLeader && IsGuildLeader)) Notify(timerInSeconds);
    }
}

/// <summary>For beginners who never paid: shortly before a server may clear their island away.</summary>
sealed class DeletionWarningNotificationScheduler(Toolbox tools)
    : AbsenceNotificationScheduler(tools, "reminders.longAway")
{
    const int LastLevelToShowNotification = 11, SecondsUntilDeletion = 15_897_600, NotificationOffsetSeconds = 172_800;

    protected override void Schedule()
    {
        var player = Get<IPlayerService>();
        if (player.PlayerLevel.Current <= LastLevelToShowNotification && !player.IsPlayerPayUser)
            Notify(SecondsUntilDeletion - NotificationOffsetSeconds);
    }
}
