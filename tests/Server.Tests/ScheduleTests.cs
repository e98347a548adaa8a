/*
 * Checks when scheduled jobs run, what a failing one leaves behind, and that a requested deletion
 * is carried out after a delay. The first two tests put their own code into the probe's job and
 * set it on the schedule; the clock moves only when a test advances it.
 */
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Tests;

public class ScheduleTests
{
    const string Job = ProbeFeature.JobName;

    [Fact]
    public async Task Jobs_run_once_in_order_and_at_their_own_time_after_the_server_was_off()
    {
        await using var server = await TestServer.Start();
        var start = server.Now;
        var runs = new List<(long Subject, int Seconds)>();
        server.Probe.Job = subject =>
        {
            // Inside a job the clock shows the time the job was set for, even if the server was
            // off then. That is why job 2 can set job 5 for second 25.
            var now = server.Game.Get<Clock>().Now;
            runs.Add((subject, now - start));
            if (subject == 2)
                server.Game.Get<Schedule>().Set(Job, 5, now + 5);
        };
        await server.Inside(game =>
        {
            var schedule = game.Get<Schedule>();
            // Setting subject 1 again replaces second 5 with second 30. Subject 4 lies beyond the
            // hour that passes, and subject 3 is cancelled below.
            foreach (var (subject, seconds) in ((int, int)[])[(1, 5), (2, 20), (3, 10), (4, 9000), (1, 30)])
                schedule.Set(Job, subject, start + seconds);
            schedule.Cancel(Job, 3);
        });

        await server.Restart(() => server.Time.Advance(TimeSpan.FromHours(1)));
        // The second restart would show any job that ran twice.
        await server.Restart();
        Assert.Equal([(2, 20), (5, 25), (1, 30)], runs);
    }

    [Fact]
    public async Task A_failed_job_is_undone_and_tried_again_and_holds_up_no_other()
    {
        await using var server = await TestServer.Start();
        var failures = 1;
        server.Probe.Job = subject =>
        {
            server.Game.Get<World>().Get<Notes>().Lines.Add($"{subject}");
            // Only the first run throws, after it has added its line, so the line must be rolled
            // back.
            if (failures-- > 0)
                throw new InvalidOperationException("Bad luck");
        };
        await server.Inside(game => game.Get<Schedule>().Set(Job, 1, server.Now + 1));
        await server.Inside(game => game.Get<Schedule>().Set(Job, 2, server.Now + 2));

        // Job 1 fails at second 1 and job 2 still runs at second 2. The retry comes within the
        // next 60 seconds, which puts the 1 after the 2.
        Assert.Equal("2", await NotesAfter(seconds: 2));
        Assert.Equal("2 1", await NotesAfter(seconds: 60));
        Assert.Contains("Bad luck", Assert.Single(server.Errors));
        server.Errors.Clear();

        Task<string> NotesAfter(int seconds)
        {
            server.Time.Advance(TimeSpan.FromSeconds(seconds));
            return server.Inside(game => string.Join(' ', game.Get<World>().Get<Notes>().Lines));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_player_who_asked_for_deletion_and_never_returns_is_deleted(bool takesItBack)
    {
        await using var server = await TestServer.Start();
        var empty = await server.ReadWorld();
        await using (var client = await server.Join())
        {
            await client.Ask(new StartGdprDeletionRequest(), key: 1);
            if (takesItBack)
                await client.Ask(new StopGdprDeletionRequest());
        }
        var played = await server.ReadWorld();

        await server.Restart(() => server.Time.Advance(TimeSpan.FromDays(15)));
        // Comparing with the world from before the player joined shows that the deletion leaves
        // nothing behind; if it was taken back, nothing may have changed.
        Assert.Equal(takesItBack ? played : empty, await server.ReadWorld());
    }
}
