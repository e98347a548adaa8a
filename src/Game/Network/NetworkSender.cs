using System.Net.WebSockets;
using System.Threading.Channels;
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>One WebSocket to a server. Each connection attempt gets a new one.</summary>
/// <param name="push">Receives the frames that answer no request.</param>
sealed class NetworkSender(GameLoop loop, RestClient rest, Uri address, Action<Response> push) : IDisposable
{
    /// <summary>Seconds after which a question gives up.</summary>
    const double SingleMessageTimeout = 11;

    /// <summary>
    /// Seconds after which a connection without an answer counts as lost. What must be done once isn't asked again
    /// before that: its second answer would bring back what later ones have changed.
    /// </summary>
    const double SilenceTimeout = 30;

    /// <summary>How many bytes may wait for the game. A server that sends more meanwhile has to wait.</summary>
    const int MaxUnread = 1 << 20;

    /// <summary>
    /// How many bytes that it didn't ask for the game takes in so many seconds: it may keep them all.
    /// </summary>
    const int MaxPushed = 1 << 20, PushPeriod = 5;

    /// <summary>What a waiting message takes besides its data.</summary>
    const int MessageOverhead = 200;

    readonly ClientWebSocket socket = new()
    {
        Options =
        {
            KeepAliveInterval = TimeSpan.FromSeconds(5),
            KeepAliveTimeout = TimeSpan.FromSeconds(10),
            CollectHttpResponseDetails = true,
        },
    };

    readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    readonly SortedDictionary<int, PendingRequest> pending = [];
    readonly TaskCompletionSource<WebsocketConnectionLostException> lost = new();
    int sequenceNumber, pushed;
    double pushPeriodEnd;

    /// <summary>Completes with the reason when the connection ends, whoever ends it.</summary>
    public Task<WebsocketConnectionLostException> Lost => lost.Task;

    public bool IsLost => lost.Task.IsCompleted;

    /// <exception cref="WebsocketConnectionLostException">The server isn't there, or refuses the upgrade.</exception>
    public async Task ConnectAsync(AuthToken token)
    {
        socket.Options.SetRequestHeader("Authorization", $"Bearer {token.Token}");
        try
        {
            await loop.Outside(Task.Run(() => rest.OpenAsync(socket, address)));
        }
        catch (Exception cause) when (IsEnd(cause))
        {
            End(new($"Failed to connect to server {cause.Message}", cause) { HttpStatus = (int)socket.HttpStatusCode });
            throw lost.Task.Result;
        }
        Guard.InBackground(() => Task.Run(SendAllAsync));
        Guard.InBackground(() => Task.Run(ReceiveAllAsync));
        Guard.InBackground(WatchTimeoutsAsync);
    }

    /// <param name="key">Stays the same when the request is sent again: the server carries it out once.</param>
    /// <exception cref="NetworkException">The server refuses.</exception>
    /// <exception cref="TimeoutException">It doesn't answer. Only for <see cref="IFailsOnConnectionLoss"/>.</exception>
    public async Task<TResponse> SendNetworkMessageAsync<TResponse>(IRequest<TResponse> request, long? key = null)
        where TResponse : IMessage<TResponse>, new()
    {
        if (IsLost) throw lost.Task.Result;
        var command = Commands.Of(request.GetType());
        var entry = pending[++sequenceNumber] = new(command, loop.Now, new());
        var envelope = new Request
        {
            CommandId = (int)command.Code, SequenceNumber = sequenceNumber, Data = request.ToByteString(),
        };
        if (key is not null) envelope.RequestKey = key.Value;
        outgoing.Writer.TryWrite(envelope.ToByteArray());
        var answer = await loop.Outside(entry.Answer.Task);
        var response = Wire.Read<TResponse>(answer.Data);
        return (StatusCode)answer.StatusCode is var status and not StatusCode.Ok
            ? throw new NetworkException(command.Code, status, response)
            : response;
    }

    public void Dispose() => End(new("The connection was closed"));

    void End(WebsocketConnectionLostException reason)
    {
        if (!lost.TrySetResult(reason)) return;
        outgoing.Writer.TryComplete();
        socket.Dispose();
        foreach (var entry in pending.Values.ToList()) entry.Answer.TrySetException(reason);
    }

    void Dispatch(Response response)
    {
        if (IsLost) return;
        if (pending.Remove(response.SequenceNumber, out var entry))
        {
            entry.Answer.SetResult(response);
            return;
        }
        pushed += response.Data.Length + MessageOverhead;
        if (response.SequenceNumber <= 0) push(response);
    }

    /// <summary>Ends when the game has read all that was posted, and may take more.</summary>
    Task CatchUpAsync()
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        loop.Post(() => Guard.InBackground(async () =>
        {
            if (pushed > MaxPushed)
            {
                await loop.Until(() => IsLost || loop.Now >= pushPeriodEnd);
                (pushed, pushPeriodEnd) = (0, loop.Now + PushPeriod);
            }
            done.SetResult();
        }));
        return done.Task;
    }

    async Task WatchTimeoutsAsync()
    {
        while (!IsLost)
        {
            FailOverdueRequests();
            await loop.Delay(.25);
            await loop.Until(() => IsLost || pending.Count > 0);
        }
    }

    /// <summary>An answer that comes after all is dropped.</summary>
    void FailOverdueRequests()
    {
        foreach (var (number, entry) in pending.ToList())
        {
            var waited = loop.Now - entry.SentAt;
            if (waited < (entry.Command.SurvivesLostConnection ? SilenceTimeout : SingleMessageTimeout)) continue;
            var trouble = $"No response received for request [{entry.Command.Code}] in {waited:0} seconds";
            if (entry.Command.SurvivesLostConnection)
            {
                End(new(trouble));
                return;
            }
            pending.Remove(number);
            entry.Answer.SetException(new TimeoutException(trouble));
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
            // The receive loop meets the same failure and reports it.
        }
    }

    async Task ReceiveAllAsync()
    {
        var reason = new WebsocketConnectionLostException("The server's message is too large");
        try
        {
            var reader = new FrameReader(socket);
            var unread = 0;
            while (await reader.ReadAsync() is { } response)
            {
                loop.Post(() => Dispatch(response));
                unread += response.Data.Length + MessageOverhead;
                if (unread <= MaxUnread) continue;
                await CatchUpAsync();
                unread = 0;
            }
            reason = new($"The server has ended the connection: {socket.CloseStatus} {socket.CloseStatusDescription}")
            {
                CloseStatus = socket.CloseStatus,
                CloseMessage = socket.CloseStatusDescription,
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

    readonly record struct PendingRequest(Command Command, double SentAt, TaskCompletionSource<Response> Answer);
}
