/*
 * Shows one wanted good and, beneath it, the building group with the quickest recipe for it. Setup
 * hands the good to the display, and ShowSource reads it back from there. ShowSource runs while
 * the view is enabled: directly from Setup if it is so already, otherwise later from OnEnabled.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Details;

/// <summary>A good that a quest wants to be given, and the building that makes it.</summary>
sealed class QuestDetailsGoodsView : Column
{
    readonly ItemRequirementDisplay good = new(size: 144) { AlignX = Align.Center };
    readonly Localizer maker = new() { Style = TextStyles.Body with { Size = 29 }, MaxLines = 1 };
    readonly Caption source;

    public QuestDetailsGoodsView()
    {
        source = new() { IconSize = 48, Spacing = 6, Label = maker };
        Spacing = 6;
        Children = [good, source];
    }

    public void Setup(ItemTransaction wanted, QuestDetailsViewData.TaskViewData task)
    {
        // Goods that were handed over stay ticked, although the storage has them no more.
        if (task.CurrentAmount >= task.TargetAmount) good.Setup(wanted, task.CurrentAmount);
        else good.Setup(wanted);
        if (IsEnabled) ShowSource();
    }

    protected override void OnEnabled() => ShowSource();

    void ShowSource()
    {
        var design = Get<IBalancingDataService>().Current;
        // Enabled before the first Setup, the view has no good yet. That is treated like a good
        // without a recipe: the caption is hidden and its old icon and text are left as they are.
        var recipe = good.Needs is { } wanted ? TooltipResource.QuickestRecipe(design, wanted.Item) : null;
        source.Active = recipe is not null;
        if (recipe is null) return;
        var group = design.BuildingGroups[recipe.BuildingGroupId];
        source.Icon = group.Icon;
        maker.Shows = LocalizerParams.CreateText(group.NameKey());
    }
}
