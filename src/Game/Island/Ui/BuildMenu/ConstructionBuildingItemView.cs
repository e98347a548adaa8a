/*
 * Shows one entry of the construction list in a cell that is filled again for other entries. The
 * constructor makes the badges once, Fill sets their contents for the entry, and CreateAction
 * builds the footer with the prices. Whether the building is new comes from the seen status
 * service, which Fill asks at once and again on each update event. If a look is enough to clear
 * the badge, Fill also starts MarkAsSeenAsync, which reports back to that service.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>A building to construct: its time, its price, how many are owned, and whether it is new.</summary>
sealed class ConstructionBuildingItemView : ABuildingGroupItemUpdater<BuildingScrollerDisplayData>
{
    /// <summary>Seconds after which the player has seen what is new, and its badge goes.</summary>
    const float MarkBuildingAsSeenDelay = 3;

    /// <summary>With more, each amount stands under its icon.</summary>
    const int MostCostsInLine = 2;

    readonly Localizer amount = new();
    readonly Badge amountBadge;
    readonly NewBadge unseen = new() { AlignX = Align.Center, Margin = new(0, -30, 0, 0) };

    public ConstructionBuildingItemView(BuildingPress choose) : base(choose, UiElementType.ConstructionScrollerItem)
    {
        amountBadge = Picture.Add(new Badge(amount));
        Picture.Add(unseen);
    }

    IBuildingSeenStatusService SeenStatus => Get<IBuildingSeenStatusService>();

    protected override void Fill(BuildingScrollerDisplayData entry)
    {
        UpdateInfo(entry);
        var building = entry.Building;
        // The cell is reused, so without this the captions of earlier entries would pile up.
        Time.DestroyChildren();
        Time.Add(Caption("time", 33, ProductionTimeText.Of(building.ConstructionTime)));
        var limit = Design.BuildingGroups[building.BuildingGroupId].GetMaxAmount(Get<IPlayerFacts>().Level);
        var owned = Get<BuildingEntries>().Owned(building.BuildingGroupId);
        // Without a limit the badge is hidden, so the 0 that stands in for it below is never seen.
        amountBadge.Active = limit is not null;
        amount.Shows = LocalizerParams.CreateText("build.owned", owned, limit ?? 0);
        unseen.SetOwned(owned > 0);

        Listen<BuildingSeenStatusUpdatedEvent>(_ => UpdateBuildingSeenIndicator(building));
        // Has to come before the next line, which reads the Active that is set here.
        UpdateBuildingSeenIndicator(building);
        if (unseen.Active && SeenStatus.IsBadgeViewBased(building)) InBackground(() => MarkAsSeenAsync(building));
    }

    protected override UiNode CreateAction(BuildingScrollerDisplayData entry)
    {
        var costs = entry.Building.ConstructionStates.Costs;
        // A lacking price outranks premium: a premium building that the player can't pay for is
        // blue, not violet.
        var colors = costs.Any(IsLacking) ? Palette.Blue : entry.Building.IsPremium ? Palette.Violet : Palette.Green;
        // Two costs stand in line at size 32; three are stacked under their icons at size 26.
        var fitsInLine = costs.Count <= MostCostsInLine;
        var textSize = fitsInLine ? 32 : 26;
        UiNode[] prices = costs is [] ? [new Localizer("displays.free")] : [.. costs.Select(Price)];
        return FooterPlate(Plates.Button(colors, 30), TextStyles.On(colors, textSize), prices);

        UiNode Price(ItemTransaction cost)
        {
            var icon = Design.IconOf(Design.Items[cost.Item]);
            var label = new Localizer { Shows = cost.Amount, MaxLines = 1 };
            // Only the amount that falls short gets this style, so the player sees which of
            // several costs is the problem.
            if (IsLacking(cost)) label.Style = TextStyles.Lacking(textSize);
            if (fitsInLine) return new Caption { Icon = icon, IconSize = 45, Spacing = 6, Label = label };
            var above = new IconView(icon, 42) { Align = Align.Center, Margin = new(6, -9, 6, -3) };
            return new Column { Children = [above, label] };
        }
    }

    /// <summary>
    /// Having exactly the price is enough: 50 of 50 isn't lacking, 49 is.
    /// </summary>
    bool IsLacking(ItemTransaction cost) => Get<IPlayerInventoryService>().GetAmount(cost.Item) < cost.Amount;

    void UpdateBuildingSeenIndicator(BuildingType building) =>
        unseen.Active = SeenStatus.ShouldBuildingBeMarkedAsUnseen(building);

    /// <summary>
    /// Waits until the badge is in sight, then for the delay, then looks again; if it has gone by
    /// then, the round starts over. Only the two ends are checked, so a badge scrolled out and back
    /// within the 3 seconds still counts as seen.
    /// </summary>
    async Task MarkAsSeenAsync(BuildingType building)
    {
        var untilEmptied = UntilEmptied;
        do
        {
            await Stage.Loop.Until(IsNotificationIndicatorOnScreen, untilEmptied);
            await Stage.Loop.Delay(MarkBuildingAsSeenDelay, untilEmptied);
        }
        while (!IsNotificationIndicatorOnScreen());
        SeenStatus.TryMarkBuildingIdAsSeen(building.Id);
    }

    /// <summary>
    /// The badge must lie wholly within the scroll view, so a card cut off at its edge doesn't
    /// count. The cell must stand inside a ScrollView.
    /// </summary>
    bool IsNotificationIndicatorOnScreen() =>
        IsEnabled && FindAbove<ScrollView>()!.WindowBounds.Contains(unseen.WindowBounds);
}
