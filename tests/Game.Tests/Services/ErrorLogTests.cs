/*
 * Follows a logged error from Log to the server's client.log, and checks the conditions under
 * which it must not get there: no consent, a foreign server, a server that never starts, noise and
 * repeats. The first three tests run a whole island and read the server's file or the island's
 * error list. The last one drives ErrorLogFilter alone with a clock of its own.
 */
using System.Text.Json.Nodes;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Services.Consent;
using Kestrel.Tidewood.Game.Services.ErrorLogs;

namespace Kestrel.Tidewood.Game.Tests.Services;

public sealed class ErrorLogTests
{
    [Fact]
    public void Errors_reach_the_server_once_and_only_if_the_player_agrees()
    {
        using var island = new TestIsland(keepsWorld: true);
        // Logged before consent is given. If it were kept and sent later, the file would have a
        // second line and Assert.Single would fail.
        Log.Error<ErrorLogTests>("nobody may know");
        island.Player.RunFor(1);
        island.Allow(ConsentCategory.Performance);
        // The two messages differ only in the index in brackets. The index is dropped before
        // comparing, so the second counts as a repeat. The mail address is redacted, and the text
        // after the line break becomes the stack trace.
        Log.Error<ErrorLogTests>("bread[1] of ada@example.org is burnt\nin the kitchen");
        Log.Error<ErrorLogTests>("bread[2] of ada@example.org is burnt\nin the kitchen");
        island.Player.RunFor(1);

        var log = JsonNode.Parse(Assert.Single(File.ReadAllLines(island.Server.File("client.log"))))!.AsObject();
        Assert.Equal(26, log.Count);
        string[] fields = ["playerId", "origin", "logMessage", "stackTrace", "logType"];
        Assert.Equal(
            ["1", "ErrorLogTests", "[ErrorLogTests] bread of <redacted> is burnt", "in the kitchen", "Error"],
            fields.Select(field => $"{log[field]}"));
        island.Errors.Clear();

        island.Allow(); // Nor does the game report the end of the connection.
        island.Ask(new DeletePlayerCheatRequest());
        // Deleting the player has to remove the log from the server as well.
        island.Player.Until(() => !File.Exists(island.Server.File("client.log")));
    }

    [Fact]
    public void Nothing_that_the_player_allows_reaches_somebody_elses_server()
    {
        using var island = new TestIsland(keepsWorld: true, isAbroad: true, connects: false);
        island.Allow(ConsentCategory.Performance);
        // Fails the test as soon as the game prepares login details for a foreign host, even
        // before anything is written there.
        island.Get<GameSetup>().AddToLogin(_ => Assert.Fail("The host would learn who this is."));
        island.Connect();
        Log.Error<ErrorLogTests>("the bread is burnt");
        island.Player.RunFor(1);

        Assert.False(File.Exists(island.Server.File("client.log")));
        Assert.Single(island.Errors);
        island.Errors.Clear();
    }

    [Fact]
    public void A_server_that_never_starts_blocks_nothing()
    {
        var gateway = new TaskCompletionSource<ServerAddress>();
        using var island = new TestIsland(
            connects: false, configure: options => options with { Gateway = gateway.Task });
        // The gateway's task stays open until SetException below, so the player must not wait for
        // it.
        island.Player.WaitsForOutsideWork = false;
        island.Allow(ConsentCategory.Performance);
        Log.Warning<ErrorLogTests>("too early");
        island.Player.RunFor(1);
        gateway.SetException(new IOException("The world is locked."));
        island.Player.RunFor(5);
        // The failed start is the only error; the early warning adds none.
        Assert.StartsWith("[GameStart]", Assert.Single(island.Errors));
        island.Errors.Clear();
    }

    [Fact]
    public void The_filter_drops_noise_and_repeats_within_a_minute()
    {
        // The filter reads this variable through the lambda, so each assignment in the loop moves
        // its clock.
        var now = 0;
        var filter = new ErrorLogFilter(new() { PatternsToFilter = ["", "^noise"] }, () => now);
        (int Time, string Message, LogType Type, bool IsSent)[] lines =
        [
            (0, "late at 12:00:01", LogType.Error, true),
            (0, "fine", LogType.Log, false),
            (0, "noise again", LogType.Error, false),
            (60, "late at 12:01:01", LogType.Warning, false),
            (61, "late at 12:01:02", LogType.Warning, true),
        ];
        // The order of the lines matters, since the filter remembers what it let through. The
        // first message is sent at 0. At 60 it is still a repeat, although its time of day and its
        // type differ, and at 61 it is sent again.
        foreach (var line in lines)
        {
            now = line.Time;
            Assert.Equal(line.IsSent, filter.ShouldSendErrorLog(line.Message, line.Type, out _));
        }
    }
}
