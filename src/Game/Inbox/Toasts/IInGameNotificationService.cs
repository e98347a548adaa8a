using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Events.CruiseShip;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Toasts;

/// <summary>Toasts: short notices that slide in at the top of the window, one at a time.</summary>
public interface IInGameNotificationService
{
    void ShowChatNotification(IChatService chatService, ChatUpdateResponse update);

    /// <summary>A guild mate wants help with a crate.</summary>
    void ShowHelpRequestNotification(GuildMemberParam asker);

    void ShowAchievementNotification(AchievementParam achievement);

    void ShowFinishedSeasonFestivalTaskNotification(SeasonFestivalQuestNotificationData data);

    void ShowFinishedProductionNotification(
        LocalizerParams resourceName, LocalizerParams stackAmount, int serverBuildingId, string resourceIcon);

    void ShowFinishedDailyQuestNotification(DailyQuestType quest);

    void ShowCruiseShipQuestNotification(CruiseShipMissionInGameNotificationData data);

    /// <summary>Toasts wait until every holder has resumed them. Pausing twice counts once.</summary>
    /// <param name="holder">Whoever pauses: usually <c>this</c>.</param>
    void PauseNotifications(object holder);

    void ResumeNotifications(object holder);
}

/// <summary>Holds the toasts back while its object is enabled.</summary>
public sealed class PauseInGameNotificationOnEnable : Component
{
    protected override void OnEnabled() => Get<IInGameNotificationService>().PauseNotifications(this);

    protected override void OnDisabled() => Get<IInGameNotificationService>().ResumeNotifications(this);
}
