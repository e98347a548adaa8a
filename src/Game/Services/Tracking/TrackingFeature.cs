/*
 * Sets up tracking: it builds the service, the factory and the helper around one environment, then
 * connects the helper to what happens in the game. Start steps and views are followed through
 * listeners, while the device report and the play-time marks wait for the first login. Each report
 * goes to the helper, which has the factory build a record and gives it to the service to deliver.
 */
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using static Kestrel.Tidewood.Game.Core.ClientFunnelTrackingStepMode;

namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>Records of how the game runs and how it is played, if the player allows them.</summary>
sealed class TrackingFeature : IFeature
{
    /// <summary>Seconds after the first login.</summary>
    static readonly int[]
        PlayTimeTrackingPoints = [60, 120, 300, 600, 900, 1800, 2700, 3600],
        PerformanceTrackingPoints = [60, 300, 600, 900, 1800, 2700, 3600, 7200, 10800, 14400];

    public void AddTo(GameSetup game)
    {
        var environment = new TrackingEnvironment(game.Service(new LocalTrackingEndpoint(game.RecordFile("tracking"))));
        var service = game.Service(new WexoTrackingService(environment, game.Options.Settings));
        var factory = game.Service(new WexoTrackingEventFactory(environment, game.Options.Device));
        ITrackingHelper tracking = game.Service(new TrackingHelper(service, factory));
        game.SavedKey(WexoTrackingService.SessionCountKey);
        game.SavedKey(WexoTrackingService.TrackingIdKey);

        // The hash is read when the login is put together, not during setup. That read can itself
        // create and save a tracking id.
        game.AddToLogin(login => login.TrackingAccountHash = service.AccountHash);
        game.AfterFirstLogin("DeviceInformation", tracking.DeviceInformation);
        game.AfterFirstLogin("TrackingPoints", () => StartTrackingPoints(game, tracking));
        TrackStart(game, tracking);
        TrackDialogs(game, tracking);
    }

    static void TrackStart(GameSetup game, ITrackingHelper tracking)
    {
        game.WhenComplete(() => tracking.ClientFunnel("Boot"));
        game.Listen<StartStepBeganEvent>(began =>
        {
            // A step set to TrackBoth passes this test and the one for ended steps, so it reports
            // twice; the other modes report one end or nothing.
            if (began.Step.TrackingMode is TrackBoth or TrackStartOnly)
                tracking.ClientFunnelStart(began.Step.ClientFunnelTrackingStepName);
        });
        game.Listen<StartStepEndedEvent>(ended =>
        {
            if (ended.Step.TrackingMode is TrackBoth or TrackEndOnly)
                tracking.ClientFunnelEnd(ended.Step.ClientFunnelTrackingStepName);
        });
    }

    static void TrackDialogs(GameSetup game, ITrackingHelper tracking)
    {
        game.Listen<ViewOpenedEvent>(opened =>
        {
            // The close listener makes the same test, so a view without an entry point reports
            // neither its opening nor its closing.
            if (opened.View.EntryPoint is not { } entryPoint) return;
            Track(opened.View, WexoTrackingDialogInteractionActionType.Open, entryPoint);
            opened.View.Find<DialogFrame>()?.CloseButton
                .Add(new DialogButtonTrackingHandler(TrackingDialogSpecialCaseActionType.CloseWithButton));
        });
        game.Listen<ViewClosedEvent>(closed =>
        {
            if (closed.View.EntryPoint is not null)
                Track(closed.View, WexoTrackingDialogInteractionActionType.Close, "");
        });

        // The view's class name becomes the dialog name in the record, so renaming a view class
        // changes the data.
        void Track(View view, WexoTrackingDialogInteractionActionType action, string entryPoint) =>
            tracking.SendDialogTracking(view.GetType().Name, action, entryPoint);
    }

    static void StartTrackingPoints(GameSetup game, ITrackingHelper tracking)
    {
        Start("Tracker - PlayTime", PlayTimeTrackingPoints, name => tracking.ClientFunnel(name));
        Start("Tracker - Performance", PerformanceTrackingPoints, tracking.PerformanceMeasure);

        // Each call makes its own tracker, so the two lists advance independently. The mark at 300
        // seconds arrives as "5" and is reported as "play_time_5_minutes".
        void Start(string tracker, int[] marks, Action<string> report) =>
            new TrackingPointsTracker(tracker, game.Get<ITimeService>(), game.Get<ITimerService>())
                .StartTracking(marks, minutes => report($"play_time_{minutes}_minutes"));
    }
}
