/*
 * Keeps one flag that Lock raises and Unlock clears, while AwaitUnlockAsync lets others wait until
 * it is down.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.Ui;

namespace Kestrel.Tidewood.Game.Network.States;

enum DisplayWidgetOption { ShouldDisplaySpinner, ShouldReconnectSilently }

/// <summary>The network lock: held from the start of a connection run until the player is connected.</summary>
sealed class LockWithWidgetAwaiter : GameService
{
    OpenView<NetworkSpinner>? spinner;

    public bool IsLocked { get; private set; }

    public void Lock(DisplayWidgetOption option)
    {
        IsLocked = true;
        // A second Lock keeps the spinner that is already open, and a silent one neither opens a
        // spinner nor closes one shown earlier.
        if (option == DisplayWidgetOption.ShouldDisplaySpinner)
            spinner ??= Get<IUiStackingService>().Open(new NetworkSpinner());
    }

    public void Unlock()
    {
        spinner?.CloseInBackground();
        spinner = null;
        IsLocked = false;
    }

    public Task AwaitUnlockAsync() => Loop.Until(() => !IsLocked);
}
