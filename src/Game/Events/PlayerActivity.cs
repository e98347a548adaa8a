using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>Events begin and end at any moment; what they show waits until it disturbs nothing.</summary>
static class PlayerActivity
{
    const TidewoodFlag Modes =
        TidewoodFlag.PlacementMode | TidewoodFlag.EditMode | TidewoodFlag.Visiting | TidewoodFlag.Fishing;

    /// <summary>Bridges the gap between two dialogs that belong together.</summary>
    const double QuietSeconds = .6;

    public static bool IsInMode(Toolbox tools) => tools.Get<ITidewoodGlobalsService>().IsAnySet(Modes);

    public static Task UntilFreeAsync(Toolbox tools)
    {
        var (loop, views) = (tools.Get<GameLoop>(), tools.Get<IUiStackingService>());
        var busyAt = loop.Now;
        return loop.Until(() =>
        {
            if (views.IsCategoryInUse(UiStackingCategory.Dialog)
                || views.IsCategoryInUse(UiStackingCategory.LoadingScreen)
                || tools.Get<ILevelUpService>().LevelUpInProgress.Current || IsInMode(tools)) busyAt = loop.Now;
            return loop.Now - busyAt >= QuietSeconds;
        });
    }
}
