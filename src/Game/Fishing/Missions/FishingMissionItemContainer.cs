/*
 * Shows the missions of one market boat as pages, one for each slot group that is active now.
 * ShowFishingMissionItems stores the boat, builds the pages and chooses where to begin;
 * ShowCurrentGroupAsync then brings the page at currentGroupIndex into view along with its title
 * and arrows. A single update goes to the item that ItemOf finds and rebuilds the pages only if
 * there is none. When an event starts or ends, the whole display is set up again, because the set
 * of active groups may have changed.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Missions;

/// <summary>A market boat's missions, page by page. Pages of an event come and go with it.</summary>
sealed class FishingMissionItemContainer : Column
{
    const float PageSeconds = .5f;

    /// <summary>
    /// Scrolling by hand is off: pages turn through ShowCurrentGroupAsync, which keeps the title
    /// and arrows in step.
    /// </summary>
    readonly RecyclingList<FishingMarketMissionCellViewData, FishingMissionSlotGroupDisplay> pages = new()
    {
        Direction = Axis.Horizontal, CanScroll = false, HasEdgeShadows = false, Grow = 1,
    };
    readonly Localizer title = new() { Style = TextStyles.Heading, Grow = 1, MaxLines = 1 };
    readonly SignButton left, right;
    int boatId, currentGroupIndex;

    public FishingMissionItemContainer()
    {
        Width = FishingMissionSlotItem.ItemWidth + 36;
        left = new(SignShape.Left, Palette.Blue) { Action = () => Turn(-1) };
        right = new(SignShape.Right, Palette.Blue) { Action = () => Turn(1) };
        var info = new Button
        {
            Icon = "info", Width = 66, Height = 66, Padding = 0, ActionAsync = OnInfoButtonClickedAsync,
        };
        Children =
        [
            new Row { Height = 66, Spacing = 9, Margin = new(18, 18, 18, 0), Children = [info, title, left, right] },
            pages,
        ];
    }

    public static void LogMissingData(int boatId, int slotId) => Log.Error<FishingMissionItemContainer>(
        $"Could not find FishingMissionData for marketBoatId [{boatId}] and slotId [{slotId}]");

    /// <summary>Begins on the first page of the highest priority.</summary>
    public void ShowFishingMissionItems(int boat)
    {
        // The order matters: the pages are picked by boatId, and the priorities are read from the
        // new pages.
        boatId = boat;
        UpdateFishingMissionItems();
        currentGroupIndex = GetGroupIndexWithHighestPriority();
        _ = ShowCurrentGroupAsync();
    }

    public void UpdateSingleFishingMissionItemInBackground(FishMissionParam mission) =>
        InBackground(() => UpdateSingleFishingMissionItemAsync(mission));

    /// <summary>Ends when the item has shown its progress. A slot that has no such item yet is drawn anew.</summary>
    public async Task UpdateSingleFishingMissionItemAsync(FishMissionParam mission)
    {
        // ItemOf also finds nothing for a mission of another boat; the pages are then rebuilt for
        // the boat on show.
        if (ItemOf(mission.BoatId, mission.SlotId) is not { } item) UpdateFishingMissionItems();
        else if (Get<IFishingMissionService>().TryGetFishingMissionDataFromServerData(mission, out var data))
            await item.SetupAsync(data, updatedData: true);
        else LogMissingData(mission.BoatId, mission.SlotId);
    }

    public Task ShowGroupByMissionSlotIdAsync(int boat, int slotId)
    {
        var before = currentGroupIndex;
        // Goes from the last page to the first, so the first match wins: if pages 0 and 2 both
        // hold the slot, the index ends at 0.
        foreach (var (index, page) in pages.Items.Index().Reverse())
            if (boat == boatId && page.Group.ContainsSlotId(slotId)) currentGroupIndex = index;
        // Nothing to wait for if the page is already the current one, or if no page holds the
        // slot.
        return currentGroupIndex == before ? Task.CompletedTask : ShowCurrentGroupAsync();
    }

    /// <summary>
    /// False if the slot has no item with a mission, or if the boat isn't the one on show; callers
    /// then have no target for their stars.
    /// </summary>
    public bool TryGetRarityStarObjectOfMission(int boat, int slotId, [NotNullWhen(true)] out UiNode? star) =>
        (star = ItemOf(boat, slotId)?.RarityStarObject) is not null;

    protected override void OnEnabled()
    {
        Listen<EventStartedEvent>(_ => ShowFishingMissionItems(boatId));
        Listen<EventEndedEvent>(_ => ShowFishingMissionItems(boatId));
    }

    /// <summary>
    /// Slots are told apart by id only within one boat, so the boat has to match the one on show as
    /// well.
    /// </summary>
    FishingMissionProgressOrCooldownItem? ItemOf(int boat, int slotId) => pages
        .All<FishingMissionProgressOrCooldownItem>().FirstOrDefault(item => boat == boatId && item.SlotId == slotId);

    /// <summary>
    /// A boat id that isn't in the design data gives an empty list, not an error.
    /// </summary>
    void UpdateFishingMissionItems() => pages.Items =
    [
        .. from boat in Get<IBalancingDataService>().Current.FishingMissionBoats
           where boat.Id.Value == boatId
           from page in boat.MissionGroups
           where page.IsMissionSlotGroupActive(Get<IEventService>())
           select new FishingMarketMissionCellViewData(boat, page),
    ];

    /// <summary>
    /// Only priorities above zero compete, and the sort is stable, so the earlier page wins a tie:
    /// 0, 2, 5, 5 gives index 2. If none competes, the default pair has index 0, the first page.
    /// </summary>
    int GetGroupIndexWithHighestPriority() => pages.Items.Index().Where(page => page.Item.Group.Priority > 0)
        .OrderByDescending(page => page.Item.Group.Priority).FirstOrDefault().Index;

    void Turn(int by)
    {
        // Adding the count keeps the remainder from going below zero: with three pages, one step
        // left of page 0 gives (0 - 1 + 3) % 3 = 2.
        currentGroupIndex = (currentGroupIndex + by + pages.Items.Count) % pages.Items.Count;
        _ = ShowCurrentGroupAsync();
    }

    Task<bool> ShowCurrentGroupAsync()
    {
        // With three pages, page 0 has only the right arrow, page 1 both and page 2 only the left.
        // Without pages, index 0 hides both and clears the title.
        left.Active = currentGroupIndex > 0;
        right.Active = currentGroupIndex + 1 < pages.Items.Count;
        title.Shows = pages.Items.ElementAtOrDefault(currentGroupIndex) is { } page
            ? CreateText(page.Group.TitleKey)
            : null;
        return pages.JumpToAsync(currentGroupIndex, PageSeconds);
    }

    async Task OnInfoButtonClickedAsync()
    {
        // The index can point at no page, as when no group is active; that is logged and no dialog
        // opens.
        if (pages.Items.ElementAtOrDefault(currentGroupIndex)?.Group is { } page)
            await Get<IUiStackingService>().AskAsync(
                new SingleButtonDialog(new SingleButtonDialogLocalizationKeys(
                    page.TitleKey, page.DescriptionKey, "dialogs.ok")));
        else Log.Error<FishingMissionItemContainer>(
            $"Can not open info dialog for group index [{currentGroupIndex}] as it is out of bounds");
    }
}
