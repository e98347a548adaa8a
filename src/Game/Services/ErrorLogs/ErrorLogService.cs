using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Services.Consent;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Services.ErrorLogs;

/// <summary>
/// Reports errors and warnings to the server of the player's own world, if the player has consented. Active from the
/// start.
/// </summary>
public interface IErrorLogService
{
    void ActivateErrorLogging();

    /// <summary>Also drops what hasn't been sent.</summary>
    void DeactivateErrorLogging();
}

sealed class ErrorLogService(Task<ServerAddress> gateway) : GameService, IErrorLogService
{
    const int MaxLowMemoryWarningSends = 3;
    const double MinTimeBetweenMemoryWarnings = 5;

    ErrorLogFilter filter = null!;
    ErrorLogSender sender = null!;
    bool isActive;
    int sentLowMemoryWarnings;
    double lastLowMemory;

    bool MaySend => isActive && Stage.Tools.IsAllowed(ConsentCategory.Performance);

    public void ActivateErrorLogging() => isActive = true;

    public void DeactivateErrorLogging()
    {
        isActive = false;
        sender.ClearQueuedErrorLogs();
    }

    protected override void Initialize()
    {
        filter = new(new(), () => (int)Loop.Now); // The server may put the time back.
        sender = new(Loop, PostAsync);

        // Lines come from any thread; all the rest happens on the game's.
        Log.AlsoTo(line =>
        {
            if (line.Level > LogLevel.Debug) Loop.Post(() => Report(line));
        });
        Events.AddListener<ApplicationLowMemoryEvent>(_ => OnLowMemory());
        Events.OnConsentChanged(() =>
        {
            if (!MaySend) sender.ClearQueuedErrorLogs();
        });
        Loop.Quitting.Register(DeactivateErrorLogging);
        ActivateErrorLogging();
    }

    void Report(LogLine line)
    {
        if (!MaySend) return;
        var type = line.IsException ? LogType.Exception
            : line.Level == LogLevel.Error ? LogType.Error
            : LogType.Warning;
        var parts = $"{line}".Split('\n', 2);
        if (filter.ShouldSendErrorLog(parts[0], type, out var message))
            Queue(message, parts.ElementAtOrDefault(1) ?? "", type);
    }

    void OnLowMemory()
    {
        if (Loop.Now - lastLowMemory < MinTimeBetweenMemoryWarnings) return;
        lastLowMemory = Loop.Now;
        if (MaySend && sentLowMemoryWarnings < MaxLowMemoryWarningSends)
            Queue($"[Memory] Low memory warning triggered! [{sentLowMemoryWarnings++}]", "", LogType.Warning);
        Get<ICollectionPoolingService>().ClearAllPools();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    void Queue(string message, string stackTrace, LogType type) =>
        sender.QueueErrorLogForSending(Get<ErrorLogCreator>().CreateErrorLogContent(message, stackTrace, type));

    /// <summary>Waits for a server that is still starting. One that never started counts as a failure.</summary>
    async Task<bool> PostAsync(ErrorLog record)
    {
        await Task.WhenAny(gateway);
        if (!gateway.IsCompletedSuccessfully) return false;
        var server = await gateway;
        return !server.IsOwn
            || (await Get<RestClient>().PostAsync(new Uri(server.Uri, "gelf").AbsoluteUri, record)).IsSuccess;
    }
}
