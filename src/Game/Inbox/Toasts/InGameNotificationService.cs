/*
 * Queues toasts by priority and shows them one at a time. The Show methods wrap their data in a
 * handler and pass it to ScheduleNotification, which inserts it and starts a background loop
 * unless one is running. The loop takes toasts from the front until the queue is empty or the
 * first must wait for a pause, a dialog or quitting. Since it ends rather than polls, whatever
 * lifts such a block has to start it again, as resuming and the layer events do.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.CruiseShip;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Progression.Achievements;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Toasts;

sealed class InGameNotificationService : GameService, IInGameNotificationService
{
    /// <summary>Whatever opens there, toasts make way for it.</summary>
    public static readonly UiStackingCategory[] DialogLayers =
        [UiStackingCategory.Dialog, UiStackingCategory.Connection];

    /// <summary>After this many toasts in a row, the waiting ones are dropped.</summary>
    const int MaxContinuousNotificationsCount = 5;

    /// <summary>Up to this priority, toasts wait while a dialog is open.</summary>
    const InGameNotificationPriority MaxPriorityBehindDialogs = InGameNotificationPriority.Moderate;

    /// <summary>A toast that a dialog has driven away sooner than this was hardly read, and comes once more.</summary>
    const double ReadingSeconds = 2;

    /// <summary>
    /// Highest priority first, and oldest first among equals. The toast on show is not in it.
    /// </summary>
    readonly List<IInGameNotificationHandler> queue = [];
    readonly HashSet<object> pausers = [];
    /// <summary>
    /// True while the loop runs, so that toasts scheduled meanwhile join its queue instead of
    /// starting a second loop.
    /// </summary>
    bool isShowing;

    public bool AreNotificationsPaused => pausers.Count > 0;

    public void ShowChatNotification(IChatService chatService, ChatUpdateResponse update)
    {
        // Muting is checked only here, so muting a room later does not remove toasts already
        // waiting.
        if (!chatService.AreInGameNotificationsMutedForChatRoom(update.ChatRoomId))
            ScheduleNotification(new ChatInGameNotificationHandler(Stage.Tools, chatService, update));
    }

    public void ShowHelpRequestNotification(GuildMemberParam asker) =>
        ScheduleNotification(new HelpRequestInGameNotificationHandler(Stage.Tools, asker));

    public void ShowAchievementNotification(AchievementParam achievement) =>
        ScheduleNotification(new AchievementInGameNotificationHandler(Stage.Tools, achievement));

    public void ShowFinishedSeasonFestivalTaskNotification(SeasonFestivalQuestNotificationData data) =>
        ScheduleNotification(new FinishedSeasonFestivalTaskInGameNotificationHandler(Stage.Tools, data));

    public void ShowFinishedProductionNotification(
        LocalizerParams resourceName, LocalizerParams stackAmount, int serverBuildingId, string resourceIcon) =>
        ScheduleNotification(new ProductionFinishedNotificationHandler(
            Stage.Tools, resourceName, stackAmount, serverBuildingId, resourceIcon));

    public void ShowFinishedDailyQuestNotification(DailyQuestType quest) =>
        ScheduleNotification(new DailyQuestFinishedNotificationHandler(Stage.Tools, quest));

    public void ShowCruiseShipQuestNotification(CruiseShipMissionInGameNotificationData data) =>
        ScheduleNotification(new CruiseShipQuestFailedOrCompletedNotificationHandler(Stage.Tools, data));

    public void PauseNotifications(object holder) => pausers.Add(holder);

    public void ResumeNotifications(object holder)
    {
        // Removing a holder that never paused does no harm. If others still hold, the loop stops
        // at its first check.
        pausers.Remove(holder);
        ShowQueuedNotificationsInBackground();
    }

    /// <summary>Behind all that are at least as important.</summary>
    public void ScheduleNotification(IInGameNotificationHandler toast)
    {
        // With [Moderate, Low] waiting, a new Moderate goes to index 1. If none is as important,
        // FindLastIndex gives -1 and the toast goes to index 0.
        queue.Insert(queue.FindLastIndex(other => other.NotificationPriority >= toast.NotificationPriority) + 1, toast);
        ShowQueuedNotificationsInBackground();
    }

    protected override void Initialize()
    {
        // Only waiting toasts are dropped; one already on show has left the queue.
        Events.AddListener<ChatRoomReadEvent>(read => queue.RemoveAll(toast =>
            toast.NotificationType == InGameNotificationType.Chat && toast.Id == read.ReadChatRoom.ChatRoomId));
        Events.AddListener<AchievementClaimedEvent>(claimed => queue.RemoveAll(toast =>
            toast.Id == AchievementInGameNotificationHandler.IdOf(claimed.Achievement)));
        Events.AddListener<UiStackCategoryIsUseEvent>(layer =>
        {
            // The service is its own holder here, so the loading screen pause is independent of
            // other holders.
            if (layer.Category == UiStackingCategory.LoadingScreen) PauseNotifications(this);
        });
        Events.AddListener<UiStackCategoryNotIsUseAnymoreEvent>(layer =>
        {
            if (layer.Category == UiStackingCategory.LoadingScreen) ResumeNotifications(this);
            // A loop that stopped because of a dialog has ended, so closing the dialog must start
            // a new one.
            if (DialogLayers.Contains(layer.Category)) ShowQueuedNotificationsInBackground();
        });
    }

    void ShowQueuedNotificationsInBackground()
    {
        if (!isShowing) Guard.InBackground(ShowQueuedNotificationsAsync);
    }

    async Task ShowQueuedNotificationsAsync()
    {
        isShowing = true;
        var shown = 0;
        // Looking at the first is enough: those behind it are no more important, so what holds it
        // back holds them too.
        while (queue is [var toast, ..] && !MustWait(toast))
        {
            // Removed before anything can fail, so an expired, refused or failing toast cannot be
            // taken again and again.
            queue.RemoveAt(0);
            try
            {
                var isExpired = toast.ExpirationTimeStampInt < Get<ITimeService>().CurrentUtcTimestampInt;
                if (isExpired || !toast.CanShowNotification()) continue;

                // A toast that will come again gives false and is not counted. After the fifth
                // counted one the queue is emptied, which also ends the loop.
                if (await ShowAsync(toast) && ++shown == MaxContinuousNotificationsCount) queue.Clear();
            }
            catch (Exception failure)
            {
                if (failure is not OperationCanceledException) Log.Exception<InGameNotificationService>(failure);
            }
        }

        isShowing = false;
    }

    /// <summary>
    /// &amp;&amp; binds before ||, so pausing and quitting hold back toasts of any priority, and
    /// dialogs only those up to Moderate.
    /// </summary>
    bool MustWait(IInGameNotificationHandler toast) => AreNotificationsPaused || Loop.IsQuitting
        || toast.NotificationPriority <= MaxPriorityBehindDialogs
        && DialogLayers.Any(Get<IUiStackingService>().IsCategoryInUse);

    /// <summary>False if it comes again.</summary>
    async Task<bool> ShowAsync(IInGameNotificationHandler toast)
    {
        // Closes the view on every way out, exceptions included. A toast queued again opens a new
        // view next time.
        using var open = toast;
        // Groups by handler class, not NotificationType, so help requests are not mixed with chat
        // messages though both have the type Chat.
        List<IInGameNotificationHandler> group = [toast, .. queue.Where(other => other.GetType() == toast.GetType())];
        var isGrouped = group.Count > toast.GroupLimit;
        // Within the limit the others stay queued and get their own turns.
        if (!isGrouped) group = [toast];
        queue.RemoveAll(group.Contains);
        var start = Loop.Now;
        var interaction = await (isGrouped
            ? toast.ShowGroupedNotificationAsync(group.Count)
            : toast.ShowNotificationAsync());
        // Each toast comes back at most once, so those that already did are left out.
        var unread = group.FindAll(other => !other.HasComeAgain);
        var isHardlyRead = interaction == PointerInteractionType.None && Loop.Now - start < ReadingSeconds;
        // MustWait tells a toast driven away by a dialog or pause from one that ended for another
        // reason. Its expiry time is unchanged, so it may still expire before its second turn.
        if (isHardlyRead && unread is not [] && MustWait(toast))
        {
            foreach (var other in unread) other.HasComeAgain = true;
            // The strict comparison puts them ahead of waiting toasts of equal priority, which are
            // newer.
            var moreImportant = queue.FindLastIndex(other => other.NotificationPriority > toast.NotificationPriority);
            queue.InsertRange(moreImportant + 1, unread);
            return false;
        }
        // Swipes and a normal end need no action, and count as shown.
        if (interaction == PointerInteractionType.PointerUp)
        {
            Get<IBuildingSelection>().UnselectBuildings();
            toast.OnNotificationClicked();
        }
        return true;
    }
}
