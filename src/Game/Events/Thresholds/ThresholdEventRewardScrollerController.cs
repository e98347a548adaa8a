/*
 * Lists the rungs of the collect dialog and keeps an arrow at the end of the list that leads to
 * the nearest uncollected skin beyond it. UpdateData replaces the cells, notes where such skins
 * are and scrolls to the claimed count, once until the flag is reset. Update then compares the
 * noted indices with the visible range and touches the indicator only when its target changes.
 */
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>The ladder of the collect dialog. An arrow at its edge points to the next skin out of sight.</summary>
sealed class ThresholdEventRewardScrollerController : Panel, IUpdated
{
    const float ScrollSeconds = .5f;

    static readonly CellTemplate<ThresholdEventRewardCellData>
        Numbered = new(() => new ThresholdEventDefaultRewardCellView(thresholdsStartAtZero: false)),
        NumberedFromZero = new(() => new ThresholdEventDefaultRewardCellView(thresholdsStartAtZero: true)),
        Extra = new(() => new ThresholdEventExtraRewardCellView());

    readonly RecyclingList<ThresholdEventRewardCellData> list;
    readonly RewardCollectableInScrollRectIndicator indicator;
    List<int> indicesOfInterest = [];
    /// <summary>
    /// The arrow's target, or -1 while no skin lies ahead and the arrow is hidden.
    /// </summary>
    int currentIndexOfInterest = -1;
    bool didJumpToUnlockedReward;

    public ThresholdEventRewardScrollerController()
    {
        list = new()
        {
            Direction = Axis.Horizontal, Padding = new(12, 21, 12, 12),
            Template = cell => cell.ThresholdRewardType == ThresholdRewardType.Extra ? Extra
                : ThresholdsStartAtZero ? NumberedFromZero : Numbered,
        };
        indicator = new(list, atEnd: true);
        // Reads the field at the click, so the arrow leads to the target of that moment.
        indicator.SetClickCallback(() => ScrollToDataIndexAsync(currentIndexOfInterest));
        (Style, Width, Height) = (Plates.Tray, 4.6f * LadderRung.Breadth, LadderRung.Tallness + 33);
        Children = [list, indicator];
    }

    public bool ThresholdsStartAtZero { get; set; }

    public void UpdateData(List<ThresholdEventRewardCellData> cells, int claimedCount)
    {
        list.Items = cells;
        // Only the first reward of a cell decides, and cells without rewards drop out. The indices
        // come out ascending, on which Update relies.
        indicesOfInterest =
        [
            .. from each in cells.Index()
               where each.Item is { IsThresholdCompleted: false, Rewards: [var first, ..] }
                   && first.Item.Group == InventoryGroupType.Skins
               select each.Index,
        ];
        if (didJumpToUnlockedReward) return;
        didJumpToUnlockedReward = true;
        InBackground(() => ScrollToDataIndexAsync(claimedCount));
    }

    public void ResetDidJumpToUnlockedRewardFlag() => didJumpToUnlockedReward = false;

    public Task ScrollToDataIndexAsync(int index) => list.JumpToAsync(index, ScrollSeconds);

    public void Update(float delta)
    {
        var next = -1;
        // The first index past the visible range is the nearest. With skins at 3, 8 and 12 and
        // cell 5 the last visible, the target is 8.
        foreach (var index in indicesOfInterest)
            if (next < 0 && index > list.Visible.Last) next = index;
        if (next == currentIndexOfInterest) return;
        currentIndexOfInterest = next;
        indicator.ShouldShowIndicator(next >= 0);
        if (next < 0) return;
        indicator.Icon = Get<IBalancingDataService>().Current.Items[list.Items[next].Rewards[0].Item].Icon;
    }

    /// <summary>
    /// When the panel is used again, the next UpdateData scrolls to the claimed count once more.
    /// </summary>
    protected override void OnDisabled() => ResetDidJumpToUnlockedRewardFlag();
}
