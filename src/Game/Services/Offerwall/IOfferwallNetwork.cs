/*
 * Describes what the offerwall service needs from a network of offers: a connection that reports
 * its outcome by events, and placements that load content on request and show it later.
 */
namespace Kestrel.Tidewood.Game.Services.Offerwall;

interface IOfferwallNetwork
{
    event Action Connected;

    /// <summary>With a code and a message.</summary>
    event Action<int, string> ConnectFailed, ConnectWarning;

    bool IsSupported { get; }
    bool IsConnected { get; }

    void Connect(string sdkKey, string userId, bool isLoggingEnabled);

    void SetUserId(string userId);

    IOfferwallPlacement CreatePlacement(string name);
}

interface IOfferwallPlacement
{
    event Action<string> RequestFailed;
    event Action ContentDismissed;

    string Name { get; }
    bool IsContentReady { get; }

    void RequestContent();

    void ShowContent();
}
