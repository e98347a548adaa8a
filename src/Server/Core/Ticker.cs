using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>Keeps the world going between commands: due jobs run, and connected players are caught up.</summary>
sealed class Ticker(
    ServerOptions options, Turns turns, Clock clock, Players players, GuildStore guilds, IClients clients,
    Database database, Outbox outbox)
{
    /// <summary>A server may run for months, and otherwise the world is only copied when it is closed.</summary>
    int nextCopy = clock.Now + TimeUnits.Day;

    /// <summary>Ticks once a second, or once when the clock has jumped by a month.</summary>
    public async Task Run(CancellationToken stop)
    {
        for (var isLast = false; !isLast;)
        {
            await Task.Delay(TimeSpan.FromSeconds(1), options.Time, stop)
                .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            if (database.Problem != null)
                database.CheckProblem();
            isLast = stop.IsCancellationRequested;
            try
            {
                if (clock.Now >= nextCopy)
                {
                    nextCopy = clock.Now + TimeUnits.Day;
                    await turns.Take(() => outbox.Add(database.Copy)); // When what came before is on the disk.
                }
                var connected = await turns.Take(UnloadIdle);
                await Task.WhenAll(connected.Select(player => turns.Take(() => players.Find(player))));
                if (isLast)
                    await turns.Take(clock.Save);
            }
            catch (Exception e)
            {
                options.Log($"The tick failed: {e}");
            }
        }
    }

    /// <summary>Returns the players who stay in memory.</summary>
    List<long> UnloadIdle()
    {
        players.Unload(player => !clients.IsConnected(player));
        guilds.Unload(_ => true);
        return [.. clients.Players];
    }
}
