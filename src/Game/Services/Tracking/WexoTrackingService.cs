/*
 * Delivers tracking records while the player consents, and keeps the session count and the
 * tracking id. Send turns a record into JSON and posts it to the game loop, where it enters a
 * queue that retries through the endpoint. Withdrawing consent empties the queue and erases the id
 * and the stored records.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Services.Consent;
using Kestrel.Tidewood.Game.Services.Tracking.Records;

namespace Kestrel.Tidewood.Game.Services.Tracking;

sealed class WexoTrackingService(TrackingEnvironment environment, ISaveService saved)
    : GameService, IWexoTrackingService
{
    public static readonly Setting<int> SessionCountKey = new(WexoTrackingConstants.SessionCount, 0);
    public static readonly Setting<string> TrackingIdKey = new(WexoTrackingConstants.TrackingIdKey, "");

    const int MaxRetries = 10;

    RetryingQueue<(int EventId, string Json)> queue = null!;

    public int SessionCount { get; private set; }

    /// <summary>
    /// Reading has a side effect: the first read with consent creates an id and saves it. After a
    /// withdrawal the next consent gets a new id.
    /// </summary>
    public string AccountHash
    {
        get
        {
            if (!HasConsent) return "";
            if (saved.Get(TrackingIdKey) == "") SaveId($"{Guid.NewGuid():N}");
            return saved.Get(TrackingIdKey);
        }
    }

    public int InstanceId => environment.InstanceId;

    public bool IsRecording => !Loop.IsQuitting && HasConsent;

    bool HasConsent => Stage.Tools.IsAllowed(ConsentCategory.Performance);

    public void Send(IWexoTrackingEvent? record)
    {
        if (record is null || Loop.IsQuitting) return;
        var message = (record.EventId, record.ToJson());
        Loop.Post(() =>
        {
            // Consent may have gone between the post and this moment.
            if (IsRecording) queue.Enqueue(message);
        });
    }

    public string GetPing(long playerId)
    {
        var game = Get<IGamePropertyService>();
        return FormattableString.Invariant($"{game.GameId}-{game.NetworkId}-{InstanceId}-{playerId}");
    }

    protected override void Initialize()
    {
        // The saved count starts at 0, so the first run gets 1, which the factory reports as the
        // first session.
        saved.Set(SessionCountKey, SessionCount = saved.Get(SessionCountKey) + 1);
        saved.Save();

        queue = new(Loop, message => TrySendAsync(message.Json))
        {
            MaxAllowedSender = 5, MaxRetries = MaxRetries, MaxQueued = 500, RetryDelayFactor = 1,

            // A record may hold what the player has typed, so the log only gets its kind.
            Lost = message => Log.Error<WexoTrackingService>(
                $"Could not send tracking event after {MaxRetries} retries, event lost: {message.EventId}"),
        };
        Events.OnConsentChanged(() =>
        {
            if (HasConsent) return;
            // Emptied before the records are deleted, so that waiting ones aren't written
            // afterwards.
            queue.Clear();
            SaveId("");
            environment.EndPoint.DeleteRecords();
        });
    }

    void SaveId(string id)
    {
        saved.Set(TrackingIdKey, id);
        saved.Save();
    }

    async Task<bool> TrySendAsync(string json)
    {
        try
        {
            // True without recording tells the queue that the record is done, so it is dropped
            // instead of retried.
            return !IsRecording || await environment.EndPoint.PostAsync(json);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            Log.Exception<WexoTrackingService>(exception);
            return false;
        }
    }
}
