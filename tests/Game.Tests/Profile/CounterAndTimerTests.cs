/*
 * Checks how action counters and timers run out as game time passes. The first test feeds a state
 * to a scripted game with just the two features; the others move a test island's clock with
 * RunFor. Ends are UTC seconds counted from a `now` read before anything is set, so the seconds
 * run add up from step to step.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Profile.PlayerTimers;

namespace Kestrel.Tidewood.Game.Tests.Profile;

public class CounterAndTimerTests
{
    [Fact]
    public void The_game_state_brings_counters_and_timers()
    {
        using var game = new ScriptedGame(new PlayerActionCountersFeature(), new PlayerTimersFeature());
        var counters = game.Get<IPlayerActionCountersService>();
        var never = new PlayerActionCounterType { Id = new(1), Counter = 0 };
        Assert.False(counters.IsActionLimitReached(never));

        game.Enter(new()
        {
            PlayerLevel = 1,
            ActionCounter = { new PlayerActionCounterParam { ActionCounterId = 1, ResetTime = int.MaxValue } },
            Timer = { new PlayerTimerParam { TimerId = 7, EndTime = int.MaxValue } },
        });
        // The counter came without a value and so stands at 0, which reaches a limit of 0 but not
        // of 1. Before the state came, even 0 was not reached.
        Assert.True(counters.IsActionLimitReached(never));
        Assert.False(counters.IsActionLimitReached(never with { Counter = 1 }));
        Assert.False(game.Get<IPlayerTimerService>().IsTimerAvailable(7));
        Assert.True(game.Get<IPlayerTimerService>().IsTimerAvailable(8));
    }

    [Fact]
    public void Each_counter_resets_at_its_own_time_even_beside_an_overdue_one()
    {
        using var island = new TestIsland();
        var counters = island.Get<IPlayerActionCountersService>();
        var now = island.Get<ITimeService>().CurrentUtcTimestampInt;
        var changes = 0;
        island.Events.AddListener<PlayerActionCountersChangedEvent>(_ => changes++);

        counters.SetPlayerActionCounter(1, 5, now + 10);
        counters.SetPlayerActionCounter(2, 6, now + 5);
        // The same value and reset time again is no change, hence three events for four calls.
        counters.SetPlayerActionCounter(2, 6, now + 5);
        counters.SetPlayerActionCounter(3, 7, now - 30);
        Assert.Equal(3, changes);
        Assert.Equal(-30, counters.GetTimeInSecondsUntilNextReset(3));

        // Each number is 9 less the count: 9 - 5, 9 - 6, and a full 9 for the overdue counter 3.
        // Counter 2 resets at 5 seconds and counter 1 at 10, seen here at 7 and 12.
        Assert.Equal([4, 3, 9], LeftAfter(2));
        counters.SetDayStartTime(now + 1000); // As after a reconnection, which changes no counter.
        Assert.Equal([4, 9, 9], LeftAfter(5));
        Assert.Equal([9, 9, 9], LeftAfter(5));
        // Three sets and three resets.
        Assert.Equal(6, changes);

        int[] LeftAfter(int seconds)
        {
            island.Player.RunFor(seconds);
            return [Left(1), Left(2), Left(3)];
        }

        int Left(int id) => counters.GetRemainingActions(new() { Id = new(id), Counter = 9 });
    }

    [Fact]
    public void A_timer_that_another_puts_off_waits_for_its_new_end()
    {
        using var island = new TestIsland();
        var timers = island.Get<ITimerService>();
        var now = island.Get<ITimeService>().CurrentUtcTimestampInt;
        var rings = 0;
        var late = new DefaultTimer(() => rings++, now + 2, "late");
        // Both end in the same second, so the late timer is already due when the early one moves
        // it. It must ring at 7 seconds and not at 2.
        timers.ScheduleTimer(new DefaultTimer(() => timers.SetTimer(late, now + 7), now + 2, "early"));
        timers.ScheduleTimer(late);

        island.Player.RunFor(4);
        Assert.Equal(0, rings);
        island.Player.RunFor(5);
        Assert.Equal(1, rings);
    }

    [Fact]
    public void Every_timer_that_ends_is_announced_once()
    {
        using var island = new TestIsland();
        var timers = island.Get<IPlayerTimerService>();
        var now = island.Get<ITimeService>().CurrentUtcTimestampInt;
        var reached = new List<int>();
        island.Events.AddListener<PlayerTimerReachedEvent>(timer => reached.Add(timer.TimerId));

        // Id 4 comes twice and is then moved to 8, so its ends at 3 and 4 must stay silent. Timer
        // 1 was over when it was set and is not announced.
        timers.SetTimers([Timer(1, -5), Timer(2, 3), Timer(3, 3), Timer(4, 3), Timer(4, 4)]);
        timers.UpdateTimerData(4, now + 8);
        timers.UpdateTimerData(5, now + 7);
        // Id 5 was first set by an update; 6 was never set and has 0 left.
        Assert.Equal([-5, 3, 3, 8, 7, 0], Enumerable.Range(1, 6).Select(timers.GetTimerRemaining));

        island.Player.RunFor(5);
        Assert.Equal([2, 3], reached);
        island.Player.RunFor(5);
        Assert.Equal([2, 3, 5, 4], reached);

        PlayerTimerParam Timer(int id, int seconds) => new() { TimerId = id, EndTime = now + seconds };
    }
}
