using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Ui;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>Brings the player in, and back in after every loss, until the game ends.</summary>
sealed class ConnectionProcess(GameSetup setup) : GameService
{
    readonly NetworkConnections connections = new(setup);

    /// <summary>The way in, step by step. If one fails, it begins anew.</summary>
    IReadOnlyList<StartStep> Way =>
    [
        new("loading.gate", Get<ServerGate>().PassAsync),
        new("loading.token", Get<AuthService>().SetAuthTokenAsync),
        new("loading.connection", ConnectAsync),
        new("loading.login", LoginAsync),
        new("loading.clock", Get<TimeService>().SynchronizeAsync),
        new("loading.island", Get<IPlayerGameState>().RefreshAsync),
        .. setup.Connects.Select(step => step with { RunAsync = () => ReportFailureAsync(step) }),
    ];

    public async Task RunAsync()
    {
        await ComeInAsync();
        while (true)
        {
            var loss = await connections.Lost;
            Loop.Quitting.ThrowIfCancellationRequested();
            Get<NetworkService>().SetConnected(false);
            await using var spinner = Get<IUiStackingService>().Open(new NetworkSpinner());
            await OvercomeAsync(loss, failures: 0);
            await ComeInAsync();
        }
    }

    /// <summary>For a new token: somebody else plays now.</summary>
    public void ComeInAnew() => connections.Break();

    protected override void Initialize() => Loop.Quitting.Register(connections.Disconnect);

    async Task ComeInAsync()
    {
        for (var failures = 1; !await TryToComeInAsync(failures); failures++) { }
        Get<NetworkService>().SetConnected(true);
    }

    async Task<bool> TryToComeInAsync(int failures)
    {
        try
        {
            await Get<LoadingProgress>().TakeAsync([.. Way.Select(UnlessLost)], until: 1);
            return true;
        }
        catch (Exception trouble)
        {
            Loop.Quitting.ThrowIfCancellationRequested();
            await OvercomeAsync(trouble, failures);
            return false;
        }
    }

    Task OvercomeAsync(Exception trouble, int failures)
    {
        if (trouble is NetworkException or WebsocketConnectionLostException or HttpRequestException or TimeoutException)
            Log.Warning<ConnectionProcess>($"Not connected: {trouble.Message}");
        else
            Log.Exception<ConnectionProcess>(trouble);
        connections.Disconnect();
        return Get<Setbacks>().OvercomeAsync(trouble, failures);
    }

    /// <summary>A step may wait for an answer that only the next connection brings. That mustn't hold this one up.</summary>
    StartStep UnlessLost(StartStep step) => step with
    {
        RunAsync = async () =>
        {
            var work = step.RunAsync();
            if (await Task.WhenAny(work, connections.Lost) != work) throw await connections.Lost;
            await work;
        },
    };

    Task ConnectAsync() => connections.ConnectAsync(
        Get<IServerEnvironmentService>().CurrentEnvironment, Get<AuthService>().CurrentAuthToken);

    /// <summary>Once the server knows the player, it takes all other requests too.</summary>
    async Task LoginAsync()
    {
        await Get<LoginService>().LoginAsync(connections.Game);
        Get<NetworkService>().Open(connections.Game);
    }

    /// <summary>A feature that can't have its news is no reason to begin anew.</summary>
    static async Task ReportFailureAsync(StartStep step)
    {
        try
        {
            await step.RunAsync();
        }
        catch (Exception failure) when (failure is not (WebsocketConnectionLostException or TimeoutException or OperationCanceledException))
        {
            Log.Exception<ConnectionProcess>(failure);
        }
    }
}
