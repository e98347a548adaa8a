/*
 * Connects the event screens with the game: it registers their services, starts the event
 * lifecycle after login and gives events a HUD button that suits their kind. The conditions are
 * made first, because the buttons and the skin merchant are built on them. Each button made here
 * shows only while its event runs and the player meets the requirements, and some kinds add a
 * condition of their own.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Conditions;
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
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>What the player sees of events: their intros, buttons, ladders, bonuses and endings.</summary>
sealed class EventScreensFeature : IFeature
{
    /// <summary>
    /// Shared by all event buttons made here, so it places them among other HUD elements but not
    /// among themselves.
    /// </summary>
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
            // Comes before the intros, so that events starting or ending meanwhile are noticed.
            // The two sequences below run in the background, and the login step doesn't wait for
            // them.
            lifecycle.StartListeningToEventServices();
            Guard.InBackground(endings.ShowEventResourceConversionEndingSequenceAsync);
            Guard.InBackground(() => lifecycle.ShowIntrosIfNeededAsync(EventLifecycleServiceEventPhase.ServiceLoad));
            return Task.CompletedTask;
        });
        // Covers events that aren't running, too; their buttons wait for the condition to hold.
        foreach (var type in game.Options.Design.Events) AddHudButton(game, type, conditions);
        SkinMerchant.AddTo(game, conditions);
        EventScenes.AddTo(game);
    }

    /// <summary>
    /// The first matching branch wins, so a survey or an egg hunt gets no ladder button even if it
    /// has a ladder, and an event that fits no branch gets none at all. For a ladder, the player's
    /// own data is preferred, with the one known at setup as the fallback.
    /// </summary>
    static void AddHudButton(GameSetup game, EventType type, EventConditions conditions)
    {
        // The button disappears once the survey is answered, which is checked again when the
        // key-value storage is updated.
        if (type.Kind == EventKind.TakeSurvey)
            Add(() => Opening(() => new SurveyDialog(Design().Events[type.Id])),
                new EventCondition(game.Stage.Events, () => !SurveyDialog.IsAnswered(game.Stage.Tools, type))
                    .On<RemoteKeyValueStorageUpdatedEvent>());
        else if (type.IsEggHunt)
            Add(() => new EggHuntHudButton(type));
        else if (type.Kind == EventKind.MysteryIslandEvent)
        {
            // Who has seen its event has opened the island.
            Add(() => new ThresholdEventHudButton(type), conditions.HasEventBeenSeenCondition(type));
            // The opposite of the condition above, so at most one of the two buttons shows. When
            // the event isn't running, both conditions are false.
            Add(() => new EventHudButton(type) { ActionAsync = ShowIslandAsync },
                conditions.HasEventBeenSeenCondition(type, checkForUnseen: true));
        }
        else if (game.Options.Design.LadderOf(type.Id) is { } usual)
            Add(() => Opening(() => ThresholdEventDialogs.Create(Design().LadderOf(type.Id) ?? usual)));

        // The buttons stand before the player's test group is known.
        DesignData Design() => game.Get<IBalancingDataService>().Current;

        void Add(Func<EventHudButton> create, params IValue<bool>[] and) =>
            game.Hud(HudPlace.RightRail, HudOrder, create, () => conditions.IsEventOpenCondition(type, and));

        // Takes a function and not a dialog, so that each press builds a new one from the data
        // current by then.
        EventHudButton Opening(Func<View<bool>> dialog) =>
            new(type) { ActionAsync = () => game.Get<IUiStackingService>().AskAsync(dialog()) };

        Task ShowIslandAsync() => game.Get<IGuidanceService>().ShowGuidanceAsync(ShowMe.Of(type));
    }
}
