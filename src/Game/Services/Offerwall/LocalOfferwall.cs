/*
 * Plays a network of offers inside the process, with outcomes that are set through the two faults.
 * Any answer to connecting or requesting is raised before the call returns. CreatePlacement hands
 * back the same object, so the connection and the content share one state. Content is ready after
 * a successful request as long as Content is set, and showing it uses that request up.
 */
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Services.Offerwall;

/// <summary>Reaches nobody, and has no offers unless it is given some. It is its own single placement.</summary>
sealed class LocalOfferwall : IOfferwallNetwork, IOfferwallPlacement
{
    bool isRequested;

    public event Action? Connected, ContentDismissed;
    public event Action<int, string>? ConnectFailed, ConnectWarning;
    public event Action<string>? RequestFailed;

    /// <summary>Shows the offers, and ends when they are closed.</summary>
    public Func<Task>? Content { get; set; }

    public LayerFault ConnectFault { get; set; }
    public LayerFault RequestFault { get; set; }
    public string UserId { get; private set; } = "";

    public bool IsSupported => true;
    public bool IsConnected { get; private set; }
    public string Name { get; private set; } = "";
    public bool IsContentReady => isRequested && Content is not null;

    public void Connect(string sdkKey, string userId, bool isLoggingEnabled)
    {
        UserId = userId;
        if (Content is null) ConnectWarning?.Invoke(0, "There are no offers on this machine");
        // Set before the answer, so that a handler of Connected already finds IsConnected true.
        IsConnected = ConnectFault == LayerFault.None;
        ConnectFault.Answer(Connected, () => ConnectFailed?.Invoke(1, "Told to fail"));
    }

    public void SetUserId(string userId) => UserId = userId;

    public IOfferwallPlacement CreatePlacement(string name)
    {
        Name = name;
        return this;
    }

    public void RequestContent() =>
        RequestFault.Answer(() => isRequested = true, () => RequestFailed?.Invoke("Told to fail"));

    public void ShowContent() => Guard.InBackground(async () =>
    {
        // Cleared before the wait, so nothing counts as ready while the offers are open; a handler
        // of ContentDismissed can then request anew.
        isRequested = false;
        await Content!();
        ContentDismissed?.Invoke();
    });
}
