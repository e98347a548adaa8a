using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Lessons;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

/// <summary>The one before it ends.</summary>
sealed record HintStartedEvent : IGameEvent;

/// <summary>
/// What "Show me" plays. A hint leads as a lesson does, but it blocks nothing, and lets go of a player who does
/// something else.
/// </summary>
static class Hint
{
    /// <summary>
    /// Seconds for which the player may leave one and the same thing alone, or be at something else: a wrong building,
    /// another dialog.
    /// </summary>
    const double Patience = 30;

    /// <summary>The same for what only takes its time, and where a lesson has something to do meanwhile.</summary>
    const double LongestWait = 60, LongestWaitInLesson = 5;

    /// <summary>Seconds in which the next thing must come up while nothing hides the island.</summary>
    const double LongestGap = 2;

    public static Guidance Called(string name, Func<GuidanceController, Task<bool>> runAsync) => new(name, hint =>
    {
        hint.Stage.Events.SendEvent(new HintStartedEvent());
        hint.Hear<HintStartedEvent>((_, _) => hint.ForceFinish(withSuccess: false));
        hint.Hear<QuestStateChangedEvent>((_, quest) =>
        {
            if (quest.CurrentState == QuestStateType.Completed
                && quest.QuestId == hint.GetOrAddComponent<QuestGuidanceInput>().QuestId)
                hint.ForceFinish(withSuccess: true);
        });
        return runAsync(hint);
    });

    extension(GuidanceController hint)
    {
        /// <summary>The id of what the task is about; 0 = anything will do.</summary>
        public int TargetId => hint.GetOrAddComponent<QuestGuidanceInput>().TargetInventoryId;

        /// <summary>Answers whether the player has arrived.</summary>
        /// <param name="way">The nearest to the destination first.</param>
        public Task<bool> ShowWayAsync(Func<bool> until, params Func<Signpost>[] way)
        {
            var first = way.Select(find => find()).FirstOrDefault(signpost => signpost.IsThere);
            var (shown, since) = ((first, TakesTime(first)), hint.Stage.Loop.Now);
            return hint.LeadAsync(until, next =>
            {
                var takesTime = TakesTime(next);
                if ((next, takesTime) != shown) (shown, since) = ((next, takesTime), hint.Stage.Loop.Now);
                return hint.Stage.Loop.Now - since > (takesTime ? hint.PatienceToWait
                    : next.IsThere || hint.IsPlayerAway ? Patience : LongestGap);
            }, LeadingReason.Question, way);

            static bool TakesTime(Signpost next) => next.Thing.Exists
                && next.Thing.IsIn(BuildingState.ConstructionOrUpgrade | BuildingState.Production);
        }

        double PatienceToWait =>
            hint.Get<ITutorialService>().IsTutorialGuidanceActive ? LongestWaitInLesson : LongestWait;

        /// <summary>Whether the way may only be out of sight, behind what the player has opened or taken.</summary>
        bool IsPlayerAway => !QuietMomentCondition.HasJustTheIsland(hint.Stage.Tools)
            || hint.Get<IBuildingSelection>().Selected.Current is not null;

        /// <summary>Points at something on the island until the player taps it, or takes what waits there.</summary>
        public Task<bool> ShowThingAsync(Entity thing)
        {
            const BuildingState waiting = BuildingState.Collectable | BuildingState.AnyFinishedState;
            if (thing.IsIn(waiting)) return hint.ShowBusyAsync(thing, waiting);
            var hasTapped = hint.WatchForPress(() => thing);
            return hint.ShowWayAsync(until: () => hasTapped() || !thing.Exists, () => thing);
        }

        /// <summary>Points at a busy building until it has left these states.</summary>
        /// <param name="good">What the building is wanted for, if it is a good.</param>
        public Task<bool> ShowBusyAsync(Entity building, BuildingState busy, InventoryItemData good = default)
        {
            if (building.IsIn(BuildingState.ConstructionOrUpgrade | BuildingState.Production))
            {
                if (good == default) hint.Tell("hints.whenReady");
                else hint.TellAbout(good, "hints.goodWhenReady");
            }
            return hint.ShowWayAsync(until: () => !building.Exists || !building.IsIn(busy), () => building);
        }

        /// <summary>Points at a place, or says at which level that opens.</summary>
        public Task<bool> ShowPlaceAsync(Id<FeatureUnlockType> feature, Query places) =>
            hint.IsFeatureUnlockedCondition(feature) && places.First is { } place
                ? hint.ShowThingAsync(place)
                : hint.TellLevelAsync(feature);

        public async Task<bool> TellLevelAsync(Id<FeatureUnlockType> feature)
        {
            await hint.ShowFeatureUnlocksAtLevelFloatingTextAction(
                hint.Design.FeatureUnlocks[feature], "hints.opensAtLevel");
            return false;
        }

        /// <summary>Says something in the middle of the window, where nothing can be shown.</summary>
        public bool Tell(string key, params LocalizerParams[] placeholders)
        {
            var middle = hint.Get<UiRoot>().WindowBounds.Center;
            hint.Get<IFloatingTextService>().ShowText(middle, LocalizerParams.CreateText(key, placeholders));
            return false;
        }

        /// <summary>The same with a good's name.</summary>
        public bool TellAbout(InventoryItemData good, string key) =>
            hint.Tell(key, LocalizerParams.CreateText(hint.Design.NameKey(hint.Design.Items[good])));
    }
}
