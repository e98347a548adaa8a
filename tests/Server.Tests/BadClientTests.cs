using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using Google.Protobuf;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Network;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Whatever one client does, the server goes on and the others notice nothing.</summary>
public sealed class BadClientTests : IAsyncLifetime
{
    TestServer server = null!;
    TestClient bystander = null!;

    public async ValueTask InitializeAsync()
    {
        server = await TestServer.Start();
        bystander = await server.Join("bystander");
    }

    public async ValueTask DisposeAsync()
    {
        Assert.NotEmpty((await bystander.Ask(new InventoryInfoRequest())).Item);
        await bystander.DisposeAsync();
        await server.DisposeAsync();
    }

    [Fact]
    public async Task Only_a_fresh_token_of_this_server_opens_a_connection()
    {
        await using var elsewhere = await TestServer.Start();
        var old = await server.SignIn();
        server.Time.Advance(TimeSpan.FromDays(2));
        var fresh = await server.SignIn();
        var parts = fresh.Split('.');

        foreach (var token in (string[])
        [
            "", "nonsense", "a.b.c", old,
            await elsewhere.SignIn(),
            $"{parts[0]}.{old.Split('.')[1]}.{parts[2]}",
            $"{parts[0]}.{parts[1]}.",
        ])
        {
            var socket = new ClientWebSocket();
            socket.Options.CollectHttpResponseDetails = true;
            await Assert.ThrowsAsync<WebSocketException>(() => TestClient.Connect(server.GameAddress, token, socket));
            Assert.Equal(HttpStatusCode.Forbidden, socket.HttpStatusCode);
        }
        await using var client = await TestClient.Connect(server.GameAddress, fresh);
    }

    [Theory]
    [InlineData("", HttpStatusCode.BadRequest)]
    [InlineData("{", HttpStatusCode.BadRequest)]
    [InlineData("""{"id":""}""", HttpStatusCode.BadRequest)]
    [InlineData(null, HttpStatusCode.RequestEntityTooLarge)]
    public async Task Nonsense_gets_no_token(string? body, HttpStatusCode status)
    {
        using var http = new HttpClient { BaseAddress = server.Address };
        using var content = new StringContent(body ?? new string(' ', 100_000));
        using var answer = await http.PostAsync("/authenticate/device", content, TestContext.Current.CancellationToken);
        Assert.Equal(status, answer.StatusCode);
    }

    [Fact]
    public async Task A_second_login_replaces_the_first()
    {
        await using var first = await server.Join();
        await using var second = await server.Join();

        var end = await Assert.ThrowsAsync<ClosedException>(first.Receive);
        Assert.Equal((4500, "session replaced"), (end.Code, end.Reason));
        await second.Ask(new ServerTimeRequest());
    }

    [Fact]
    public async Task What_makes_no_sense_is_refused()
    {
        await using var client = await TestClient.Connect(server.GameAddress, await server.SignIn());
        Assert.Equal(StatusCode.DisconnectOutOfSync, await client.Refuse(new InventoryInfoRequest()));
        await client.Ask(new LoginRequest());

        Assert.Equal(StatusCode.CommandFailed, await client.Refuse(new CheckPlayerNameRequest()));
        Assert.Equal(StatusCode.InvalidPlayerId, await client.Refuse(new OtherPlayerGameStateRequest { PlayerId = 7 }));

        await client.Send(new Request { CommandId = (int)CommandCode.SetKeyValue, Data = Noise(100) });
        Assert.Equal(StatusCode.InvalidData, (StatusCode)(await client.Receive()).StatusCode);
    }

    [Fact]
    public async Task Noise_ends_the_connection()
    {
        await using var client = await server.Join();
        await client.Send(Noise(1000).ToByteArray());
        await Assert.ThrowsAsync<ClosedException>(client.Receive);
    }

    [Fact]
    public async Task A_part_of_impossible_size_is_the_clients_fault()
    {
        var cancel = TestContext.Current.CancellationToken;
        using var client = new TcpClient();
        await client.ConnectAsync(IPAddress.Loopback, server.Address.Port, cancel);
        await client.GetStream().WriteAsync(
            "POST /gelf HTTP/1.1\r\nHost: x\r\nTransfer-Encoding: chunked\r\n\r\n7FFFFFFFFFFFFFFF\r\n"u8.ToArray(), cancel);

        using var answer = new StreamReader(client.GetStream());
        Assert.StartsWith("HTTP/1.1 400", await answer.ReadLineAsync(cancel));
    }

