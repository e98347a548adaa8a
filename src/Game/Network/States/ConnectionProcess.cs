using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Network.Ui;

namespace Kestrel.Tidewood.Game.Network.States;

/// <summary>Connects and logs in, and does so again after every loss, until the game ends.</summary>
sealed class ConnectionProcess(GameSetup setup) : GameService
{
    /// <summary>Another island may get the number of one that is gone, if the host has put a copy back.</summary>
    const long GonePlayer = -1;

    readonly NetworkConnections connections = new(setup);

    /// <summary>Whose island is on the screen; 0 if there is none yet, or if the player had it deleted.</summary>
    long shownPlayer;

    /// <summary>The states of one run. If one fails, the next run starts from the first.</summary>
    IReadOnlyList<StartStep> States =>
    [
        new("loading.gate", Get<ServerStatusChecker>().CheckAsync),
        new("loading.token", SignInAsync),
        new("loading.connection", EstablishConnectionAsync),
        new("loading.login", LoginAsync),
        new("loading.clock", Get<TimeService>().UpdateServerTimeAsync),
        new("loading.island", Get<IPlayerGameState>().RefreshAsync),
        .. setup.Connects.Select(step => step with { Tolerates = IsFailureOfFeature }),
    ];

    public async Task RunAsync()
    {
        // The loading screen covers the first connection.
        var networkLock = Get<LockWithWidgetAwaiter>();
        networkLock.Lock(DisplayWidgetOption.ShouldReconnectSilently);
        while (true)
        {
            for (var failures = 1; !await TryRunStatesAsync(failures); failures++) { }
            networkLock.Unlock();
            Get<NetworkService>().SetConnected(true);
            Guard.InBackground(() => RunPostConnectionStepsAsync(connections.Lost));

            var loss = await connections.Lost;
            Loop.Quitting.ThrowIfCancellationRequested();
            shownPlayer = loss.IsPlayerDeleted ? 0 : Get<IAuthService>().CurrentAuthToken.PlayerId;
            if (loss.IsPlayerDeleted) Get<IAuthService>().HasIsland = false;
            Get<NetworkService>().SetConnected(false);
            networkLock.Lock(DisplayWidgetOption.ShouldDisplaySpinner);
            await EnterErrorStateAsync(loss, failures: 0);
        }
    }

    /// <summary>Drops the connections, so that the next run uses the current token.</summary>
    public void Reconnect() => connections.Break();

    protected override void Initialize() => Loop.Quitting.Register(connections.DisconnectAll);

    async Task<bool> TryRunStatesAsync(int failures)
    {
        try
        {
            var steps = States.Select((step, index) => UnlessLost(step).Numbered("Connect", index));
            await Get<LoadingProgress>().TakeAsync([.. steps], until: 1);
            return true;
        }
        catch (Exception failure)
        {
            Loop.Quitting.ThrowIfCancellationRequested();
            await EnterErrorStateAsync(failure, failures);
            return false;
        }
    }

    Task EnterErrorStateAsync(Exception failure, int failures)
    {
        if (NetworkErrorStateCatalog.IsNetworkFailure(failure))
            Log.Warning<ConnectionProcess>($"Not connected: {failure.Message}");
        else
            Log.Exception<ConnectionProcess>(failure);
        connections.DisconnectAll();
        return Get<NetworkErrorStateCatalog>().ExecuteAsync(failure, failures);
    }

    /// <summary>A step may wait for an answer that only the next connection brings, so a loss ends the wait.</summary>
    StartStep UnlessLost(StartStep step) => step with
    {
        RunAsync = async () =>
        {
            var work = step.RunAsync();
            if (await Task.WhenAny(work, connections.Lost) != work) throw await connections.Lost;
            await work;
        },
    };

    /// <summary>
    /// What one player has begun isn't sent in the name of another: if somebody else goes on after a refusal, or
    /// because the host has changed whose island it is, the game starts again for them.
    /// </summary>
    async Task SignInAsync()
    {
        var accounts = Get<IAuthService>();
        await accounts.TrySetAuthTokenAsync();
        while (accounts.Refusal != SignInRefusal.None) await AnswerAsync(accounts.Refusal);

        var isOther = accounts.CurrentAuthToken is { Token: not null } token && token.PlayerId != shownPlayer;
        if (shownPlayer == 0 || !isOther) return;
        Get<IRestartAppHandler>().RestartApplication();
        await Loop.Until(() => Loop.IsQuitting);
    }

    /// <summary>Lets the player decide, or wait. Then there is a token, another refusal, or no connection.</summary>
    async Task AnswerAsync(SignInRefusal refusal)
    {
        var accounts = Get<IAuthService>();
        await Get<IUiStackingService>().AskAsync(refusal switch
        {
            SignInRefusal.SignedOut => setup.All<SignedOutScreen>().Single().Create(),
            SignInRefusal.IslandGone => NetworkErrorDialog.IslandGone(Get<IServerEnvironmentService>().Server.IsOwn),
            _ => NetworkErrorDialog.TooManyNewcomers(isOver: async () =>
            {
                await accounts.TrySetAuthTokenAsync();
                return accounts.Refusal != SignInRefusal.TooManyNewcomers;
            }),
        });
        Loop.Quitting.ThrowIfCancellationRequested();
        if (refusal != SignInRefusal.IslandGone) return;

        accounts.HasIsland = false;
        if (shownPlayer != 0) shownPlayer = GonePlayer;
        await accounts.TrySetAuthTokenAsync();
    }

    Task EstablishConnectionAsync() => connections.ConnectAsync(
        Get<IServerEnvironmentService>().GetCurrentSelectedEnvironment(), Get<IAuthService>().CurrentAuthToken);

    /// <summary>Other requests are held back until the server knows the player.</summary>
    async Task LoginAsync()
    {
        await Get<LoginService>().LoginAsync(connections.Game);
        Get<IAuthService>().HasIsland = true;
        Get<NetworkService>().Open(connections.Game);
    }

    /// <summary>After a loss the remaining steps are left to the next connection, which runs them all.</summary>
    async Task RunPostConnectionStepsAsync(Task lost)
    {
        foreach (var step in setup.All<PostConnectionStep>().TakeWhile(_ => !lost.IsCompleted))
        {
            try
            {
                Events.SendEvent(new StartStepBeganEvent(step));
                await step.RunAsync();
                Events.SendEvent(new StartStepEndedEvent(step));
            }
            catch (Exception failure) when (NetworkErrorStateCatalog.IsNetworkFailure(failure))
            {
                Log.Warning<ConnectionProcess>($"A step after the login failed: {failure.Message}");
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                Get<IGameErrorService>().OnFatalException<ConnectionProcess>(failure);
                return;
            }
        }
    }

    /// <summary>A feature whose own request fails is no reason for a new run; a failing connection is.</summary>
    static bool IsFailureOfFeature(Exception failure) => !failure.IsUnanswered();
}
