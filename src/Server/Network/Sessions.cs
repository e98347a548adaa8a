using System.Net.WebSockets;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Who is connected: each player with at most one connection of each kind.</summary>
sealed class Sessions : IClients
{
    /// <summary>Tells the client that its player has come in elsewhere.</summary>
    const WebSocketCloseStatus Replaced = (WebSocketCloseStatus)4500;

    readonly Dictionary<(long Player, ConnectionKind Kind), Connection> open = [];

    public IEnumerable<long> Players => open.Keys.Select(key => key.Player).Distinct();

    public bool IsConnected(long player) => Find(player, ConnectionKind.Game) != null;

    public void Open(Connection connection, ConnectionKind kind)
    {
        Find(connection.Player, kind)?.Close(Replaced, "session replaced");
        open[(connection.Player, kind)] = connection;
    }

    public void End(Connection connection, ConnectionKind kind)
    {
        if (Find(connection.Player, kind) == connection)
            open.Remove((connection.Player, kind));
    }

    /// <summary>Dropped for a client without its game state: the state will contain the change.</summary>
    public void Push(long player, IPush message)
    {
        if (Find(player, ConnectionKind.Game) is { HasGameState: true } game)
            (message is IGamePush || game.TakesAllPushes ? game : Find(player, ConnectionKind.Notification))
                ?.Push(message);
    }

    public void Close(long player, string reason)
    {
        Find(player, ConnectionKind.Game)?.Close(WebSocketCloseStatus.NormalClosure, reason);
        Find(player, ConnectionKind.Notification)?.Close(WebSocketCloseStatus.NormalClosure, reason);
    }

    public void CloseAll(string reason)
    {
        foreach (var player in Players)
            Close(player, reason);
    }

    Connection? Find(long player, ConnectionKind kind) => open.GetValueOrDefault((player, kind));
}

enum ConnectionKind
{
    Game,
    Notification,
}
