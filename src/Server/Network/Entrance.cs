using System.Net;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>
/// Lets connections in, at all ports. Each takes a file, and a program that has none left ends; so there are places for
/// so many in all, and for so many of a household. When they are taken, a newcomer gets that of whoever has been there
/// longest without being a player, or else one of the household that has the most. So players come in even while
/// somebody opens one connection after another.
/// </summary>
sealed class Entrance(ServerOptions options, SocketTransportFactory sockets) : IConnectionListenerFactory
{
    /// <summary>A player has two, and a few more while coming in.</summary>
    const int MostPlaces = 4000, PlacesOfHome = 200, PlacesOfPlayer = 2;

    /// <summary>Within this time a connection must be encrypted, and ask for something.</summary>
    static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(15);

    readonly int places = Math.Min(MostPlaces, OpenFiles.Limit / 2);

    /// <summary>In order of arrival.</summary>
    readonly List<Visit> visits = [];

    public async ValueTask<IConnectionListener> BindAsync(EndPoint endpoint, CancellationToken cancel) =>
        new Port(await sockets.BindAsync(endpoint, cancel), this);

    public Visit Greet(ConnectionContext connection)
    {
        var silence = options.Time.CreateTimer(_ => connection.Abort(), null, LongestSilence, Timeout.InfiniteTimeSpan);
        var visit = new Visit(connection, silence, Leave);
        connection.Features.Set(visit);
        return visit;
    }

    /// <summary>False if the newcomer's household has its share, and all of that is players'.</summary>
    public bool TryAdmit(Visit newcomer)
    {
        lock (visits)
        {
            var fromHome = newcomer.Home is { } home ? visits.FindAll(visit => home.Equals(visit.Home)) : [];
            var isHomeFull = fromHome.Count >= PlacesOfHome;
            if (isHomeFull || visits.Count >= places)
            {
                var leaving = (isHomeFull ? fromHome : visits).Find(visit => !visit.IsPlayers);
                if (!isHomeFull)
                    leaving ??= FindInLargestHome(moreThan: Math.Max(fromHome.Count + 1, PlacesOfPlayer));
                if (leaving is null)
                    return false;
                leaving.Abort();
                visits.Remove(leaving);
            }
            visits.Add(newcomer);
            return true;
        }
    }

    /// <summary>Not on this machine, where a proxy brings in players of many households.</summary>
    Visit? FindInLargestHome(int moreThan) =>
        visits.Where(visit => visit.Home != null).GroupBy(visit => visit.Home).MaxBy(home => home.Count()) is { } largest
        && largest.Count() > moreThan ? largest.First() : null;

    void Leave(Visit visit)
    {
        lock (visits)
            visits.Remove(visit);
    }

    /// <summary>Turns one away before it accepts the next, so that they never pile up.</summary>
    sealed class Port(IConnectionListener listener, Entrance entrance) : IConnectionListener
    {
        public EndPoint EndPoint => listener.EndPoint;

        public async ValueTask<ConnectionContext?> AcceptAsync(CancellationToken cancel)
        {
            while (await listener.AcceptAsync(cancel) is { } connection)
            {
                var visit = entrance.Greet(connection);
                if (entrance.TryAdmit(visit))
                    return visit;
                visit.Abort();
                await visit.DisposeAsync();
            }
            return null;
        }

        public ValueTask UnbindAsync(CancellationToken cancel) => listener.UnbindAsync(cancel);

        public ValueTask DisposeAsync() => listener.DisposeAsync();
    }
}
