using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.Thresholds;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Hands in the points of events: all at once, or what the next reward takes.</summary>
sealed class ClimbingLadders : IHabit
{
    public bool Act(Islander player)
    {
        var events = player.Get<IEventService>();
        foreach (var run in events.GetAllEvents().Where(events.IsEventParamActive))
        {
            if (player.Design.LadderOf(run) is not { PointsType: var points } ladder
                || player.Has(points) == 0) continue;
            var before = player.Has(points);
            if (ladder.ThresholdEventDialog == ThresholdEventDialogKind.Deliver)
                player.Do(() => events.DeliverEventThresholdPointsAsync(run.EventId));
            else if (FindReward(player, run.EventId, ladder) is { } reward)
                player.Do(() => events.DeliverEventThresholdPointsAsync(run.EventId, reward.AdditionalRequiredPoints));
            if (player.Has(points) < before) return true;
        }
        return false;
    }

    /// <summary>The next one, if there are points enough.</summary>
    static EventThreshold? FindReward(Islander player, int run, ThresholdEventType ladder)
    {
        var events = player.Get<IEventService>();
        if (!events.TryGetEventThresholdByServerId(run, out var state) || state.LevelBracketId == 0)
        {
            player.Do(() => events.GetThresholdEventLevelBracketsAsync(run));
            return null;
        }
        var next = ladder.FindBracket(state.LevelBracketId)!.Steps().First(step => step.Points > state.Threshold);
        return player.Has(ladder.PointsType) + state.Points >= next.Points ? next.Threshold : null;
    }
}
