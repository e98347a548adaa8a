using System.Net.WebSockets;
using System.Threading.Channels;
using Google.Protobuf;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>One WebSocket of a player. What is sent never makes the sender wait.</summary>
sealed class Connection(WebSocket socket, long player)
{
    /// <summary>Far above any request of the game.</summary>
    const int MaxRequestSize = 256 << 10;

    /// <summary>A client that lets more messages or bytes wait is cut off.</summary>
    const int MaxWaiting = 1000, MaxWaitingSize = 1 << 20;

    const int PartSize = 16 << 10;

    static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(5);

    readonly Channel<byte[]> outgoing = Channel.CreateBounded<byte[]>(new BoundedChannelOptions(MaxWaiting)
    {
        SingleReader = true,
        AllowSynchronousContinuations = true,
    });

    readonly TaskCompletionSource closing = new(TaskCreationOptions.RunContinuationsAsynchronously);
    byte[] buffer = new byte[4096];
    int waitingSize;
    (WebSocketCloseStatus Code, string Reason)? closeStatus;

    public long Player => player;
    public bool IsLoggedIn { get; set; }
    public bool IsClosing => closeStatus is not null;

    /// <summary>Whether the client has the player's state: it gets no pushes before that.</summary>
    public bool HasGameState { get; set; }

    /// <summary>Whether the client wants all pushes here, in order with the answers.</summary>
    public bool TakesAllPushes { get; set; }

    /// <summary>Handles one request after another until the connection ends.</summary>
    public async Task Run(Func<Request, Task> handle)
    {
        Task sending = SendAll(), receiving = ReceiveAll(handle), both = Task.WhenAll(sending, receiving);
        await Task.WhenAny(sending, receiving, closing.Task);
        Close(WebSocketCloseStatus.NormalClosure, "goodbye");
        try
        {
            await both.WaitAsync(CloseTimeout);
        }
        catch (TimeoutException)
        {
            socket.Abort();
            await both;
        }
    }

    public void Answer(Request request, StatusCode status, ByteString data) =>
        Send(request.CommandId, request.SequenceNumber, status, data);

    public void Push(IPush message) =>
        Send((int)Commands.Of(message.GetType()).Code, 0, StatusCode.Ok, message.ToByteString());

    /// <summary>
    /// Ends the connection after what was sent, if the client reads that soon. It looks for numbers in the reason.
    /// </summary>
    public void Close(WebSocketCloseStatus code, string reason)
    {
        closeStatus ??= (code, reason);
        outgoing.Writer.TryComplete();
        closing.TrySetResult();
    }

    void Send(int command, int sequenceNumber, StatusCode status, ByteString data)
    {
        var frame = new Response
        {
            CommandId = command,
            SequenceNumber = sequenceNumber,
            StatusCode = (int)status,
            Data = data,
        }.ToByteArray();
        // A single frame may be larger.
        var isTooMuch = Interlocked.Add(ref waitingSize, frame.Length) - frame.Length > MaxWaitingSize;
        if ((isTooMuch || !outgoing.Writer.TryWrite(frame)) && !IsClosing)
            socket.Abort();
    }

    async Task SendAll()
    {
        try
        {
            await foreach (var frame in outgoing.Reader.ReadAllAsync())
            {
                Interlocked.Add(ref waitingSize, -frame.Length);
                await SendInParts(frame);
            }
            await socket.CloseOutputAsync(closeStatus!.Value.Code, closeStatus.Value.Reason, default);
        }
        catch (Exception e) when (IsEnd(e)) { }
    }

    /// <summary>In between, pings are answered: a client on a slow line gives up without that.</summary>
    async Task SendInParts(ReadOnlyMemory<byte> frame)
    {
        for (; frame.Length > PartSize; frame = frame[PartSize..])
            await socket.SendAsync(frame[..PartSize], WebSocketMessageType.Binary, endOfMessage: false, default);
        await socket.SendAsync(frame, WebSocketMessageType.Binary, endOfMessage: true, default);
    }

    async Task ReceiveAll(Func<Request, Task> handle)
    {
        try
        {
            while (await Receive() is { } request)
                await handle(request);
        }
        catch (MalformedMessageException)
        {
            Close(WebSocketCloseStatus.InvalidPayloadData, "unreadable message");
        }
        catch (Exception e) when (IsEnd(e)) { }
    }

    /// <summary>Null when the client closes.</summary>
    async Task<Request?> Receive()
    {
        var length = 0;
        while (true)
        {
            if (length == buffer.Length)
                Array.Resize(ref buffer, length * 2);
            var arriving = socket.ReceiveAsync(buffer.AsMemory(length), default);
            // Somebody who sends without a pause mustn't keep a thread from all others.
            if (arriving.IsCompleted)
                await Task.Yield();
            var part = await arriving;
            length += part.Count;
            if (part.MessageType == WebSocketMessageType.Close)
                return null;
            if (length > MaxRequestSize)
                throw new MalformedMessageException("The request is too large.");
            if (!part.EndOfMessage)
                continue;
            if (part.MessageType == WebSocketMessageType.Binary)
                return Wire.Read<Request>(buffer.AsSpan(0, length));
            length = 0;
        }
    }

    /// <summary>The other side has gone, or was cut off.</summary>
    static bool IsEnd(Exception e) => e is WebSocketException or OperationCanceledException or ObjectDisposedException;
}
