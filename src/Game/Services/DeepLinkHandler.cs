using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Services;

/// <summary>The attribution service has named what led to the installation. It may be a link.</summary>
public sealed record AttributionAttributionReceivedEvent(string AttributionData) : IGameEvent;

public static class SurveyLink
{
    /// <summary>Where a survey leads at its end.</summary>
    public const string Completion = $"tidewood://survey/{DeepLinkHandler.SurveyCompletionMarker}";
}

/// <summary>Handles links into the game. It knows one: the link at the end of a survey.</summary>
sealed class DeepLinkHandler(string? launchLink) : GameService
{
    /// <summary>A survey's completion link must contain this.</summary>
    public const string SurveyCompletionMarker = "tw7sv4dn";

    protected override void Initialize()
    {
        if (launchLink is not null) HandleDeepLink(launchLink);
        Events.AddListener<DeepLinkActivatedEvent>(activated => HandleDeepLink(activated.Link));
        Events.AddListener<AttributionAttributionReceivedEvent>(received => HandleDeepLink(received.AttributionData));
    }

    void HandleDeepLink(string link)
    {
        if (link.Contains(SurveyCompletionMarker)) Guard.InBackground(MarkSurveyAsCompletedAsync);
    }

    async Task MarkSurveyAsCompletedAsync()
    {
        // Only the login tells which events run.
        var network = Get<INetworkService>();
        await Loop.Until(() => network.IsConnected.Current);
        if (!Get<IEventService>().TryGetActiveEventsByEventType(EventKind.TakeSurvey, out var surveys)) return;
        try
        {
            var survey = surveys[0];
            await network.SendNetworkMessageAsync(
                new MarkSurveyAsCompletedRequest { EventId = survey.EventId, BalancingId = survey.BalancingId });
            Get<IRemoteKeyValueStorageService>().Set(RemoteKeys.LastAnsweredSurveyKey, survey.EventId);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Error<DeepLinkHandler>($"Error while marking survey as completed: {failure.Message}");
        }
    }
}
