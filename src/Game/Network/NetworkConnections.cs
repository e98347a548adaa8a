using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>The two connections that a playing client has: one for requests and one for news. Neither lives without the other.</summary>
sealed class NetworkConnections(GameSetup setup)
{
    static readonly Task<WebsocketConnectionLostException> Never = new TaskCompletionSource<WebsocketConnectionLostException>().Task;

    ServerConnection? game, notification;

    public ServerConnection Game => game ?? throw new InvalidOperationException("Connect first.");

    /// <summary>Completes with the reason as soon as one of them is gone.</summary>
    public Task<WebsocketConnectionLostException> Lost { get; private set; } = Never;

    public Task ConnectAsync(ServerEnvironmentData environment, AuthToken token)
    {
        Disconnect();
        game = new(setup.Stage.Loop, new($"{environment.GameEndpoint}/client"), Take);
        notification = new(setup.Stage.Loop, new($"{environment.NotificationEndpoint}/client"), Take);
        Lost = Task.WhenAny(game.Lost, notification.Lost).Unwrap();
        return Task.WhenAll(game.OpenAsync(token), notification.OpenAsync(token));
    }

    /// <summary>Ends both, which counts as a loss.</summary>
    public void Break()
    {
        game?.Dispose();
        notification?.Dispose();
    }

    public void Disconnect()
    {
        Lost = Never;
        Break();
        game = notification = null;
    }

    /// <summary>What the server sends unasked goes to the feature that listens for it.</summary>
    void Take(Response push)
    {
        var code = (CommandCode)push.CommandId;
        if (setup.Pushes.TryGetValue(code, out var handle) && Commands.Of(code)?.Response is { } message)
        {
            var news = Wire.Read(message, push.Data);
            setup.Receive(news);
            handle(news);
        }
        else
            Log.Warning<NetworkConnections>($"Received an unhandled push message from server Command[{code}]");
    }
}
