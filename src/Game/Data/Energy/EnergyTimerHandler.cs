using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Energy;

/// <summary>Calls for a refresh when the earliest regeneration step is due.</summary>
sealed class EnergyTimerHandler(ITimerService timers, ITimeService time, Action refresh)
{
    const int RetrySeconds = 10;

    readonly DefaultTimer timer = new(refresh, 0, "_energyUpdateTimer");

    /// <summary>A step that is overdue already is asked for after a pause, so that regeneration never stalls.</summary>
    public void UpdateNextEnergyUpdateTimer(IEnumerable<EnergyParam> pools)
    {
        var next = pools.Where(pool => pool.UpdateTime >= 1).Min(pool => (int?)pool.UpdateTime);
        if (next is null) timers.CancelTimer(timer);
        else
        {
            var now = time.CurrentUtcTimestampInt;
            timer.EndTimestamp = next > now ? next.Value : now + RetrySeconds;
            timers.UpdateScheduledTimer(timer);
        }
    }
}
