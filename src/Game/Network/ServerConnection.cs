/*
 * Carries protobuf requests and answers over one WebSocket and pairs them by sequence number.
 * OpenAsync must come first: it connects and starts three loops, which send queued frames,
 * receive, and watch for silence. Ask queues a frame and waits; the receiving loop posts each
 * response to the game loop, where Take completes the waiting question or hands on a push. Every
 * ending runs through End, which fails what still waits. The dictionary of questions has no lock,
 * so work on it belongs on the game loop.
 */
using System.Net.WebSockets;
using System.Threading.Channels;
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>One WebSocket to the server. It serves until it is lost; then another one takes its place.</summary>
/// <param name="push">Hears of what the server sends unasked.</param>
sealed class ServerConnection(GameLoop loop, Uri address, Action<Response> push) : IDisposable
{
    /// <summary>Seconds until a request counts as unanswered.</summary>
    const double Patience = 11;

    static readonly TimeSpan ConnectTime = TimeSpan.FromSeconds(5);

    /// <summary>
    /// Pings go out every 5 s and have 10 s to be answered, so a dead line ends the receiving loop
    /// even when nothing is asked. Without the collected response details there would be no
    /// HttpStatus, by which Setbacks tells a 403 from a 503.
    /// </summary>
    readonly ClientWebSocket socket = new()
    {
        Options =
        {
            KeepAliveInterval = TimeSpan.FromSeconds(5),
            KeepAliveTimeout = TimeSpan.FromSeconds(10),
            CollectHttpResponseDetails = true,
            Proxy = null, // It would know nothing of a server on this machine.
        },
    };

    /// <summary>
    /// A WebSocket allows one send at a time, so requests queue here for the single loop that
    /// sends.
    /// </summary>
    readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    /// <summary>
    /// Sorted by sequence number, so GiveUp meets the oldest question first.
    /// </summary>
    readonly SortedDictionary<int, Question> unanswered = [];
    /// <summary>
    /// Holds the exception as a result, not as a fault: awaiting it returns the reason instead of
    /// throwing.
    /// </summary>
    readonly TaskCompletionSource<WebsocketConnectionLostException> lost = new();
    int asked;

    /// <summary>Completes with the reason when the connection ends, whoever ends it.</summary>
    public Task<WebsocketConnectionLostException> Lost => lost.Task;

    public bool IsLost => lost.Task.IsCompleted;

    /// <exception cref="WebsocketConnectionLostException">The server isn't there, or lets nobody in.</exception>
    public async Task OpenAsync(AuthToken token)
    {
        SafeAddress.Require(address);
        socket.Options.SetRequestHeader("Authorization", $"Bearer {token.Token}");
        using var patience = new CancellationTokenSource(ConnectTime);
        try
        {
            await loop.Outside(Task.Run(() => socket.ConnectAsync(address, patience.Token)));
        }
        catch (Exception cause) when (IsEnd(cause))
        {
            // The status is read before End disposes the socket. If Dispose has ended the
            // connection meanwhile, its reason stands and is the one thrown.
            End(new($"{address} lets nobody in", cause) { HttpStatus = (int)socket.HttpStatusCode });
            throw lost.Task.Result;
        }
        Guard.InBackground(() => Task.Run(SendAllAsync));
        Guard.InBackground(() => Task.Run(ReceiveAllAsync));
        Guard.InBackground(WatchAsync);
    }

    /// <param name="key">Stays the same when the request is sent again: the server carries it out once.</param>
    /// <exception cref="NetworkException">The server refuses.</exception>
    public async Task<TResponse> Ask<TResponse>(IRequest<TResponse> request, long? key = null)
        where TResponse : IMessage<TResponse>, new()
    {
        if (IsLost) throw lost.Task.Result;
        var command = Commands.Of(request.GetType());
        // Registered before the frame is queued, so no answer can come too early. Numbers start at
        // 1, which leaves 0 and below to pushes.
        var question = unanswered[++asked] = new(command, loop.Now, new());
        var envelope = new Request { CommandId = (int)command.Code, SequenceNumber = asked, Data = request.ToByteString() };
        if (key is not null) envelope.RequestKey = key.Value;
        outgoing.Writer.TryWrite(envelope.ToByteArray());
        var answer = await loop.Outside(question.Answer.Task);
        // Read before the status is judged, because a refusal carries its body: Setbacks takes a
        // banned player's id from it.
        var response = Wire.Read<TResponse>(answer.Data);
        return (StatusCode)answer.StatusCode is var status and not StatusCode.Ok
            ? throw new NetworkException(command.Code, status, response)
            : response;
    }

    public void Dispose() => End(new("The connection was closed"));

    void End(WebsocketConnectionLostException reason)
    {
        // The first reason wins. A later call, such as the one the receiving loop posts after
        // Dispose, changes nothing.
        if (!lost.TrySetResult(reason)) return;
        outgoing.Writer.TryComplete();
        socket.Dispose();
        foreach (var question in unanswered.Values.ToList()) question.Answer.TrySetException(reason);
    }

    void Take(Response response)
    {
        // End leaves the questions it has failed in the dictionary, and completing one a second
        // time would throw.
        if (IsLost) return;
        if (response.SequenceNumber <= 0) push(response);
        else if (unanswered.Remove(response.SequenceNumber, out var question)) question.Answer.SetResult(response);
    }

    async Task WatchAsync()
    {
        for (; !IsLost; await loop.Delay(.25))
            if (unanswered.Count > 0) GiveUp();
    }

    /// <summary>Fleeting requests fail alone. For all others, a server that stays silent is a lost one.</summary>
    void GiveUp()
    {
        // Asked at 0 s, a request that doesn't survive a lost connection times out at about 11 s.
        // Any other is left until 22 s and then ends the connection for all. The copy allows
        // removal during the walk.
        foreach (var (number, question) in unanswered.Where(entry => loop.Now - entry.Value.AskedAt >= Patience).ToList())
        {
            var silence = loop.Now - question.AskedAt;
            var complaint = $"No response received for request [{question.Command.Code}] in {silence:0} seconds";
            if (silence >= 2 * Patience)
            {
                End(new(complaint));
                return;
            }
            if (!question.Command.SurvivesLostConnection && unanswered.Remove(number))
                question.Answer.SetException(new TimeoutException(complaint));
        }
    }

    async Task SendAllAsync()
    {
        try
        {
            await foreach (var frame in outgoing.Reader.ReadAllAsync())
                await socket.SendAsync(frame.AsMemory(), WebSocketMessageType.Binary, true, default);
        }
        catch (Exception cause) when (IsEnd(cause))
        {
            // Whoever receives learns it too, and says so.
        }
    }

    async Task ReceiveAllAsync()
    {
        // Remains the reason if an exception escapes that IsEnd doesn't know.
        var reason = new WebsocketConnectionLostException("The server can't be understood");
        try
        {
            var reader = new FrameReader(socket);
            while (await reader.ReadAsync() is { } response) loop.Post(() => Take(response));
            reason = new($"The server has ended the connection: {socket.CloseStatus} {socket.CloseStatusDescription}")
            {
                CloseStatus = socket.CloseStatus,
            };
        }
        catch (Exception cause) when (IsEnd(cause))
        {
            reason = new("The connection broke", cause);
        }
        finally
        {
            loop.Post(() => End(reason));
        }
    }

    static bool IsEnd(Exception e) => e is WebSocketException or OperationCanceledException or ObjectDisposedException;

    readonly record struct Question(Command Command, double AskedAt, TaskCompletionSource<Response> Answer);
}
