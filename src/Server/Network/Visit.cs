using System.IO.Pipelines;
using System.Net;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http.Features;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>A connection, from before its first byte until the system has its file back.</summary>
/// <param name="silence">Ends the visit unless it is stopped.</param>
/// <param name="left">Hears of the end.</param>
sealed class Visit(ConnectionContext connection, ITimer silence, Action<Visit> left) : ConnectionContext
{
    /// <summary>The household that it comes from; null for this machine.</summary>
    public IPAddress? Home { get; } = Caller.HomeOf((connection.RemoteEndPoint as IPEndPoint)?.Address);

    /// <summary>Set when it has become a player's.</summary>
    public Connection? Player { get; set; }

    public bool IsPlayers => Player is { IsClosing: false };

    public override string ConnectionId { get => connection.ConnectionId; set => connection.ConnectionId = value; }
    public override IFeatureCollection Features => connection.Features;
    public override IDictionary<object, object?> Items { get => connection.Items; set => connection.Items = value; }
    public override IDuplexPipe Transport { get => connection.Transport; set => connection.Transport = value; }
    public override EndPoint? LocalEndPoint => connection.LocalEndPoint;
    public override EndPoint? RemoteEndPoint => connection.RemoteEndPoint;
    public override CancellationToken ConnectionClosed => connection.ConnectionClosed;

    /// <summary>Somebody has asked for something.</summary>
    public void Speak() => silence.Dispose();

    public override void Abort(ConnectionAbortedException abortReason) => connection.Abort(abortReason);

    public override async ValueTask DisposeAsync()
    {
        silence.Dispose();
        await connection.DisposeAsync();
        left(this);
    }
}
