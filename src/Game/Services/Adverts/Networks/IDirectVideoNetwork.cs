using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Services.Adverts.Networks;

enum DirectVideoConsent { Accepted = 1, Denied = 2 }

/// <summary>A single video network, which loads by itself. It calls back on the game's thread.</summary>
interface IDirectVideoNetwork
{
    event Action Started, AdStarted, AdRewarded;
    event Action<bool> AdPlayableChanged;

    /// <summary>With whether the view was complete.</summary>
    event Action<bool> AdFinished;

    event Action<LogLevel, string> Logged;

    /// <summary>Its videos send the game to the background.</summary>
    bool LeavesGame { get; }

    LogLevel LogLevel { set; }
    bool IsSoundEnabled { set; }
    bool IsUnderCoppa { set; }
    bool IsPaused { set; }

    void UpdateConsentStatus(DirectVideoConsent status, string messageVersion);

    void Start(string appId);

    bool IsAdAvailable(string placement);

    void PlayAd(string placement);
}
