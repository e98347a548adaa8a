/*
 * Lets the game's network code meet a host that answers with floods, redirects and nonsense. An
 * HttpListener on a free local port plays the host on background tasks, while the TestIsland
 * supplies the RestClient and the loop, which Finish and Until keep running. The host's loops have
 * no end of their own: they stop when the test is cancelled, the client hangs up or Dispose closes
 * the listener.
 */
using System.Buffers.Text;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using Google.Protobuf;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;

namespace Kestrel.Tidewood.Game.Tests.Network;

/// <summary>Whoever hosts a world may have written the server anew.</summary>
public sealed class HostileHostTests : IDisposable
{
    const int Size = 1 << 20;

    readonly TestIsland island = new(connects: false);
    readonly HttpListener host = new();
    /// <summary>
    /// Set before the constructor's body runs, which needs the number for the listener's prefix.
    /// </summary>
    readonly int port = FreePort();

    public HostileHostTests()
    {
        host.Prefixes.Add($"http://127.0.0.1:{port}/");
        host.Start();
    }

    [Fact]
    public void An_endless_answer_is_no_answer()
    {
        var asking = Rest.GetAsync($"http://127.0.0.1:{port}/");
        var answering = Task.Run(async () =>
        {
            var context = await host.GetContextAsync();
            while (true) await context.Response.OutputStream.WriteAsync(new byte[Size], Cancel);
        }, Cancel);

        Assert.Equal(RestResult.ConnectionError, island.Finish(asking).Result);
        // The loop can end only by an exception, here because the client has hung up and writing
        // fails.
        Assert.ThrowsAny<Exception>(answering.Wait);
    }

    [Fact]
    public void A_flood_of_messages_comes_in_no_faster_than_the_game_takes_it()
    {
        var read = 0;
        using var connection = Connection(_ => read++);
        Task.Run(async () =>
        {
            var socket = (await (await host.GetContextAsync()).AcceptWebSocketAsync(null)).WebSocket;
            // Slightly more than 1,048,576 bytes, as the field's tag and length are added to the
            // data.
            var message = new Response { Data = ByteString.CopyFrom(new byte[Size]) }.ToByteArray();
            while (true)
                await socket.SendAsync(message.AsMemory(), WebSocketMessageType.Binary, true, Cancel);
        }, Cancel);
        // The handshake needs an answer, so the host's task has to be started before this.
        island.Finish(connection.ConnectAsync(default));

        var start = island.Loop.Now;
        island.Player.Until(() => read == 4, limit: 1000, what: "the flood");
        // Measured by the loop's own clock: four messages of about 1 MiB each may not arrive in
        // less than 10.
        Assert.True(island.Loop.Now - start >= 10);
    }

    [Fact]
    public void A_redirect_leads_nowhere()
    {
        using var elsewhere = new TcpListener(IPAddress.Loopback, 0);
        elsewhere.Start();
        AnswerAll(response => response.Redirect($"http://{elsewhere.LocalEndpoint}/"));

        // The redirect itself comes back as the error, with its status 302, instead of the answer
        // from where it leads.
        Assert.Equal(HttpStatusCode.Found, island.Finish(Rest.GetAsync($"http://127.0.0.1:{port}/")).ErrorStatus);
        using var connection = Connection(_ => { });
        var loss = Assert.Throws<WebsocketConnectionLostException>(
            () => island.Finish(connection.ConnectAsync(default)));
        Assert.Equal((int)HttpStatusCode.Found, loss.HttpStatus);
        Assert.False(elsewhere.Pending());
    }

    /// <summary>
    /// The first list is valid JSON with an entry that is null. The second has a harmless body, but
    /// names a charset that doesn't exist, so decoding it fails.
    /// </summary>
    [Theory]
    [InlineData("application/json", "{\"serverEnvironments\":[null]}")]
    [InlineData("application/json; charset=driftwood", "{}")]
    public void A_list_that_makes_no_sense_counts_as_none(string type, string list)
    {
        AnswerAll(response =>
        {
            response.ContentType = type;
            response.OutputStream.Write(Encoding.UTF8.GetBytes(list));
        });
        // Connects to the island's own server first; only then is the host chosen and asked for
        // its list.
        island.Connect();
        var environments = island.Get<IServerEnvironmentService>();
        environments.ChooseServer(new(new($"http://127.0.0.1:{port}")));
        island.Finish(island.Get<ServerEnvironmentUpdater>().UpdateEnvironmentsAsync(setDefaultsOnFailure: true));
        // With no usable list the endpoint is made from the chosen address: http becomes ws, the
        // port stays, and the path is /game.
        Assert.Equal($"ws://127.0.0.1:{port}/game", environments.GetCurrentSelectedEnvironment().GameEndpoint);
        island.Errors.Clear();
    }

    [Fact]
    public void A_token_that_would_end_its_header_is_none()
    {
        var payload = Base64Url.EncodeToString("{\"playerId\":1,\"exp\":2000000000}"u8);
        // Proves that the payload is good, so in the next line only the line break at the end can
        // be the reason for the empty token.
        Assert.Equal(1, AuthToken.FromJwt(AuthType.DeviceId, $"a.{payload}.b").PlayerId);
        Assert.Equal(default, AuthToken.FromJwt(AuthType.DeviceId, $"a.{payload}.b\n"));
    }

    RestClient Rest => island.Get<RestClient>();

    static CancellationToken Cancel => TestContext.Current.CancellationToken;

    public void Dispose()
    {
        host.Close();
        island.Dispose();
    }

    NetworkSender Connection(Action<Response> push) => new(island.Loop, Rest, new($"ws://127.0.0.1:{port}/"), push);

    /// <summary>
    /// Answers one request after another; disposing the response is what sends it. The task isn't
    /// kept, so its end by an exception doesn't reach the test.
    /// </summary>
    void AnswerAll(Action<HttpListenerResponse> answer) => Task.Run(async () =>
    {
        while (true)
        {
            using var response = (await host.GetContextAsync()).Response;
            answer(response);
        }
    }, Cancel);

    /// <summary>
    /// Port 0 makes the system pick a free port, which is released on return so that the listener
    /// can take it.
    /// </summary>
    static int FreePort()
    {
        using var socket = new TcpListener(IPAddress.Loopback, 0);
        socket.Start();
        return ((IPEndPoint)socket.LocalEndpoint).Port;
    }
}
