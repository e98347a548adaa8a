using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Start;

/// <summary>Covers the game with the progress of its start-up steps.</summary>
public interface ILoadingScreenService
{
    /// <summary>Does nothing while it is shown.</summary>
    void Show();

    /// <summary>Counts up to the end, fades out, and ends when it is gone. Does nothing unless it is shown.</summary>
    Task HideAsync();
}

sealed class LoadingScreenService(GameOptions options) : GameService, ILoadingScreenService
{
    OpenView<LoadingScreen>? screen;

    public void Show() =>
        screen ??= Get<IUiStackingService>().Open(new LoadingScreen(Get<LoadingProgress>(), options.Device.Version));

    public async Task HideAsync()
    {
        if (screen is not { } shown) return;
        screen = null;
        await shown.Instance.FinishAsync(options.LoadingScreenHideDelay);
        await shown.DisposeAsync();
    }
}
