/*
 * Sends log lines above debug level to the server, one after another. Initialize subscribes to the
 * log and hands lines to the game loop, where Hear checks consent and the filter, queues a
 * description and starts SendAllAsync if it isn't running. SendAllAsync empties the queue through
 * SendAsync, which retries failed requests.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Services;

/// <summary>Tells the server of errors and warnings, if the player allows it.</summary>
sealed class ErrorLogService(GameOptions options) : GameService
{
    const int MaxRetries = 3;
    const float RetryDelayFactor = .5f;

    readonly Queue<ErrorLog> waiting = [];
    ErrorLogFilter filter = null!;
    /// <summary>
    /// Keeps a second SendAllAsync from starting. Lines queued meanwhile are picked up by the
    /// running one, in order.
    /// </summary>
    bool isSending;

    protected override void Initialize()
    {
        filter = new(() => Loop.Now);
        Log.AlsoTo(line =>
        {
            if (line.Level > LogLevel.Debug) Loop.Post(() => Hear(line));
        });
    }

    void Hear(LogLine line)
    {
        // Consent is tested first, so the filter doesn't see lines that the player hasn't agreed
        // to send.
        if (!options.Settings.Get(SaveKeys.ConsentStatusForPerformance) || !filter.ShouldSendErrorLog(line)) return;
        waiting.Enqueue(Describe(line));
        if (!isSending) Guard.InBackground(SendAllAsync);
    }

    ErrorLog Describe(LogLine line)
    {
        var player = Get<IPlayerService>();
        // Splits at the first line break: "Failed\nat A\nat B" gives the message "Failed" and the
        // trace "at A\nat B". Without a break the trace is empty.
        var end = line.Text.IndexOf('\n');
        return new()
        {
            PlayerId = player.PlayerId.Current,
            PlayerLevel = player.Level.Current,
            VersionNumber = options.Device.NumericVersion,
            FullVersion = $"{options.Device.Version}",
            OperatingSystem = Environment.OSVersion.VersionString,
            LogType = $"{line.Level}",
            Origin = line.Source,
            Message = end < 0 ? line.Text : line.Text[..end],
            StackTrace = end < 0 ? "" : line.Text[(end + 1)..],
        };
    }

    async Task SendAllAsync()
    {
        isSending = true;
        while (waiting.TryDequeue(out var log)) await SendAsync(log);
        isSending = false;
    }

    /// <summary>What can't be delivered is dropped in silence: a complaint about it would be the next one to deliver.</summary>
    async Task SendAsync(ErrorLog log)
    {
        for (var attempt = 1; attempt <= MaxRetries; attempt++)
        {
            try
            {
                var address = new Uri(options.Gateway.Result, "gelf");
                await Get<RestClient>().PostAsync(address.AbsoluteUri, log);
                return;
            }
            catch (HttpRequestException)
            {
                // The delay grows with the attempt: 0.5, 1, then 1.5. The last one also passes
                // before the entry is given up.
                await Loop.Delay(attempt * RetryDelayFactor);
            }
        }
    }
}
