/*
 * Tests the daily limits of counted actions and the timers that must run out before they can start
 * again. The tests call the features inside the server for player 1, the first to join, and
 * compare the results with what a client is told. The nested class lists cheat commands for
 * ChangingCommands, with the requests that must be refused.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Profile;
using Kestrel.Tidewood.Server.Tests.Changing;

namespace Kestrel.Tidewood.Server.Tests;

public class CounterAndTimerTests
{
    /// <summary>
    /// Plain and Lure are both 1 without clashing, since one names a counter and the other a timer.
    /// </summary>
    const int Plain = 1, Helps = 2, Lure = 1, Hour = 3600;

    /// <summary>Both counters allow 2. Everybody has a buff of half an action, which only helps get.</summary>
    static readonly DesignData Limits = TestDesign.With(
        new()
        {
            PlayerActionCounters =
            [
                new() { Id = new(Plain), Counter = 2, UtcResetTimeOffset = 14 * Hour },
                new()
                {
                    Id = new(Helps), Counter = 2, UtcResetTimeOffset = 6 * Hour,
                    BuffQueryProvider = PlayerActionCounterBuffQueryProvider.GuildHelpLimit,
                },
            ],
            ResetTimers = [new() { Id = new(Lure), ResetTimer = Hour }],
            Buffs =
            [
                new() { Id = new(9), Context = BuffContext.PlayerAction, Target = BuffTarget.Help, Addition = .5 },
            ],
        },
        start: TestDesign.Game.Start with { Buffs = [new(9)] });

    /// <summary>
    /// The server starts at noon. The reset of Plain at 14:00 is 2 hours away, while that of Helps
    /// at 6:00 has passed today and is 18 hours away. The buff raises the limit of Helps from 2 to
    /// 2.5, which lets a third action through.
    /// </summary>
    [Theory]
    [InlineData(Plain, 2, 2 * Hour)]
    [InlineData(Helps, 3, 18 * Hour)]
    public async Task An_action_is_refused_at_its_limit_until_its_reset(int id, int limit, int secondsToReset)
    {
        await using var server = await TestServer.Start(Limits); // At noon.
        await using var client = await server.Join();
        for (var count = 1; count <= limit; count++)
            Assert.Equal(count, (await Count()).Counter);

        var state = await client.Ask(new PlayerGameStateRequest());
        // The start of the day is 2 hours ahead in both cases, even for the counter that resets
        // only in 18.
        Assert.Equal(server.Now + 2 * Hour, state.PlayerActionCounterDayStartTime);
        Assert.Contains(
            new() { ActionCounterId = id, Counter = limit, ResetTime = server.Now + secondsToReset },
            state.ActionCounter);

        // One second before the reset the count must still hold, and after a restart it can do so
        // only if it was stored.
        await server.Restart(() => server.Time.Advance(TimeSpan.FromSeconds(secondsToReset - 1)));
        Assert.Equal(StatusCode.PlayerActionCounterLimitReached, (await Assert.ThrowsAsync<Refused>(Count)).Status);
        server.Time.Advance(TimeSpan.FromSeconds(1));
        // The first action at the very second of the reset counts as 1 and sets the next reset a
        // full day later.
        Assert.Equal(new() { ActionCounterId = id, Counter = 1, ResetTime = server.Now + 24 * Hour }, await Count());

        // Looks up the feature and the player on each call, so that it also works with the game
        // that the restart has loaded.
        Task<PlayerActionCounterParam> Count() => server.Inside(game => game.Get<ActionCounterFeature>()
            .Count(game.Get<Players>()[1], Limits.PlayerActionCounters.Find(new(id))!));
    }

    [Fact]
    public async Task A_timer_runs_on_while_the_server_is_off()
    {
        await using var server = await TestServer.Start(Limits);
        await using var client = await server.Join();
        var started = await Start();
        Assert.Equal(server.Now + Hour, started.EndTime);
        Assert.Equal([started], (await client.Ask(new PlayerGameStateRequest())).Timer);
        // A running timer refuses a second start and isn't set anew.
        Assert.Equal(StatusCode.TimerNotReady, (await Assert.ThrowsAsync<Refused>(Start)).Status);

        await server.Restart(() => server.Time.Advance(TimeSpan.FromHours(1)));
        // Needs no assertion: a timer still running would throw, as it did above.
        await Start();

        Task<PlayerTimerParam> Start() =>
            server.Inside(game => game.Get<TimerFeature>().Start(game.Get<Players>()[1], Limits.ResetTimers[0]));
    }

    sealed class DeveloperCommands : ChangingCommands
    {
        protected override DesignData Design => Limits;

        /// <summary>
        /// Each case is a request that is carried out, followed by variants that are refused with
        /// their status. Id 7 exists in neither catalogue, and negative amounts are refused. A
        /// timer of int.MaxValue seconds would, added to the present time, go beyond what an int
        /// can hold.
        /// </summary>
        protected override ChangingCommand[] Cases =>
        [
            new(new SetActionCounterCheatRequest { BalancingId = Plain, Counter = 2 })
            {
                Refused =
                {
                    { new SetActionCounterCheatRequest { BalancingId = 7 }, StatusCode.InvalidData },
                    { new SetActionCounterCheatRequest { BalancingId = Plain, Counter = -1 }, StatusCode.InvalidData },
                },
            },
            new(SetTimer(Lure, 60))
            {
                Refused =
                {
                    { SetTimer(7, 60), StatusCode.InvalidTimer },
                    { SetTimer(Lure, -1), StatusCode.InvalidTimeAmount },
                    { SetTimer(Lure, int.MaxValue), StatusCode.InvalidTimeAmount },
                },
            },
        ];

        /// <summary>
        /// The seconds count from now, not from when the timer was started.
        /// </summary>
        static SetPlayerTimerCheatRequest SetTimer(int id, int seconds) =>
            new() { TimerId = id, RemainingSeconds = seconds };
    }
}
