namespace Kestrel.Tidewood.Game.Services.Adverts.Networks;

/// <summary>Finds rewarded videos among several advert networks. It calls back on the game's thread.</summary>
interface IAdMediation
{
    event Action Started, AdLoaded, AdDisplayed, AdHidden;
    event Action<string> AdLoadFailed, AdDisplayFailed;
    event Action<MediatedAdInfo> RewardReceived, RevenuePaid;

    bool IsStarted { get; }

    /// <summary>Its videos send the game to the background.</summary>
    bool LeavesGame { get; }

    string CountryCode { get; }

    void SetUserId(string userId);

    void Start();

    void LoadRewardedAd(string adUnitId);

    bool IsRewardedAdReady(string adUnitId);

    void ShowRewardedAd(string adUnitId, string? placement);

    void ShowDebugger();
}
