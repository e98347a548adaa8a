using System.Net.Http.Json;
using System.Net.WebSockets;
using System.Text.Json;
using Google.Protobuf;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>As much of a client as it takes to talk to the server.</summary>
sealed class TestClient(ClientWebSocket socket) : IAsyncDisposable
{
    readonly byte[] buffer = new byte[1 << 20];
    int sent;

    /// <summary>What came unasked, in order.</summary>
    public List<Response> Pushes { get; } = [];

    public ClientWebSocket Socket => socket;

    /// <summary>Comes in as the game does.</summary>
    public static async Task<TestClient> Join(Uri server, string device = "device")
    {
        using var http = new HttpClient { BaseAddress = server };
        var list = await http.GetFromJsonAsync<JsonElement>("/public/environment/all", Cancel);
        var environment = Assert.Single(list.GetProperty("serverEnvironments").EnumerateArray());
        string Endpoint(string name) => environment.GetProperty(name + "Endpoint").GetString()!;

        var token = await SignIn(new(Endpoint("authentication")), device);
        var client = await Connect(new($"{Endpoint("game")}/client"), token);
        await client.Ask(new LoginRequest { WantsPushesInOrder = true });
        await client.Ask(new PlayerGameStateRequest());
        return client;
    }

    /// <summary>Long enough to be accepted.</summary>
    public static string DeviceId(string name) => name.PadRight(16, '.');

    public static async Task<string> SignIn(Uri server, string device)
    {
        using var http = new HttpClient { BaseAddress = server };
        using var answer = await http.PostAsJsonAsync("/authenticate/device", new { id = DeviceId(device) }, Cancel);
        var pass = await answer.EnsureSuccessStatusCode().Content.ReadFromJsonAsync<JsonElement>(Cancel);
        return pass.GetProperty("jwt").GetString()!;
    }

    public static async Task<TestClient> Connect(Uri address, string token, ClientWebSocket? socket = null)
    {
        socket ??= new();
        socket.Options.SetRequestHeader("Authorization", $"Bearer {token}");
        await socket.ConnectAsync(address, Cancel);
        return new(socket);
    }

    public async Task<TResponse> Ask<TResponse>(IRequest<TResponse> request, long? key = null)
        where TResponse : IMessage<TResponse>, new() => Wire.Read<TResponse>(await Succeed(request, key));

    public async Task<ByteString> Succeed(IMessage request, long? key = null)
    {
        var answer = await Try(request, key);
        Assert.Equal(StatusCode.Ok, (StatusCode)answer.StatusCode);
        return answer.Data;
    }

    public async Task<StatusCode> Refuse(IMessage request) => (StatusCode)(await Try(request)).StatusCode;

    /// <summary>The whole answer, a refusal included.</summary>
    public async Task<Response> Try(IMessage request, long? key = null)
    {
        await Send(request, key);
        while (true)
        {
            var message = await Receive();
            if (message.SequenceNumber == sent)
                return message;
            Pushes.Add(message);
        }
    }

    public Task Send(IMessage request, long? key = null)
    {
        var frame = new Request
        {
            CommandId = (int)Commands.Of(request.GetType()).Code,
            SequenceNumber = ++sent,
            Data = request.ToByteString(),
        };
        if (key is { } known)
            frame.RequestKey = known;
        return Send(frame);
    }

    public Task Send(Request request) => Send(request.ToByteArray());

    public Task Send(byte[] frame, bool isWhole = true) =>
        socket.SendAsync(frame, WebSocketMessageType.Binary, isWhole, Cancel);

    public async Task<Response> Receive()
    {
        var length = 0;
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(length), Cancel);
            if (part.MessageType == WebSocketMessageType.Close)
                throw new ClosedException(socket.CloseStatus, socket.CloseStatusDescription);
            length += part.Count;
            if (part.EndOfMessage)
                return Wire.Read<Response>(buffer.AsSpan(0, length));
        }
    }

    public ValueTask DisposeAsync()
    {
        socket.Dispose();
        return ValueTask.CompletedTask;
    }

    static CancellationToken Cancel => TestContext.Current.CancellationToken;
}

sealed class ClosedException(WebSocketCloseStatus? code, string? reason) : Exception($"Closed: {code} {reason}")
{
    public int Code => (int)(code ?? 0);
    public string? Reason => reason;
}
