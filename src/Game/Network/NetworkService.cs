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
    TaskCompletionSource<ServerConnection> door = new();
    int unanswered;

    public IValue<bool> IsConnected => isConnected;

    public Task<TResponse> Send<TResponse>(IRequest<TResponse> request, bool isShared = false)
        where TResponse : IMessage<TResponse>, new()
    {
        if (!isShared) return AskAsync(request);
        if (shared.TryGetValue(request, out var equal)) return (Task<TResponse>)equal;
        return AskSharedAsync(request);
    }

    /// <summary>Lets requests pass. Those that have waited go first, in their order.</summary>
    public void Open(ServerConnection connection)
    {
        if (door.Task.IsCompleted) door = new();
        door.SetResult(connection);
    }

    /// <summary>Waits until nobody waits for an answer: before that, nobody else may play.</summary>
    public Task AnswerAllAsync() => Loop.Until(() => unanswered == 0);

    public void SetConnected(bool value) => isConnected.Current = value;

    protected override void Initialize() => Loop.Quitting.Register(() => door.TrySetCanceled());

    async Task<TResponse> AskSharedAsync<TResponse>(IRequest<TResponse> request) where TResponse : IMessage<TResponse>, new()
    {
        var answer = AskAsync(request);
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

    async Task<TResponse> AskAsync<TResponse>(IRequest<TResponse> request) where TResponse : IMessage<TResponse>, new()
    {
        unanswered++;
        try
        {
            return await AskUntilAnsweredAsync(request);
        }
        finally
        {
            unanswered--;
        }
    }

    async Task<TResponse> AskUntilAnsweredAsync<TResponse>(IRequest<TResponse> request)
        where TResponse : IMessage<TResponse>, new()
    {
        var key = BitConverter.ToInt64(RandomNumberGenerator.GetBytes(sizeof(long)));
        while (true)
        {
            var connection = await ConnectionAsync();
            try
            {
                var answer = await connection.Ask(request, key);
                setup.Receive(answer);
                return answer;
            }
            catch (WebsocketConnectionLostException) when (request is not IFailsOnConnectionLoss)
            {
                // The next connection carries it again. The server knows the key, so nothing is paid twice.
            }
        }
    }

    Task<ServerConnection> ConnectionAsync()
    {
        Loop.Quitting.ThrowIfCancellationRequested();
        if (door.Task is { IsCompletedSuccessfully: true, Result.IsLost: true }) door = new();
        return door.Task;
    }
}
