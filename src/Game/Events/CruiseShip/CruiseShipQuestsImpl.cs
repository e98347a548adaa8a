/*
 * Holds the one quest that goes with the player's mission and turns its changes into events, a
 * deadline and toasts. New quests come in through UpdateQuests, which replaces the old one, sets
 * the timer, lets the checker compare and then tells the listeners. When the deadline passes the
 * quest itself does not change, so the timer runs the comparison again. Finishing a quest hands
 * the server's answer to the quest service.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.CruiseShip;

/// <summary>Keeps the quest of the player's mission, and watches its deadline.</summary>
sealed class CruiseShipQuestsImpl : GameService, ICruiseShipQuestsImpl
{
    /// <summary>
    /// Null while the player has no such quest. It is set in UpdateQuests alone, so finishing a
    /// quest does not clear it directly.
    /// </summary>
    QuestParam? active;

    DefaultTimer QuestFailedTimer => field ??= new(OnDeadline, 0, "QuestFailedTimer");
    CruiseShipMissionInGameNotificationChecker Checker => field ??= new(Stage.Tools);

    public bool TryGetActiveCruiseShipQuest([NotNullWhen(true)] out QuestParam? quest) => (quest = active) is not null;

    public bool ShouldReceiveUpdateOfThisType(QuestType type) => type == QuestType.CruiseShipQuest;

    /// <summary>
    /// The list replaces what was held, whichever update method is given. An empty list clears the
    /// quest, and of several the first is kept.
    /// </summary>
    public void UpdateQuests(IReadOnlyList<QuestParam> questParams, QuestUpdateMethod updateMethod)
    {
        if (questParams.Count > 1)
            Log.Warning<CruiseShipQuestsImpl>(
                $"Received a list of {questParams.Count} cruise ship quests, but only one is currently expected.");
        active = questParams.Count > 0 ? questParams[0] : null;
        // A completed quest can no longer run out of time, so a deadline is set just for one that
        // is under way.
        Get<ITimerService>().SetTimer(QuestFailedTimer, active?.IsUnderWay() == true ? active.EndTime : null);
        if (active is not null) Checker.UpdateQuestToCheck(active);
        Events.SendEvent(new CruiseShipQuestUpdatedEvent());
    }

    public async Task FinishQuestAsync(bool shouldRemove)
    {
        // Without a quest there is nothing to finish, and no request is sent.
        if (active is null) return;
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(new FinishQuestRequest
        {
            QuestId = active.QuestId, QuestType = QuestType.CruiseShipQuest, Remove = shouldRemove,
        });
        var gains = Get<IPlayerInventoryService>().TakeChangesBy(answer).Select(change => change.ToItemTransaction());
        Get<IFlyingRewardPelletService>()
            .DropPellets(gains, Get<IInputService>().PointerPosition, PelletDataType.QuestCompleted);
        Get<IQuestService>().UpdateQuestsByType(answer.Quest, QuestUpdateMethod.Additive);
    }

    void OnDeadline()
    {
        // Passing the deadline changes no data, so views and conditions would not notice it
        // without this event.
        Events.SendEvent(new CruiseShipMissionFailedEvent());
        if (active is not null) Checker.UpdateQuestToCheck(active);
    }
}

/// <summary>Shows one toast when a quest that it has seen before is completed, or runs out of time.</summary>
sealed class CruiseShipMissionInGameNotificationChecker(Toolbox tools)
{
    enum Outcome { None, Completed, Failed }

    /// <summary>
    /// The last quest seen and how it was judged then. Together they tell a new outcome from one
    /// already reported.
    /// </summary>
    QuestParam? previous;
    Outcome previousOutcome;

    public void UpdateQuestToCheck(QuestParam quest)
    {
        // The second of the deadline itself already counts as overdue: with an end time of 1000,
        // the quest is in time at 999 and overdue at 1000.
        var isOverdue = quest.IsUnderWay() && tools.Get<ITimeService>().CurrentUtcTimestampInt >= quest.EndTime;
        var outcome = quest.State == QuestStateType.Completed ? Outcome.Completed
            : isOverdue ? Outcome.Failed
            : Outcome.None;
        // The comparison must come before the two fields are overwritten, or no change would ever
        // be found.
        ShowNotificationIfNeeded(quest, outcome);
        previous = quest;
        previousOutcome = outcome;
    }

    void ShowNotificationIfNeeded(QuestParam quest, Outcome outcome)
    {
        // A quest seen for the first time gets no toast, even if it is already completed. If one
        // goes from None to Completed, the toast appears, and a further update that is still
        // Completed shows nothing.
        if (previous?.QuestId != quest.QuestId || outcome == Outcome.None || outcome == previousOutcome) return;
        // An icon is found just for a quest that has a task, so its first task can be read here.
        // At the deadline both quests may be the same object, and the old and new values are then
        // equal.
        if (tools.Get<IBalancingDataService>().Current.TaskIconOf(quest) is { } icon)
            tools.Get<IInGameNotificationService>().ShowCruiseShipQuestNotification(new(
                icon, quest, previous.Task[0].CurrentValue, quest.Task[0].CurrentValue, quest.Task[0].TargetValue));
    }
}
