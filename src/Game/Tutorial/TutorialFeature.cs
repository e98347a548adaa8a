using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Hints;
using Kestrel.Tidewood.Game.Tutorial.Lessons;
using Kestrel.Tidewood.Game.Tutorial.Presentation;

namespace Kestrel.Tidewood.Game.Tutorial;

/// <summary>
/// Leads a newcomer through the first minutes, introduces what comes later, and shows the way when asked.
/// </summary>
sealed class TutorialFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var tutorial = game.Service(new TutorialService(game.All<TutorialGuidance>()));
        game.Service(new GuidanceService());
        game.GameState(GameStateStep.End, _ => tutorial.LoadFinishedGuidances());
        if (game.Options.HasTutorial)
        {
            FirstMinutes.AddTo(game);
            game.AfterLogin("Tutorial", () => StartAsync(game));
        }

        ResourceHints.AddTo(game);
        ProductionHints.AddTo(game);
        BuildingHints.AddTo(game);
        PlaceHints.AddTo(game);
        FishingHints.AddTo(game);
        PeopleHints.AddTo(game);
        DialogHints.AddTo(game);

        game.WhenComplete(() => game.Get<IAppNavigationService>().IsLeaving.Watch(isLeaving =>
        {
            if (isLeaving) tutorial.SuspendUiBlocker();
            else tutorial.ResumeUiBlocker();
        }));

        game.InputMap(new("Tutorial", TutorialWidget.TutorialWidgetContinue) { IsAlwaysOn = true });
        TutorialScenes.AddTo(game);
        game.System<TutorialPointerTapSystem>();
        game.System<FreePlaceTapSystem>();
        foreach (var type in Enum.GetValues<TutorialPointerType>())
            game.View(TutorialPointerView.KeyOf(type), () => TutorialPointerView.Create(type));
    }

    /// <summary>Begins when the island is in sight.</summary>
    static async Task StartAsync(GameSetup game)
    {
        var views = game.Get<IUiStackingService>();
        await game.Stage.Loop.Until(() => !views.IsCategoryInUse(UiStackingCategory.LoadingScreen));
        await game.Get<ITutorialService>().StartTutorialAsync();
    }
}

/// <summary>
/// What the features after this one do at the start, such as offers, waits until no lesson leads the player.
/// </summary>
sealed class AfterTutorialFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // They ask the features before this one whether it is their time.
        if (game.Options.HasTutorial) Introductions.AddTo(game);
        game.AfterLogin("TutorialInitialCheck", () =>
            game.Stage.Loop.Until(new ActiveTutorialGuidancesCondition(game.Stage).IsConditionTrue));
    }
}
