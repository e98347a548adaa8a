using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;

namespace Kestrel.Tidewood.Game.Services;

/// <summary>How the services that stand on somebody else's are started. None of them can stop the game.</summary>
static class OutsideSetup
{
    /// <param name="name">Of its step in the client funnel.</param>
    public static StartStep StartService(this GameSetup game, string name, Func<Task> run) =>
        game.AtStart(new("loading.services", run) { ClientFunnelTrackingStepName = name, Tolerates = _ => true });

    public static void StartService(this GameSetup game, string name, Action run) => game.StartService(name, () =>
    {
        run();
        return Task.CompletedTask;
    });

    /// <summary>
    /// For what needs the player's state, or the server's clock. Runs once, in the background, so the funnel only
    /// hears of its start.
    /// </summary>
    public static void AfterFirstLogin(this GameSetup game, string name, Func<Task> run)
    {
        var hasRun = false;
        game.AfterLogin(name, RunOnce, ClientFunnelTrackingStepMode.TrackStartOnly);

        Task RunOnce()
        {
            if (!hasRun) Guard.InBackground(run);
            hasRun = true;
            return Task.CompletedTask;
        }
    }

    public static void AfterFirstLogin(this GameSetup game, string name, Action run) => game.AfterFirstLogin(name, () =>
    {
        run();
        return Task.CompletedTask;
    });

    /// <summary>A file in the player's folder, for what would otherwise go to another company.</summary>
    public static RecordFile RecordFile(this GameSetup game, string name) =>
        new(game.Options.Folders is { } folders ? Path.Combine(folders.Data, "records", $"{name}.jsonl") : null);
}
