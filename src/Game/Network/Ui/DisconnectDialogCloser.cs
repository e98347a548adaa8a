using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Network.Ui;

/// <summary>
/// Ends what the player was about to do when the island has been out of reach for long, or was played elsewhere.
/// </summary>
sealed class DisconnectDialogCloser : GameService
{
    const float GraceSeconds = 3;

    int losses;
    bool wasConnected;

    protected override void Initialize()
    {
        Events.AddListener<LoginDetectedEvent>(_ => Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog));
        Get<INetworkService>().IsConnected.Watch(isConnected =>
        {
            // What is asked on the way in may stay as long as it takes.
            if (wasConnected && !isConnected) Guard.InBackground(WaitAsync);
            wasConnected = isConnected;
        });
    }

    async Task WaitAsync()
    {
        var loss = ++losses;
        var open = Get<IUiStackingService>().Views
            .Where(view => view.StackingCategory == UiStackingCategory.Dialog).ToList();
        await Loop.Delay(GraceSeconds);
        if (loss != losses || Get<INetworkService>().IsConnected.Current) return;

        // Those that have opened since celebrate what an answer has brought that came with the new login.
        foreach (var view in open) view.CompleteWithDefault();
    }
}
