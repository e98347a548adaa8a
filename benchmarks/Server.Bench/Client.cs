using System.Net.Http.Json;
using System.Net.WebSockets;
using System.Text.Json;
using Google.Protobuf;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Bench;

/// <summary>The least that can ask a server something.</summary>
sealed class Client(ClientWebSocket socket) : IDisposable
{
    readonly byte[] buffer = new byte[256 << 10];
    int sent;

    public static async Task<Client> Join(Uri server, string device)
    {
        using var http = new HttpClient { BaseAddress = server };
        using var answer = await http.PostAsJsonAsync("/authenticate/device", new { id = device.PadRight(16) });
        var token = (await answer.Content.ReadFromJsonAsync<JsonElement>()).GetProperty("jwt").GetString()!;
        var client = await Connect(new($"ws://{server.Authority}/game/client"), token);
        await client.Ask(new LoginRequest());
        await client.Ask(new PlayerGameStateRequest());
        return client;
    }

    public static async Task<Client> Connect(Uri address, string token = "")
    {
        var socket = new ClientWebSocket();
        socket.Options.SetRequestHeader("Authorization", $"Bearer {token}");
        await socket.ConnectAsync(address, default);
        return new(socket);
    }

    public async Task Ask(IMessage request, long? key = null)
    {
        var frame = new Request
        {
            CommandId = (int)Commands.Of(request.GetType()).Code,
            SequenceNumber = ++sent,
            Data = request.ToByteString(),
        };
        if (key is { } known)
            frame.RequestKey = known;
        await socket.SendAsync(frame.ToByteArray(), WebSocketMessageType.Binary, true, default);
        while (!(await socket.ReceiveAsync(buffer.AsMemory(), default)).EndOfMessage) { }
    }

    public void Dispose() => socket.Dispose();
}
