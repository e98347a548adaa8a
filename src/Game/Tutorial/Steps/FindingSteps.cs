using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Quests.Details;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>
/// Finds controls of other features by their kind. Those of a hidden or closing view don't count; those that a list has
/// scrolled away do, and whoever points at them brings them back.
/// </summary>
public static class FindingSteps
{
    extension(GuidanceController guidance)
    {
        public UiNode FindUiElementUiRectAction(
            UiElementType desiredUiElementType = UiElementType.HudConstructionDialogButton, int index = 0)
        {
            var elements = guidance.FindElements(desiredUiElementType);
            if (elements is []) throw guidance.Failure($"Could not find ui element of type {desiredUiElementType}");
            return elements.ElementAtOrDefault(index)?.UiRect
                ?? throw guidance.Failure("Defined index is higher than the amount of available ui elements!");
        }

        public UiNode FindQuestCellViewUiRect(int questId) =>
            guidance.FindQuestCell(questId)
            ?? throw guidance.Failure($"Could not find a QuestScrollerItem for QuestId {questId}!");

        /// <param name="taskIndex">The task's place in the quest's details, from 0.</param>
        public UiNode FindQuestTaskGuidanceButtonUiRect(int taskIndex) =>
            guidance.FindQuestGuidanceButton(taskIndex)
            ?? throw guidance.Failure($"Could not find a QuestGuidanceButton UiRect with task index {taskIndex}!");

        /// <summary>In the order in which they came.</summary>
        internal IReadOnlyList<UiElementRegistryEntryData> FindElements(UiElementType type)
        {
            var registry = guidance.Get<IUiElementRegistryService>();
            registry.TryGetRegisteredUiElementsByUiElementType(type, out var elements);
            return [.. elements.Where(element =>
                element.UiRect.IsInSight && element.UiRect.FindAbove<View>() is not { Ended.IsCompleted: true })];
        }

        /// <summary>The first that shows what is wanted.</summary>
        internal UiElementRegistryEntryData? FindElement<TData>(UiElementType type, Func<TData, bool> isWanted) =>
            guidance.FindElements(type).FirstOrDefault(element => element.Data is TData data && isWanted(data));

        /// <summary>Waits until there are as many of a kind.</summary>
        internal async Task<UiNode> AwaitElementAsync(UiElementType type, int index = 0)
        {
            await guidance.UntilAsync(() => guidance.FindElements(type).Count > index);
            return guidance.FindElements(type)[index].UiRect;
        }

        internal UiNode? FindQuestCell(int questId) => guidance.FindElement<QuestCellViewData>(
            UiElementType.QuestScrollerItem, quest => quest.QuestId == questId)?.UiRect;

        internal UiNode? FindQuestGuidanceButton(int taskIndex) => guidance.FindElement<QuestTaskDisplayIndexData>(
            UiElementType.QuestGuidanceButton, task => task.Index == taskIndex)?.UiRect;
    }
}
