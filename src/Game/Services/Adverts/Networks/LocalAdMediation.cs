/*
 * Plays the mediation's part with the countdown dialog and raises its events from local state.
 * LoadRewardedAd sets isLoaded by LoadFault, and ShowRewardedAd plays or fails by ShowFault. A
 * played video uses up the load, so the owner has to load again before the next is ready. Start
 * raises Started before it returns, so listeners must be attached first.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;

namespace Kestrel.Tidewood.Game.Services.Adverts.Networks;

/// <summary>Reaches no network: each of its videos is the game's own countdown, and earns nothing.</summary>
sealed class LocalAdMediation(IUiStackingService views, string countryCode) : IAdMediation
{
    public const string Name = "Countdown";

    bool isLoaded;

    public event Action? Started, AdLoaded, AdDisplayed, AdHidden;
    public event Action<string>? AdLoadFailed, AdDisplayFailed;
    public event Action<MediatedAdInfo>? RewardReceived, RevenuePaid;

    public LayerFault LoadFault { get; set; }
    public LayerFault ShowFault { get; set; }
    public int Loads { get; private set; }

    public bool IsStarted { get; private set; }
    public bool LeavesGame => false;
    public string CountryCode => countryCode;

    public void SetUserId(string userId) { }

    public void Start()
    {
        IsStarted = true;
        Started?.Invoke();
    }

    public void LoadRewardedAd(string adUnitId)
    {
        Loads++;
        // Set before the answer, so that a listener to AdLoaded who asks for readiness at once
        // gets true.
        isLoaded = LoadFault == LayerFault.None;
        LoadFault.Answer(AdLoaded, () => AdLoadFailed?.Invoke("No fill"));
    }

    public bool IsRewardedAdReady(string adUnitId) => isLoaded;

    public void ShowRewardedAd(string adUnitId, string? placement) => ShowFault.Answer(
        succeed: () => Guard.InBackground(() => ShowAsync(new(Name, adUnitId, "REWARDED", placement ?? "", 0))),
        fail: () => AdDisplayFailed?.Invoke("Told to fail"));

    public void ShowDebugger() => Log.Debug<LocalAdMediation>($"{Loads} loads, a video is ready: {isLoaded}");

    async Task ShowAsync(MediatedAdInfo ad)
    {
        // Cleared before any event: a listener to AdHidden may load the next video at once, and
        // clearing it afterwards would undo that load.
        isLoaded = false;
        AdDisplayed?.Invoke();
        RevenuePaid?.Invoke(ad);
        // A countdown that was given up skips the reward and goes straight to AdHidden.
        if (await InGameAdvertisementDialog.ShowAsync(views)) RewardReceived?.Invoke(ad);
        AdHidden?.Invoke();
    }
}
