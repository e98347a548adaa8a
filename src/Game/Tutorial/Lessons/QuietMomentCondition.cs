using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>Whether the player has just the island before them, and the last lesson is some time ago.</summary>
sealed class QuietMomentCondition(Stage stage) : AScriptableCondition
{
    const double SecondsBetweenLessons = 20;

    /// <summary>Lets a dialog or conversation that is on its way come first.</summary>
    const double SecondsOfQuiet = 3;

    CancellationTokenSource watching = new();
    double lastLesson;
    bool isQuiet;

    bool IsFree =>
        stage.Loop.Now - lastLesson >= SecondsBetweenLessons
        && !stage.Tools.Get<ITutorialService>().IsTutorialGuidanceActive
        && !stage.Tools.Get<IGuidanceService>().IsShowingGuidance && HasJustTheIsland(stage.Tools);

    public static bool HasJustTheIsland(Toolbox tools)
    {
        var views = tools.Get<IUiStackingService>();
        return tools.Get<IPlayerActivity>().IsFree && !views.IsCategoryInUse(UiStackingCategory.Chat)
            && !views.IsCategoryInUse(UiStackingCategory.Tutorial);
    }

    public override bool IsConditionTrue() => isQuiet && IsFree;

    public override bool CanConditionChange() => true;

    protected override void OnFirstConditionListenerAdded()
    {
        lastLesson = stage.Loop.Now;
        watching = new();
        Guard.InBackground(() => WatchAsync(watching.Token));
    }

    protected override void OnLastConditionListenerRemoved()
    {
        watching.Cancel();
        isQuiet = false;
    }

    async Task WatchAsync(CancellationToken token)
    {
        using var listening =
            stage.Events.AddListener<ActiveTutorialGuidanceChanged>(_ => lastLesson = stage.Loop.Now);
        while (true)
        {
            await stage.Loop.Until(() => IsFree, token);
            await stage.Loop.Delay(SecondsOfQuiet, token);
            isQuiet = true;
            ConditionUpdated(IsConditionTrue());
            await stage.Loop.Until(() => !IsFree, token);
            isQuiet = false;
        }
    }
}
