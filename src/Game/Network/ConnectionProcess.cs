using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>Brings the player in, and back in after every loss, until the game ends.</summary>
sealed class ConnectionProcess(GameSetup setup) : GameService
{
    readonly NetworkConnections connections = new(setup.Stage.Loop, setup);

    /// <summary>The way in. If a step fails, all begins anew.</summary>
    IEnumerable<StartStep> Way =>
    [
        new("Looking for the island", Get<IServerEnvironmentService>().UpdateEnvironmentsAsync),
        new("Showing your ticket", Get<AuthService>().SetAuthTokenAsync),
        new("Going on board", ConnectAsync),
        new("Greeting the captain", LoginAsync),
        new("Setting the clock", Get<TimeService>().SynchronizeAsync),
        new("Unpacking", Get<IPlayerGameState>().RefreshAsync),
        .. setup.Connects.Select(step => step with { RunAsync = () => ReportFailureAsync(step) }),
    ];

    public async Task RunAsync()
    {
        for (var failures = 0; !Loop.IsQuitting;)
        {
            try
            {
                foreach (var step in Way) await TakeAsync(step);
                failures = 0;
                Get<NetworkService>().SetConnected(true);
                throw await connections.Lost;
            }
            catch (Exception) when (Loop.IsQuitting)
            {
                // The connection ends with the game.
            }
            catch (Exception trouble)
            {
                Get<NetworkService>().SetConnected(false);
                await OvercomeAsync(trouble, failures++);
            }
        }
    }

    protected override void Initialize() => Loop.Quitting.Register(connections.Disconnect);

    /// <summary>A step may wait for an answer that only the next connection brings. That mustn't hold this one up.</summary>
    async Task TakeAsync(StartStep step)
    {
        var work = step.RunAsync();
        if (await Task.WhenAny(work, connections.Lost) != work) throw connections.Lost.Result;
        await work;
    }

    Task ConnectAsync() => connections.ConnectAsync(
        Get<IServerEnvironmentService>().CurrentEnvironment, Get<AuthService>().CurrentAuthToken);

    /// <summary>Once the server knows the player, it takes all other requests too.</summary>
    async Task LoginAsync()
    {
        await Get<LoginService>().LoginAsync(connections.Game);
        Get<NetworkService>().Open(connections.Game);
    }

    /// <summary>A feature that can't fetch its news is no reason to start again.</summary>
    static async Task ReportFailureAsync(StartStep step)
    {
        try
        {
            await step.RunAsync();
        }
        catch (NetworkException refusal)
        {
            Log.Exception<ConnectionProcess>(refusal);
        }
    }

    async Task OvercomeAsync(Exception trouble, int failures)
    {
        Log.Warning<ConnectionProcess>($"Not connected: {trouble.Message}");
        connections.Disconnect();
        switch (trouble)
        {
            case WebsocketConnectionLostException { HttpStatus: 403 }:
            case NetworkException { StatusCode: StatusCode.DisconnectJwtReplaced or StatusCode.InvalidPlayerId }:
                Get<AuthService>().ExpireCurrentAuthToken();
                break;
        }
        await Loop.Delay(Math.Min(failures, 4) * .5);
    }
}
