/*
 * Holds the fixed settings that decide how a toast queues: its type, priority, lifetime and group
 * limit. Handlers pass one of these records to their base class, and the service acts on the
 * values.
 */
namespace Kestrel.Tidewood.Game.Inbox.Toasts;

enum InGameNotificationType
{
    None,
    Chat,
    FinishedSeasonFestivalTask,
    Achievement,
    FinishedProduction,
    FinishedDailyQuest,
    FinishedOrFailedCruiseShipQuest,
}

/// <summary>
/// The numbers matter, as the service compares them to order the queue and to hold toasts back
/// behind dialogs.
/// </summary>
enum InGameNotificationPriority { VeryLow = 0, Low = 10, Moderate = 20, High = 30, VeryHigh = 40 }

/// <summary>The settings of one type of toast.</summary>
sealed record InGameNotificationData(InGameNotificationType NotificationType, InGameNotificationPriority Priority)
{
    /// <summary>
    /// Static fields are initialized in the order written, so Chat must stay before HelpRequest,
    /// which copies its type, priority and 60 s lifetime.
    /// </summary>
    public static readonly InGameNotificationData
        Chat = new(InGameNotificationType.Chat, InGameNotificationPriority.Low)
        {
            ExpireInSeconds = 60, GroupLimit = 2,
        },
        HelpRequest = Chat with { GroupLimit = int.MaxValue }, // Each says who calls.
        SeasonTask = new(InGameNotificationType.FinishedSeasonFestivalTask, InGameNotificationPriority.Moderate)
        {
            ExpireInSeconds = 120,
        },
        Achievement = new(InGameNotificationType.Achievement, InGameNotificationPriority.Moderate),
        Production = new(InGameNotificationType.FinishedProduction, InGameNotificationPriority.Moderate)
        {
            ExpireInSeconds = 300,
        },
        DailyQuest = new(InGameNotificationType.FinishedDailyQuest, InGameNotificationPriority.Moderate)
        {
            ExpireInSeconds = 120,
        },
        CruiseShip = new(InGameNotificationType.FinishedOrFailedCruiseShipQuest, InGameNotificationPriority.Moderate);

    /// <summary>From the moment it is queued; null for never.</summary>
    public int? ExpireInSeconds { get; init; }

    /// <summary>More waiting toasts of the type than this are folded into one.</summary>
    public int GroupLimit { get; init; } = int.MaxValue;

    /// <summary>
    /// The sum is taken before ??: at 1000 with 60 s it gives 1060, and with null the whole sum is
    /// null, giving int.MaxValue.
    /// </summary>
    public int GetExpirationTime(int now) => now + ExpireInSeconds ?? int.MaxValue;
}
