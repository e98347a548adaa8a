/*
 * Shows the player's storage building with its model, level and current work, and lets the player
 * upgrade it, skip the work or unveil the result. Once enabled, inventory and building events run
 * Show, which reads the state afresh and sets the card from it. Show hands the timer to ShowWork
 * and the arrow on the button to ShowHighlightAsync. Finished work also starts
 * LeadToFinishedAsync, which closes the dialog after a long rest.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.Upgrades;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.StorageBuilding;

/// <summary>The storage building in the storage dialog: its level, and its upgrade or the work on it.</summary>
sealed class StorageBuildingHeader : Card
{
    /// <summary>
    /// Without any input, before the dialog closes by itself. Sooner, it would go from under the player's hands.
    /// </summary>
    const float SecondsOfAbsence = 60;

    readonly ModelView model = new();
    readonly Localizer level = new() { Style = TextStyles.Heading };
    /// <summary>
    /// Starts inactive to match a workEnd of 0, so ShowWork may return early when there is no work
    /// at first.
    /// </summary>
    readonly Column actions = new() { Spacing = 12, Active = false };
    readonly Panel highlight = new()
    {
        Style = Plates.Alert with { Colors = Palette.Green }, BlocksPointer = false, Active = false,
        Width = 48, Height = 48, AlignX = Align.End, AlignY = Align.Start, Margin = new(0, -21, -39, 0),
        Children = [new SignView(SignShape.Up, Palette.Green)],
    };

    /// <summary>When the work that is shown ends; 0 if there is none.</summary>
    int workEnd;

    public StorageBuildingHeader()
    {
        Width = 360;
        Spacing = 15;
        Upgrade.Add(highlight);
        Upgrade.Add(new UiElementRegisterer(UiElementType.StorageDialogUpgradeButton));
        Children =
        [
            new CardStage(model) { Height = null, Grow = 1 },
            level,
            new Localizer("storage.building") { Style = TextStyles.Soft },
            actions,
            Upgrade,
        ];
    }

    public Button Upgrade { get; } = new() { Colors = Palette.Orange };

    /// <summary>
    /// Compares groups rather than types, so each level of the building matches. The entity must
    /// carry a Building.
    /// </summary>
    public static bool IsStorage(Entity entity, DesignData design) =>
        entity.Get<Building>().Type.BuildingGroupId == design.Constants.StorageBuildingGroup;

    protected override void OnEnabled()
    {
        Listen<InventoryChangedEvent>(_ => Show());
        // Not limited to the storage building: finished work on another one also leads the player
        // out, and the text names that building's type.
        Listen<BuildingStateChangeEvent>(change =>
        {
            Show();
            if ((change.State & BuildingState.ConstructionOrUpgradeFinished) != 0)
                InBackground(() => LeadToFinishedAsync(change.Building.Get<Building>().Type));
        });
        Show();
    }

    /// <summary>Says what is ready. The way there is free once the player has left the dialog alone.</summary>
    async Task LeadToFinishedAsync(BuildingType finished)
    {
        await Stage.Loop.Until(() => IsInSight, UntilDisabled);
        var name = LocalizerParams.CreateText(Get<IBalancingDataService>().Current.NameKey(finished));
        Get<IFloatingTextService>().ShowText(this, LocalizerParams.CreateText("reminders.constructionComplete", name));
        // Rest is counted from the last input, not from the text: after 45 idle seconds, 15 more
        // are enough.
        await Stage.Loop.Until(() => Get<IInputService>().SecondsOfRest >= SecondsOfAbsence, UntilDisabled);
        FindAbove<View>()!.CompleteWithDefault();
    }

    void Show()
    {
        var design = Get<IBalancingDataService>().Current;
        var all = Get<Engine.Entities.World>().With<Building>().Without<OtherPlayerOwnedTag>();
        // Hidden first, so that without exactly one own storage building no upgrade is offered.
        Upgrade.Active = false;
        if (all.Where(entity => IsStorage(entity, design)).ToList() is not [var building]) return;

        var type = building.Get<Building>().Type;
        // The type already carries the new level while work runs or waits to be unveiled, so the
        // level before is shown: an upgrade to 3 shows 2. A first level has none before it and
        // shows itself.
        var standing = building.IsIn(BuildingState.ConstructionOrUpgradeFinishedOrNot)
            ? design.Levels.Before(type) ?? type
            : type;
        model.Model = standing.View;
        level.Shows = LocalizerParams.CreateText("level.title", standing.BuildingLevel);

        var isAtWork = building.IsIn(BuildingState.ConstructionOrUpgrade);
        // A timer counts only during building work; without one the end is 0, which ShowWork takes
        // as no work.
        ShowWork(building, isAtWork && building.TryGet<TimerData>(out var timer) ? (int)timer.EndTimestamp : 0);
        Upgrade.Active = !isAtWork;
        Upgrade.Label = new Localizer(
            building.IsIn(BuildingState.ConstructionOrUpgradeFinished) ? "storage.unveil" : "building.upgrade");
        Upgrade.ActionAsync = () => UpgradeAsync(building);
        // Takes the real type, not the standing one, since the next upgrade starts from it.
        InBackground(() => ShowHighlightAsync(type));
    }

    /// <summary>The same work keeps its button, which would lose a press if it were replaced.</summary>
    void ShowWork(Entity building, int end)
    {
        if (end == workEnd) return;
        workEnd = end;
        // An end that moves, or drops to 0, clears the old timer and skip button.
        actions.DestroyChildren();
        actions.Active = end > 0;
        if (!actions.Active) return;

        actions.Add(new TimerDisplayHolder { EndTimestamp = end, WarnsFrom = 0, AlignX = Align.Center });
        var isNew = building.IsIn(BuildingState.Construction);
        actions.Add(new SkipButton(isNew ? SkipTimerType.Construction : SkipTimerType.Upgrade, end)
        {
            ActionAsync = () => Get<IBuildingSelection>()
                .UnselectAfterAsync(building, Get<IBuildingService>().SkipConstructionAsync(building)),
            Components = [new UiElementRegisterer(UiElementType.ConstructionSkipButton)],
        });
    }

    async Task ShowHighlightAsync(BuildingType type)
    {
        // Runs at each refresh, so it must not open a dialog; a lack of build slots alone does not
        // take the arrow away.
        var check = Get<IRequirementService>().Buildings.UpgradeRequirementCheck(type.Id)
            .WithoutMissingResourcesDialog().WithoutBuildSlotCheck();
        var isPossible = Upgrade.Active && await check.IsMetAsync();
        // Without this, each refresh would start another endless pulse on the arrow.
        if (isPossible == highlight.Active) return;
        highlight.Active = isPossible;
        if (isPossible) _ = Tween.Scale(highlight, 1.25f, .5f, Ease.InOutSine, from: 1).Repeat(backAndForth: true);
    }

    /// <summary>A finished upgrade has to be unveiled before the next one.</summary>
    Task UpgradeAsync(Entity building) => building.IsIn(BuildingState.ConstructionOrUpgradeFinished)
        ? Get<IBuildingService>().FinishBuildingAsync(building)
        : Get<IUiStackingService>().AskAsync(new UpgradeDialog(building));
}
