using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Game.Quests;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards;

/// <summary>The rewards, and the numbers that scroll with them. An arrow points to a reward out of sight.</summary>
sealed class SeasonPassScrollerController : UiNode, IUpdated
{
    const float RewardScrollDuration = .3f;

    static readonly CellTemplate<SeasonPassCellData>
        Step = new(() => new SeasonPassCellView()),
        Vault = new(() => new SeasonPassSafeCellView());

    static readonly CellTemplate<SeasonPassRewardThresholdCellData>
        StepMarker = new(() => new SeasonPassRewardThresholdCellView(SeasonPassCellView.Breadth, Align.Center)),
        VaultMarker = new(() => new SeasonPassRewardThresholdCellView(SeasonPassSafeCellView.Breadth, Align.End));

    readonly RecyclingList<SeasonPassCellData> rewards = new()
    {
        Direction = Axis.Horizontal, Padding = new(6, 0, SeasonPassSafeCellView.Rim, 0),
        Template = cell => cell.SeasonPassRewardType == SeasonPassRewardType.FinalReward ? Vault : Step,
    };

    readonly RecyclingList<SeasonPassRewardThresholdCellData> markers = new()
    {
        Direction = Axis.Horizontal, Padding = new(6, 0, SeasonPassSafeCellView.Rim, 0),
        BlocksPointer = false, CanScroll = false, HasEdgeShadows = false,
        Template = marker => marker.SeasonPassRewardType == SeasonPassRewardType.FinalReward ? VaultMarker : StepMarker,
    };

    readonly RewardCollectableInScrollRectIndicator left, right;
    RewardOfInterest interest;

    public SeasonPassScrollerController()
    {
        left = new(rewards, atEnd: false);
        right = new(rewards, atEnd: true);
        left.SetClickCallback(JumpToRewardOfInterestAsync);
        right.SetClickCallback(JumpToRewardOfInterestAsync);
        rewards.Scrolled += FollowRewards;
        Children = [rewards, markers, left, right];
    }

    /// <summary>All levels of the vault share the last cell.</summary>
    int CellOfInterest => Math.Min(interest.Index, rewards.Items.Count - 1);

    /// <summary>Keeps the scroll position.</summary>
    public void SetScrollerData(IReadOnlyList<SeasonPassCellData> cells, RewardOfInterest rewardOfInterest)
    {
        interest = rewardOfInterest;
        rewards.Items = cells;
        markers.Items =
        [
            .. cells.Select(cell =>
                new SeasonPassRewardThresholdCellData(cell.Index, cell.HasBeenReached, cell.SeasonPassRewardType)),
        ];
    }

    public Task JumpToRewardOfInterestAsync() =>
        rewards.JumpToAsync(CellOfInterest, RewardScrollDuration, at: .5f, ease: Ease.Linear);

    /// <summary>Its neighbours have to be in sight, too.</summary>
    public void JumpToRewardOfInterestIfOutOfSight()
    {
        var (before, after) = (Math.Max(0, CellOfInterest - 1), Math.Min(CellOfInterest + 1, rewards.Items.Count - 1));
        if (rewards.CellAt(before) is null || rewards.CellAt(after) is null) InBackground(JumpToRewardOfInterestAsync);
    }

    public void Update(float delta)
    {
        var side = interest.IsClaimable ? rewards.SideOf(CellOfInterest) : 0;
        left.ShouldShowIndicator(side < 0);
        right.ShouldShowIndicator(side > 0);
    }

    /// <summary>The first jump happens within the layout, before any scrolling is told.</summary>
    protected override void ArrangeContent(Rect content)
    {
        base.ArrangeContent(content);
        FollowRewards();
    }

    void FollowRewards() => markers.Scroll = rewards.Scroll;
}
