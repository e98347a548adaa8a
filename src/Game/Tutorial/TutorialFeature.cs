using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Lessons;
using Kestrel.Tidewood.Game.Tutorial.Presentation;

namespace Kestrel.Tidewood.Game.Tutorial;

/// <summary>Leads a newcomer through the first minutes, introduces what comes later, and shows the way when asked.</summary>
sealed class TutorialFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var tutorial = game.Service(new TutorialService(game.All<TutorialGuidance>()));
        game.Service(new GuidanceService());
        game.GameState(GameStateStep.End, _ => tutorial.LoadFinishedGuidances());
        if (game.Options.HasTutorial) game.AfterLogin("Tutorial", () => StartAsync(game));

        FirstMinutes.AddTo(game);

        game.WhenComplete(() => game.Get<IAppNavigationService>().IsLeaving.Watch(isLeaving =>
        {
            if (isLeaving) tutorial.SuspendUiBlocker();
            else tutorial.ResumeUiBlocker();
        }));

        game.InputMap(new("Tutorial", TutorialWidget.TutorialWidgetContinue) { IsAlwaysOn = true });
        TutorialScenes.AddTo(game);
        game.System<TutorialPointerTapSystem>();
        foreach (var type in Enum.GetValues<TutorialPointerType>())
            game.View(TutorialPointerView.KeyOf(type), () => TutorialPointerView.Create(type));
    }

    /// <summary>
    /// Begins when the island is in sight. What comes after it at the start, such as offers, waits until the player is
    /// no longer being led.
    /// </summary>
    static async Task StartAsync(GameSetup game)
    {
        var loop = game.Stage.Loop;
        var views = game.Get<IUiStackingService>();
        await loop.Until(() => !views.IsCategoryInUse(UiStackingCategory.LoadingScreen));
        var tutorial = game.Get<ITutorialService>();
        await tutorial.StartTutorialAsync();
        await loop.Until(() => !tutorial.IsNonWaitingTutorialGuidanceActive);
    }
}
