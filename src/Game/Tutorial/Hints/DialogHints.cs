/*
 * Registers the quest guidances that end at a dialog or a web page, and holds the methods behind
 * them. Each one first checks that its feature is unlocked or its event is running, and otherwise
 * says so in floating text and answers false. Guild, season, event and survey open their goal
 * directly, without an arrow. Name and quest book lead through buttons with ShowWayAsync and last
 * until a dialog is open.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Lessons;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

/// <summary>Lead to a button, or open the dialog that has it.</summary>
static class DialogHints
{
    public static void AddTo(GameSetup game)
    {
        game.QuestGuidance(Hint.Called("playerName", ShowNameAsync));
        // Any open dialog ends the way, not just the quest book.
        game.QuestGuidance(Hint.Called("questBook", hint => hint.IsFeatureUnlockedCondition(FeatureUnlockType.QuestBook)
            ? hint.ShowWayAsync(until: hint.IsAnyDialogOpenCondition, () => hint.Control(UiElementType.QuestHudButton))
            : hint.TellLevelAsync(FeatureUnlockType.QuestBook)));
        game.QuestGuidance(Hint.Called("guild", hint => hint.ShowGuildAsync()));
        game.QuestGuidance(Hint.Called("season", hint => Task.FromResult(hint.ShowSeason())));
        game.QuestGuidance(Hint.Called("event", hint => Task.FromResult(hint.ShowLadder())));
        game.QuestGuidance(Hint.Called("survey", hint => Task.FromResult(hint.ShowSurvey())));
    }

    extension(GuidanceController hint)
    {
        public async Task<bool> ShowGuildAsync()
        {
            if (!hint.IsFeatureUnlockedCondition(FeatureUnlockType.Guild))
                return await hint.TellLevelAsync(FeatureUnlockType.Guild);
            hint.OpenGuildDialogAction();
            return true;
        }

        public bool ShowSeason()
        {
            var season = hint.Get<IQuestService>().SeasonalQuests;
            if (!season.TryGetRunningSeasonPassEvent(out _)) return hint.Tell("hints.eventOver");
            // Opening runs in the background and is not awaited, so the hint ends at once instead
            // of lasting as long as the dialog.
            Guard.InBackground(() => season.OpenSeasonPassDialogAsync());
            return true;
        }

        bool ShowSurvey()
        {
            if (!hint.Get<IEventService>().TryGetActiveEventsByEventType(EventKind.TakeSurvey, out _))
                return hint.Tell("hints.eventOver");
            hint.OpenUrlAction();
            return true;
        }

        /// <summary>The prizes of the event that the task is about, or of any that is running.</summary>
        bool ShowLadder()
        {
            var events = hint.Get<IEventService>();
            // Target id 0 matches every event and the first active one in design order wins; with
            // id 7 only event 7 will do, and only while it is active.
            var ladder = hint.Design.ThresholdEvents.FirstOrDefault(each =>
                (hint.TargetId == 0 || each.Id.Value == hint.TargetId)
                && events.TryGetActiveEventWithMatchingThresholdsByBalancingId(each.Id, out _));
            return ladder is null ? hint.Tell("hints.eventOver") : hint.OpenThresholdEventDialogAction(ladder.Id);
        }
    }

    static Task<bool> ShowNameAsync(GuidanceController hint)
    {
        if (!hint.IsFeatureUnlockedCondition(FeatureUnlockType.Profile))
            return hint.TellLevelAsync(FeatureUnlockType.Profile);
        hint.OpenOwnPlayerProfileDialogAction();
        // The profile has just been opened, so its edit button is the usual next step. The HUD
        // button is the way back for a player who closes the profile again.
        return hint.ShowWayAsync(
            until: () => hint.IsDialogOpenCondition<ChangePlayerNameDialog>(),
            () => hint.Control(UiElementType.PlayerProfileEditNameButton),
            () => hint.Control(UiElementType.ProfileHudButton));
    }
}
