using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>The connections to the game server and the notification server. Losing one ends both.</summary>
sealed class NetworkConnections(GameSetup setup)
{
    static readonly Task<WebsocketConnectionLostException> Never =
        new TaskCompletionSource<WebsocketConnectionLostException>().Task;

    NetworkSender? game, notification;

    public NetworkSender Game => game ?? throw new InvalidOperationException("Connect first.");

    /// <summary>Completes with the reason as soon as one of them is gone.</summary>
    public Task<WebsocketConnectionLostException> Lost { get; private set; } = Never;

    public Task ConnectAsync(ServerEnvironmentData environment, AuthToken token)
    {
        DisconnectAll();
        game = Open(environment.GameEndpoint);
        notification = Open(environment.NotificationEndpoint);
        Lost = Task.WhenAny(game.Lost, notification.Lost).Unwrap();
        return Task.WhenAll(game.ConnectAsync(token), notification.ConnectAsync(token));
    }

    /// <summary>Ends both, which counts as a loss.</summary>
    public void Break()
    {
        game?.Dispose();
        notification?.Dispose();
    }

    public void DisconnectAll()
    {
        Lost = Never;
        Break();
        game = notification = null;
    }

    NetworkSender Open(string endpoint) =>
        new(setup.Stage.Loop, setup.Get<RestClient>(), new($"{endpoint}/client"), HandlePush);

    /// <summary>Our server sends all on the game connection, as the login asks. Others may use both.</summary>
    void HandlePush(Response push)
    {
        var code = (CommandCode)push.CommandId;
        if (!setup.Pushes.ContainsKey(code) || Commands.Of(code) is not { Response: { } type })
        {
            Log.Warning<NetworkSender>("Received an unhandled push message from server "
                + $"Command[{code}] Sequence[{-push.SequenceNumber}] StatusCode[{push.StatusCode}]");
            return;
        }
        setup.ReceivePush(code, Wire.Read(type, push.Data));
    }
}
