using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>Events begin and end at any moment; what they show waits until it disturbs nothing.</summary>
public interface IPlayerActivity
{
    /// <summary>Whether it would disturb nothing right now.</summary>
    bool IsFree { get; }

    /// <summary>Of several who wait, one goes on; the others wait for the next quiet moment.</summary>
    Task UntilFreeAsync();
}

sealed class PlayerActivity : GameService, IPlayerActivity
{
    const TidewoodFlag Modes =
        TidewoodFlag.PlacementMode | TidewoodFlag.EditMode | TidewoodFlag.Visiting | TidewoodFlag.AtSea;

    /// <summary>Bridges the gap between two dialogs that belong together.</summary>
    const double QuietSeconds = .6;

    double busyAt;

    public bool IsFree => !IsBusy;

    bool IsBusy => Get<ITidewoodGlobalsService>().IsAnySet(Modes) || Get<ILevelUpService>().LevelUpInProgress.Current
        || Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog)
        || Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.LoadingScreen)
        || Get<IUiStackingService>().IsQueueKeptWaiting;

    public Task UntilFreeAsync()
    {
        busyAt = Loop.Now;
        return Loop.Until(() =>
        {
            var isFree = !IsBusy && Loop.Now - busyAt >= QuietSeconds;
            if (isFree || IsBusy) busyAt = Loop.Now;
            return isFree;
        });
    }
}
