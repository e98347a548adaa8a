using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>
/// Goes around a list, and shows an arrow at each end beyond which an entry has a reward. A press scrolls to the
/// nearest one.
/// </summary>
public sealed class ListRewardIndicatorHandler<T> : UiNode, IUpdated
{
    readonly RecyclingList<T> list;
    readonly List<int> rewards = [];
    Action<List<int>> fill = _ => { };

    public ListRewardIndicatorHandler(RecyclingList<T> list)
    {
        this.list = list;
        Above = new(list, atEnd: false);
        Below = new(list, atEnd: true);
        Above.SetClickCallback(() => ScrollToRewardAsync(-1));
        Below.SetClickCallback(() => ScrollToRewardAsync(1));
        Children = [list, Above, Below];
    }

    public RewardCollectableInScrollRectIndicator Above { get; }
    public RewardCollectableInScrollRectIndicator Below { get; }

    public float ScrollSeconds { get; init; } = .2f;
    public Ease ScrollEase { get; init; } = Ease.OutQuad;

    /// <param name="addRewardIndices">Adds the indices of the entries that have something to collect.</param>
    public void Setup(Action<List<int>> addRewardIndices)
    {
        fill = addRewardIndices;
        UpdateRewardCollectableIndicator();
    }

    /// <summary>Call after the entries have changed.</summary>
    public void UpdateRewardCollectableIndicator()
    {
        rewards.Clear();
        fill(rewards);
        Update(0);
    }

    public void Update(float delta)
    {
        Above.ShouldShowIndicator(NearestReward(-1) is not null);
        Below.ShouldShowIndicator(NearestReward(1) is not null);
    }

    /// <summary>False if there is no reward on that side, or something else moved the list on the way.</summary>
    /// <param name="side">−1 above, 1 below.</param>
    public Task<bool> ScrollToRewardAsync(int side) => NearestReward(side) is { } index
        ? list.JumpToAsync(index, ScrollSeconds, ease: ScrollEase)
        : Task.FromResult(false);

    /// <summary>One that is partly in sight counts only if none lies farther out.</summary>
    int? NearestReward(int side)
    {
        var (first, last) = list.Visible;
        int? hidden = null, cutOff = null;
        foreach (var index in rewards)
        {
            if (list.SideOf(index) != side) continue;
            if (index >= first && index <= last) cutOff = index;
            else if (hidden is null || index * side < hidden * side) hidden = index;
        }
        return hidden ?? cutOff;
    }
}
