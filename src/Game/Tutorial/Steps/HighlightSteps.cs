/*
 * Plays or resets the highlight timelines of controls, which it finds by kind through the guidance
 * or by the id of a building or recipe. The steps all end in Play, which registers a reset for the
 * guidance's end before it starts or resets a player. They differ when a control is missing: those
 * that look for a building or recipe log an error and let the guidance go on, while the other two
 * throw a failure.
 */
using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Quests.Details;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Draws the eye to controls, until it is switched off or the guidance ends.</summary>
public static class HighlightSteps
{
    extension(GuidanceController guidance)
    {
        // With the default false this switches the highlight off, so a step that wants it on must
        // pass true.
        public void HighlightConstructionScrollerItem(
            Id<BuildingType> buildingId, bool shouldHighlightUiElements = false) =>
            guidance.Highlight(guidance.FindConstructionScrollerItem(buildingId), shouldHighlightUiElements,
                $"Could not find a ConstructionScrollerItem for building id {buildingId.Value}!");

        public void HighlightBuildingStorageScrollerItem(
            Id<BuildingType> buildingId, bool shouldHighlightUiElements = false) =>
            guidance.Highlight(guidance.FindBuildingStorageScrollerItem(buildingId), shouldHighlightUiElements,
                $"Could not find a ConstructionScrollerItem for building id {buildingId.Value}!");

        public void HighlightRecipeScrollerItemAction(
            Id<RecipeType> recipeId, bool shouldHighlightUiElements = false) =>
            guidance.Highlight(guidance.FindRecipeScrollerItem(recipeId), shouldHighlightUiElements,
                $"Could not find a Recipe item for recipe id {recipeId.Value}!");

        /// <summary>Highlights all controls of a kind.</summary>
        public void PlayTimelineOnUiElementAction(
            UiElementType uiElementType = UiElementType.HudConstructionDialogButton, bool shouldPlay = true)
        {
            var elements = guidance.FindElements(uiElementType);
            if (elements is [])
                throw guidance.Failure($"Could not show highlight on UI element of type {uiElementType}!");
            // An element without a timeline player is passed over silently, so of three elements
            // with one lacking a player, two are played; only an empty list fails.
            foreach (var element in elements)
                if (element.UiTimelinePlayer is { } highlight) guidance.Play(highlight, shouldPlay);
        }

        /// <summary>Plays something of the guidance's own on a "Show me" button, and goes on at once.</summary>
        /// <param name="taskIndex">The task's place in the quest's details, from 0.</param>
        /// <param name="timelineAssetToPlay">Made for the button; null plays nothing.</param>
        public void PlayTimelineOnQuestGuidanceButton(
            int taskIndex, Func<UiNode, Timeline>? timelineAssetToPlay, WrapMode wrapMode = WrapMode.Hold)
        {
            if (timelineAssetToPlay is null) return;
            var element = guidance.FindElement<QuestTaskDisplayIndexData>(
                UiElementType.QuestGuidanceButton, task => task.Index == taskIndex)
                ?? throw guidance.Failure($"Could not find a QuestGuidanceButton with task index {taskIndex}!");
            var button = element.UiRect;
            // Takes the first player on the button that isn't its registered highlight, and adds
            // one only if there is none. A second run thus reuses the player that the first one
            // added, and the button's own highlight keeps its timeline.
            var director = button.Components.OfType<TimelinePlayer>()
                .FirstOrDefault(player => player != element.UiTimelinePlayer) ?? button.Add(new TimelinePlayer());
            director.Reset(); // Of what an earlier run has played.
            director.Timeline = timelineAssetToPlay(button);
            director.Wrap = wrapMode;
            guidance.Play(director, shouldPlay: true);
        }

        /// <summary>A control that isn't there is no reason to end the guidance.</summary>
        void Highlight(
            UiElementRegistryEntryData? element, bool shouldPlay, string otherwise,
            [CallerMemberName] string step = "")
        {
            // A control without a timeline player ends in the same error as a missing one, logged
            // under the name of the calling step.
            if (element?.UiTimelinePlayer is { } highlight) guidance.Play(highlight, shouldPlay);
            else Log.Error(step, otherwise);
        }

        void Play(TimelinePlayer player, bool shouldPlay)
        {
            // Registered before playing, so that the guidance's end resets the player even if no
            // later step switches it off.
            guidance.UndoAtEnd(player.Reset);
            if (shouldPlay) player.Play();
            else player.Reset();
        }
    }
}
