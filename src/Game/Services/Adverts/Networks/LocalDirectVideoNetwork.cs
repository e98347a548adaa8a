/*
 * Plays a video network's part with the countdown dialog. Once started, it has a video available
 * for good, as playing one doesn't use it up. PlayAd runs PlayAsync or, if ShowFault says so, logs
 * a warning and finishes with false. A watched video raises AdStarted, AdRewarded and AdFinished
 * in that order; one given up skips AdRewarded.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;

namespace Kestrel.Tidewood.Game.Services.Adverts.Networks;

/// <summary>Reaches no network: each of its videos is the game's own countdown.</summary>
sealed class LocalDirectVideoNetwork(IUiStackingService views) : IDirectVideoNetwork
{
    bool isStarted;

    public event Action? Started, AdStarted, AdRewarded;
    public event Action<bool>? AdPlayableChanged, AdFinished;
    public event Action<LogLevel, string>? Logged;

    public LayerFault ShowFault { get; set; }
    public DirectVideoConsent? Consent { get; private set; }

    public bool LeavesGame => false;
    public LogLevel LogLevel { get; set; }
    public bool IsSoundEnabled { get; set; } = true;
    public bool IsUnderCoppa { get; set; }
    public bool IsPaused { get; set; }

    public void UpdateConsentStatus(DirectVideoConsent status, string messageVersion) => Consent = status;

    public void Start(string appId)
    {
        isStarted = true;
        // Started goes first, because DirectVideoAdvertisementService attaches its listener to
        // AdPlayableChanged while handling it and would otherwise miss the news.
        Started?.Invoke();
        AdPlayableChanged?.Invoke(true);
    }

    public bool IsAdAvailable(string placement) => isStarted;

    public void PlayAd(string placement) => ShowFault.Answer(
        succeed: () => Guard.InBackground(PlayAsync),
        fail: () =>
        {
            Logged?.Invoke(LogLevel.Warning, "Told to fail");
            AdFinished?.Invoke(false);
        });

    async Task PlayAsync()
    {
        AdStarted?.Invoke();
        var isComplete = await InGameAdvertisementDialog.ShowAsync(views);
        if (isComplete) AdRewarded?.Invoke();
        AdFinished?.Invoke(isComplete);
    }
}
