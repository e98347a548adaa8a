using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Buffs;
using Kestrel.Tidewood.Game.Events.Conversion;
using Kestrel.Tidewood.Game.Events.EggHunt;
using Kestrel.Tidewood.Game.Events.Intros;
using Kestrel.Tidewood.Game.Events.Survey;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Events.Ui;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>What the player sees of events: their intros, buttons, ladders, bonuses and endings.</summary>
sealed class EventScreensFeature : IFeature
{
    const int HudOrder = 20;

    public void AddTo(GameSetup game)
    {
        var conditions = game.Service(new EventConditions(game.Stage.Tools, game.Stage.Events));
        var lifecycle = game.Service(new EventLifecycleService());
        var endings = game.Service(new EventResourceConversionHandler());
        game.Service(new BuffEventService());
        game.Service(new PlayerActivity());
        game.HudBuffSource(() => new BuffEventHudHandler());
        game.AfterLogin("EventScreens", () =>
        {
            lifecycle.StartListeningToEventServices();
            Guard.InBackground(endings.ShowEventResourceConversionEndingSequenceAsync);
            Guard.InBackground(() => lifecycle.ShowIntrosIfNeededAsync(EventLifecycleServiceEventPhase.ServiceLoad));
            return Task.CompletedTask;
        });
        foreach (var type in game.Options.Design.Events) AddHudButton(game, type, conditions);
        SkinMerchant.AddTo(game, conditions);
        EventScenes.AddTo(game);
    }

    static void AddHudButton(GameSetup game, EventType type, EventConditions conditions)
    {
        var tools = game.Stage.Tools;
        if (type.Kind == EventKind.TakeSurvey)
            Add(() => Opening(() => new SurveyDialog(type)), () => !SurveyDialog.IsAnswered(tools, type));
        else if (type.IsEggHunt)
            Add(() => new EggHuntHudButton(type));
        else if (type is { Kind: EventKind.MysteryIslandEvent, EventOrderboardsMetaData.BuildingGroundId: var island })
        {
            Add(() => new ThresholdEventHudButton(type), IsOpened);
            Add(() => new EventHudButton(type) { ActionAsync = ShowIslandAsync }, () => !IsOpened());

            bool IsOpened() => game.Get<IMysteryIslandService>().IsIslandUnlocked(island);
        }
        else if (game.Options.Design.ThresholdEvents.Find(type.ThresholdEventId) is { } ladder)
            Add(() => Opening(() => ThresholdEventDialogs.Create(ladder)));

        void Add(Func<EventHudButton> create, Func<bool>? isWanted = null) =>
            game.Hud(HudPlace.RightRail, HudOrder, create, () => conditions.IsEventOpenCondition(type, isWanted)
                .On<MysteryIslandUnlockedEvent>().On<SurveyAnsweredEvent>());

        EventHudButton Opening(Func<View<bool>> dialog) =>
            new(type) { ActionAsync = () => game.Get<IUiStackingService>().AskAsync(dialog()) };

        Task ShowIslandAsync() => game.Get<IGuidanceService>().ShowGuidanceAsync(ShowMe.Of(type));
    }
}
