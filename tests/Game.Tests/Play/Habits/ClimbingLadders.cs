/*
 * Goes through the active events and hands in points where the player has some. Events whose
 * dialog is of the kind Deliver take everything; for the others FindReward must first name a
 * reward within reach. TryClimb tries it by hand, and if that fails the service is asked. Success
 * is measured by the player's points going down, and the first success ends the search.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Customers;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Hands in the points of events: all at once, or what the next reward takes.</summary>
sealed class ClimbingLadders : IHabit
{
    public bool Act(Islander player)
    {
        var events = player.Get<IEventService>();
        foreach (var run in events.GetAllEvents().Where(events.IsEventParamActive))
        {
            // Events without a ladder, or for whose points the player has nothing, are passed
            // over.
            if (player.Design.LadderOf(run) is not { PointsType: var points } ladder
                || player.Has(points) == 0) continue;
            // Taken before both attempts, so that the check after the service call sees whether
            // points were spent.
            var before = player.Has(points);
            var takesAll = ladder.ThresholdEventDialog == ThresholdEventDialogKind.Deliver;
            var reward = takesAll ? null : FindReward(player, run.EventId, ladder);
            if (!takesAll && reward is null) continue;
            var type = player.Design.EventOf(run)!;
            var thing = takesAll ? "ladder" : "ladder prize";
            if (player.TryByHand(thing, () => TryClimb(player, type, ladder))) return true;
            // A null reward can only mean that everything is delivered, as the other case was
            // skipped above.
            player.Do(() => reward is null
                ? events.DeliverEventThresholdPointsAsync(run.EventId)
                : events.DeliverEventThresholdPointsAsync(run.EventId, reward.AdditionalRequiredPoints));
            if (player.Has(points) < before) return true;
        }
        return false;
    }

    /// <summary>The next one, if there are points enough.</summary>
    static EventThreshold? FindReward(Islander player, int run, ThresholdEventType ladder)
    {
        var events = player.Get<IEventService>();
        // Without a state or a level bracket the brackets are requested and null is returned, so
        // this event is left for a later call.
        if (!events.TryGetEventThresholdByServerId(run, out var state) || state.LevelBracketId == 0)
        {
            player.Do(() => events.GetThresholdEventLevelBracketsAsync(run));
            return null;
        }
        // The first step above the threshold already reached. With 30 points handed in and a step
        // at 50, the player needs 20 more; with 19 the result is null.
        var next = ladder.FindBracket(state.LevelBracketId)!.Steps().First(step => step.Points > state.Threshold);
        return player.Has(ladder.PointsType) + state.Points >= next.Points ? next.Threshold : null;
    }

    static bool TryClimb(Islander player, EventType type, ThresholdEventType ladder)
    {
        var before = player.Has(ladder.PointsType);
        player.Press(type.Name);
        // Events with order boards open the customers' board first, and the prizes are reached
        // from there.
        if (type.EventOrderboardsMetaData is not null)
            player.Press(player.See<CustomerOrderBoardDialog>()?.FindControl("orders.customers.prizes"));
        player.Hand.RunFor(1);
        player.Press(ladder.ThresholdEventDialog == ThresholdEventDialogKind.Deliver
            ? "ladder.deliver" : "ladder.collect");
        player.Hand.RunFor(1);
        player.LookUp();
        return player.Has(ladder.PointsType) < before;
    }
}
