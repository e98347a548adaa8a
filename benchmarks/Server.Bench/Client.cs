/*
 * Speaks the game's binary protocol over a web socket, one request at a time. SignIn fetches a
 * token by HTTP and Connect opens a socket with it; Join does both, then logs in and asks for the
 * game state. Ask and Hear read through Receive into the same buffer, so on one client they must
 * not overlap, and what they pass over is gone.
 */
using System.Net.Http.Json;
using System.Net.WebSockets;
using System.Text.Json;
using Google.Protobuf;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Bench;

/// <summary>The least that can ask a server something.</summary>
sealed class Client(ClientWebSocket socket) : IDisposable
{
    /// <summary>
    /// Receive puts a whole message together in here, so none may be longer than 262,144 bytes.
    /// </summary>
    readonly byte[] buffer = new byte[256 << 10];
    int sent;

    public static async Task<string> SignIn(Uri server, string device)
    {
        var anyCertificate = HttpClientHandler.DangerousAcceptAnyServerCertificateValidator;
        using var handler = new HttpClientHandler { ServerCertificateCustomValidationCallback = anyCertificate };
        using var http = new HttpClient(handler) { BaseAddress = server };
        // Short names are filled up with blanks to 16 characters, "grown" with eleven; longer ones
        // stay as they are.
        using var answer = await http.PostAsJsonAsync("/authenticate/device", new { id = device.PadRight(16) });
        return (await answer.Content.ReadFromJsonAsync<JsonElement>()).GetProperty("jwt").GetString()!;
    }

    public static async Task<Client> Join(Uri server, string device)
    {
        var token = await SignIn(server, device);
        var scheme = server.Scheme == Uri.UriSchemeHttps ? "wss" : "ws";
        var client = await Connect(new($"{scheme}://{server.Authority}/game/client"), token);
        await client.Ask(new LoginRequest { WantsPushesInOrder = true });
        await client.Ask(new PlayerGameStateRequest());
        return client;
    }

    public static async Task<Client> Connect(Uri address, string token = "")
    {
        var socket = new ClientWebSocket();
        socket.Options.RemoteCertificateValidationCallback = (_, _, _, _) => true;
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
        // Only null leaves the key out. Zero is a key like others, and the loops that count from 0
        // send it.
        if (key is { } known)
            frame.RequestKey = known;
        await socket.SendAsync(frame.ToByteArray(), WebSocketMessageType.Binary, true, default);
        // Reads on until an answer bears this request's number. From an echo the request's own
        // bytes come back and are read as a Response.
        Response answer;
        do answer = await Receive();
        while (answer.SequenceNumber != sent); // Pushes come in between.
        if ((StatusCode)answer.StatusCode is not (StatusCode.Ok or StatusCode.Undefined)) // An echo has no status.
            throw new InvalidOperationException($"{request.GetType().Name}: {(StatusCode)answer.StatusCode}");
    }

    /// <summary>Passes over all other pushes.</summary>
    public async Task Hear(CommandCode push)
    {
        // A push that waits unread in the socket is still found, but one that an earlier Ask has
        // passed over is not.
        while ((await Receive()).CommandId != (int)push) { }
    }

    public void Dispose() => socket.Dispose();

    async Task<Response> Receive()
    {
        // Each part goes behind the last: parts of 4096 and 100 bytes are parsed together as 4196.
        for (var length = 0;;)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(length), default);
            length += part.Count;
            if (part.EndOfMessage)
                return Response.Parser.ParseFrom(buffer, 0, length);
        }
    }
}