    [Fact]
    public async Task An_endless_message_ends_the_connection()
    {
        await using var client = await server.Join();
        await Assert.ThrowsAnyAsync<Exception>(async () =>
        {
            var part = new byte[64 << 10];
            while (true)
                await client.Send(part, isWhole: false);
        });
    }

    [Fact]
    public async Task Who_never_reads_is_cut_off()
    {
        await using var client = await server.Join();
        await client.Ask(TestDesign.LongTexts());
        await Assert.ThrowsAnyAsync<Exception>(async () =>
        {
            while (true)
                await client.Send(new KeyValueInfoRequest());
        });
    }

    [Fact]
    public async Task What_waits_for_a_client_is_limited_by_its_size()
    {
        const int Messages = 99;
        await using var client = await server.Join();
        var letter = new InboxMessageTitleParam { TitleProtoMessage = Noise(200_000) };
        await server.Inside(game =>
        {
            for (var count = 0; count < Messages; count++)
                game.Get<Players>()[2].Push(new InboxUpdateResponse { Message = { letter } });
        });
        await Assert.ThrowsAnyAsync<WebSocketException>(async () =>
        {
            for (var count = 0; count < Messages; count++)
                await client.Receive();
        });
    }

    [Fact]
    public async Task A_closed_connection_ends_though_the_client_never_reads()
    {
        using var line = new NarrowLine();
        var end = line.Connection.Run(_ => Task.CompletedTask);
        line.Connection.Answer(new(), StatusCode.Ok, Noise(1_000_000));
        line.Connection.Close(WebSocketCloseStatus.NormalClosure, "session replaced");

        await end.WaitAsync(TimeSpan.FromMinutes(1), TestContext.Current.CancellationToken);
    }

    [Fact]
    public async Task Pings_are_answered_while_a_large_answer_is_on_its_way()
    {
        const byte Ping = 0x89, Pong = 0x8A, IsLast = 0x80;
        using var line = new NarrowLine();
        var end = line.Connection.Run(_ => Task.CompletedTask);
        line.Connection.Answer(new(), StatusCode.Ok, Noise(1_000_000));

        for (byte frame = 0; frame != Pong; frame = line.ReadFrame())
        {
            Assert.Equal(0, frame & IsLast);
            line.Client.Write([Ping, 0x80, 0, 0, 0, 0]);
        }
        line.Client.Close();
        await end;
    }

    /// <summary>A connection whose client gets little more than it reads.</summary>
    sealed class NarrowLine : IDisposable
    {
        readonly TcpClient here, there = new() { ReceiveBufferSize = 4096 };

        public NarrowLine()
        {
            using var listener = new TcpListener(IPAddress.Loopback, 0);
            listener.Start();
            there.Connect((IPEndPoint)listener.LocalEndpoint);
            here = listener.AcceptTcpClient();
            here.SendBufferSize = 4096;
            Connection = new(WebSocket.CreateFromStream(here.GetStream(), new() { IsServer = true }), player: 2);
        }

        public Connection Connection { get; }

        public NetworkStream Client => there.GetStream();

        /// <summary>Returns its first byte, which tells its kind.</summary>
        public byte ReadFrame()
        {
            var head = Read(2);
            var length = head[1] switch
            {
                126 => BinaryPrimitives.ReadUInt16BigEndian(Read(2)),
                127 => (int)BinaryPrimitives.ReadInt64BigEndian(Read(8)),
                var few => few,
            };
            Read(length);
            return head[0];
        }

        public void Dispose()
        {
            here.Dispose();
            there.Dispose();
        }

        byte[] Read(int count)
        {
            var bytes = new byte[count];
            Client.ReadExactly(bytes);
            return bytes;
        }
    }

    static ByteString Noise(int length)
    {
        var bytes = new byte[length];
        new Random(3).NextBytes(bytes);
        return ByteString.CopyFrom(bytes);
    }
}
