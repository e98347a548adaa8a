using System.Net;
using System.Net.WebSockets;
using Google.Protobuf;
using Kestrel.Tidewood.Game.Network;

namespace Kestrel.Tidewood.Game.Tests.Network;

/// <summary>Whoever hosts a world may have written the server anew.</summary>
public sealed class HostileHostTests : IDisposable
{
    const int Messages = 32, Size = 1 << 20;

    readonly TestIsland island = new(connects: false);
    readonly HttpListener host = new();
    readonly int port = FreePort();

    public HostileHostTests()
    {
        host.Prefixes.Add($"http://127.0.0.1:{port}/");
        host.Start();
    }

    [Fact]
    public void An_endless_answer_is_no_answer()
    {
        var asking = island.Get<RestClient>().GetAsync($"http://127.0.0.1:{port}/");
        var answering = Task.Run(async () =>
        {
            var context = await host.GetContextAsync();
            while (true) await context.Response.OutputStream.WriteAsync(new byte[Size], Cancel);
        }, Cancel);

        Assert.Equal(RestResult.ConnectionError, island.Finish(asking).Result);
        Assert.ThrowsAny<Exception>(answering.Wait);
    }

    [Fact]
    public void A_flood_of_messages_comes_in_no_faster_than_the_game_takes_it()
    {
        var read = 0;
        using var connection = new NetworkSender(island.Loop, new($"ws://127.0.0.1:{port}/"), _ => read++);
        var flood = Task.Run(async () =>
        {
            var socket = (await (await host.GetContextAsync()).AcceptWebSocketAsync(null)).WebSocket;
            var message = new Response { Data = ByteString.CopyFrom(new byte[Size]) }.ToByteArray();
            for (var sent = 0; sent < Messages; sent++)
                await socket.SendAsync(message.AsMemory(), WebSocketMessageType.Binary, true, Cancel);
        }, Cancel);
        island.Finish(connection.ConnectAsync(default));

        Assert.False(flood.Wait(TimeSpan.FromSeconds(2), Cancel));
        var start = island.Loop.Now;
        island.Player.Until(() => read == Messages, limit: 1000, what: "the flood");
        Assert.True(island.Loop.Now - start > 2 * Messages);
    }

    static CancellationToken Cancel => TestContext.Current.CancellationToken;

    public void Dispose()
    {
        host.Close();
        island.Dispose();
    }

    static int FreePort()
    {
        using var socket = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0);
        socket.Start();
        return ((IPEndPoint)socket.LocalEndpoint).Port;
    }
}
