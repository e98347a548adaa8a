using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.Thresholds;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Hands in the points of events.</summary>
sealed class ClimbingLadders : IHabit
{
    public bool Act(Islander player)
    {
        var events = player.Get<IEventService>();
        foreach (var run in events.GetAllEvents().Where(events.IsEventParamActive))
        {
            if (player.Design.LadderOf(run)
                is not { ThresholdEventDialog: ThresholdEventDialogKind.Deliver } ladder) continue;
            var points = ladder.PointsType;
            if (player.Has(points) == 0) continue;
            var before = player.Has(points);
            player.Do(() => events.DeliverEventThresholdPointsAsync(run.EventId));
            if (player.Has(points) < before) return true;
        }
        return false;
    }
}
