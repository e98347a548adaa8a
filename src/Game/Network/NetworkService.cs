using System.Security.Cryptography;
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>Carries requests to whichever connection there is, and pushes to the features that listen.</summary>
sealed class NetworkService(GameSetup setup) : GameService, INetworkService
{
    readonly Value<bool> isConnected = new();
    readonly Dictionary<IMessage, Task> shared = [];

    /// <summary>When each request was made that has no answer yet, the oldest first.</summary>
    readonly List<double> waiting = [];

    TaskCompletionSource<NetworkSender> nextConnection = new();

    public IValue<bool> IsConnected => isConnected;

    public bool IsFirstConnectionDone { get; private set; }

    public bool HasPendingRequests => waiting.Count > 0;

    public double LongestWait(double since) =>
        waiting.FindIndex(start => start >= since) is >= 0 and var oldest ? Loop.Now - waiting[oldest] : 0;

    public Task<TResponse> SendNetworkMessageAsync<TResponse>(IRequest<TResponse> request, bool isShared = false)
        where TResponse : IMessage<TResponse>, new()
    {
        if (!isShared) return SendCountedAsync(request);
        if (shared.TryGetValue(request, out var equal)) return CountAsync((Task<TResponse>)equal);
        return SendSharedAsync(request);
    }

    public async Task<TResponse> AskAcrossReconnectsAsync<TResponse>(IRequest<TResponse> request)
        where TResponse : IMessage<TResponse>, new()
    {
        while (true)
        {
            try
            {
                return await SendCountedAsync(request);
            }
            catch (TimeoutException)
            {
                // A connection that stays silent is soon lost.
            }
            catch (WebsocketConnectionLostException)
            {
                // The state after the login would replace an earlier answer.
                await Loop.Until(() => isConnected.Current);
            }
        }
    }

    /// <summary>Lets requests pass. Those that have waited go first, in their order.</summary>
    public void Open(NetworkSender connection)
    {
        if (nextConnection.Task.IsCompleted) nextConnection = new();
        nextConnection.SetResult(connection);
    }

    public void SetConnected(bool value)
    {
        IsFirstConnectionDone |= value;
        isConnected.Current = value;
    }

    protected override void Initialize() => Loop.Quitting.Register(() => nextConnection.TrySetCanceled());

    async Task<TResponse> SendSharedAsync<TResponse>(IRequest<TResponse> request)
        where TResponse : IMessage<TResponse>, new()
    {
        var answer = SendCountedAsync(request);
        shared[request] = answer;
        try
        {
            return await answer;
        }
        finally
        {
            shared.Remove(request);
        }
    }

    Task<TResponse> SendCountedAsync<TResponse>(IRequest<TResponse> request)
        where TResponse : IMessage<TResponse>, new() => CountAsync(SendUntilAnsweredAsync(request));

    /// <summary>Whoever asks the same as another has waited only since then.</summary>
    async Task<TResponse> CountAsync<TResponse>(Task<TResponse> answer)
    {
        var start = Loop.Now;
        waiting.Add(start);
        try
        {
            return await answer;
        }
        finally
        {
            waiting.Remove(start);
        }
    }

    async Task<TResponse> SendUntilAnsweredAsync<TResponse>(IRequest<TResponse> request)
        where TResponse : IMessage<TResponse>, new()
    {
        var isKept = Commands.Of(request.GetType()).SurvivesLostConnection;
        var key = BitConverter.ToInt64(RandomNumberGenerator.GetBytes(sizeof(long)));
        while (true)
        {
            var connection = await ConnectionAsync();
            try
            {
                var answer = await connection.SendNetworkMessageAsync(request, key);
                setup.Receive(answer);
                return answer;
            }
            catch (Exception failure) when (failure.IsUnanswered() && (isKept || Loop.IsQuitting))
            {
                // It is sent again on the next connection. The server knows the key, so nothing is paid twice.
                // A game that quits waits for no connection: the request is cancelled, which is no failure.
            }
        }
    }

    Task<NetworkSender> ConnectionAsync()
    {
        Loop.Quitting.ThrowIfCancellationRequested();
        if (nextConnection.Task is { IsCompletedSuccessfully: true, Result.IsLost: true }) nextConnection = new();
        return nextConnection.Task;
    }
}
