/*
 * Computes how many seconds from now a local reminder is due, for refilled energy, an order board
 * change, a cruise ship quest and the end of a season. Each scheduler overrides Schedule, reads
 * the current state from a game service and hands the delay to Notify, or leaves without calling
 * it when there is nothing to announce.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Data.Energy;
using Kestrel.Tidewood.Game.Events.CruiseShip;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Notifications.Schedulers;

/// <summary>When the fishing energy is full again.</summary>
sealed class EnergyRechargedNotificationScheduler(Toolbox tools) : LocalNotificationScheduler(
    tools, "reminders.energyRecharged", NotificationConfigCategory.FishingLuresReplenishedNotificationConfig)
{
    protected override void Schedule()
    {
        var energies = Get<IEnergyService>();
        // Only the first energy type of the design data is looked at.
        if (Design.Energies.FirstOrDefault() is not { } type || !energies.TryGetEnergyParam(type.Id, out var pool))
            return;

        var missing = energies.GetBuffedMaxEnergyAmount(type.Id) - pool.Amount;
        if (missing <= 0 || pool.UpdateTime < Now) return;

        // UpdateTime counts as the first step, so only the later ones are added. With 5 missing
        // and 2 per step, (5 - 1) / 2 = 2 further steps; 100 s to the first and an interval of 600
        // s give 1300 s. Math.Max keeps a rate of 0 from dividing by zero.
        var furtherSteps = (missing - 1) / Math.Max(1, type.RegenerationValue);
        Notify(pool.UpdateTime - Now + (long)type.RegenerationInterval * furtherSteps);
    }
}

/// <summary>When a vehicle returns, or some time before it leaves.</summary>
sealed class OrderBoardNotificationScheduler(
    Toolbox tools, string textKey, NotificationConfigCategory category, Id<OrderboardSlotType> board)
    : LocalNotificationScheduler(tools, textKey, category)
{
    /// <summary>What the board becomes at the change to tell of.</summary>
    public bool ShouldBeAvailable { get; init; } = true;

    /// <summary>
    /// Subtracted from the time of the change: a change in 3600 s with an offset of 600 is
    /// announced in 3000 s.
    /// </summary>
    public int TimeOffsetInSeconds { get; init; }

    protected override void Schedule()
    {
        if (Get<IOrderBoardService>().TryGetOrderBoardNextChangeAvailability(board.Value, out var change)
            && change.WillBeAvailable == ShouldBeAvailable)
            Notify((long)change.EndTimestamp - TimeOffsetInSeconds - Now);
    }
}

sealed class CruiseShipTaskExpirationNotificationScheduler(Toolbox tools, int secondsBeforeEnd)
    : LocalNotificationScheduler(
        tools, "reminders.cruiseMission", NotificationConfigCategory.CruiseShipTaskExpirationNotificationConfig)
{
    protected override void Schedule()
    {
        if (Get<ICruiseShipService>().IsCruiseShipEventActive
            && Get<IQuestService>().CruiseShipQuests.TryGetActiveCruiseShipQuest(out var quest)
            && quest.State == QuestStateType.InProgress)
            Notify((long)quest.EndTime - secondsBeforeEnd - Now);
    }
}

sealed class SeasonFestivalAboutToEndNotificationScheduler(Toolbox tools)
    : LocalNotificationScheduler(tools, "reminders.seasonEnd")
{
    protected override void Schedule()
    {
        // The lead time comes from the seasonal quests, not from a constructor argument as for the
        // cruise ship.
        var seasonPass = Get<IQuestService>().SeasonalQuests;
        if (seasonPass.TryGetRunningSeasonPassEvent(out var season))
            Notify((long)season.EndTime - Now - seasonPass.TimeInSecondsUntilEventEndToShowNotification);
    }
}
