/*
 * Lists all achievements with a counter of finished levels, and lets the player claim rewards.
 * Loading runs through one Refresher, started by reports of the connection, by uncovering the
 * dialog, after a claim, or by ShowAchievementsInBackground. RequestAchievementsAsync fetches the
 * data and passes it to ShowAchievements, unless the dialog is gone or the answer outdated. The
 * fields idToFocus and mayScroll carry a wish to scroll until the next list is shown, which uses
 * them up.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Achievements;

/// <summary>All achievements with their progress, as the server tells them when it opens.</summary>
sealed class AchievementDialog : View<bool>
{
    readonly RecyclingList<AchievementCellViewData> list;
    readonly ListRewardIndicatorHandler<AchievementCellViewData> rewardIndicator;
    readonly AchievementCounter counter = new();
    readonly Caption loading = new() { Icon = "hourglass", Label = new Localizer("achievement.loading") };
    readonly Refresher achievements;
    /// <summary>
    /// Null means that no particular achievement is wanted; then the first claimable one may be
    /// scrolled to.
    /// </summary>
    Id<AchievementType>? idToFocus;
    bool isClaiming;

    /// <summary>Not for a mere update: the player may be reading elsewhere.</summary>
    bool mayScroll = true;

    public AchievementDialog(Id<AchievementType>? toFocus = null)
    {
        idToFocus = toFocus;
        achievements = new(RequestAchievementsAsync);
        var cell = new CellTemplate<AchievementCellViewData>(() => new AchievementCellView(ClaimAchievementAsync));
        list = new() { Template = _ => cell, Spacing = 12, Padding = 18 };
        rewardIndicator = new(list);
        Add(new DialogFrame
        {
            Icon = "trophy", Title = new Localizer("featureUnlocks.achievements"), Width = 1440, Spacing = 30,
            Children =
            [
                new Row { Height = 57, Spacing = 24, Gather = Align.Center, Children = [counter, loading] },
                new Panel { Style = Plates.Tray, Height = 720, Children = [rewardIndicator] },
            ],
        });
    }

    IAchievementService Achievements => Get<IAchievementService>();

    DesignData Design => Get<IBalancingDataService>().Current;

    public void ShowAchievementsInBackground(Id<AchievementType>? toFocus) =>
        InBackground(() => ShowAchievementsAsync(toFocus));

    /// <summary>
    /// The callback ignores the value it gets, so it starts a refresh whether the connection is
    /// reported as up or down.
    /// </summary>
    protected override void OnEnabled() =>
        Watch(Get<INetworkService>().IsConnected, _ => InBackground(achievements.RunAsync));

    /// <summary>
    /// Leaves mayScroll alone, so once the first list has been shown, coming back here keeps the
    /// player's place.
    /// </summary>
    protected override void OnUncovered() => InBackground(achievements.RunAsync);

    /// <summary>
    /// Both fields must be set before the refresh starts, because ShowAchievements reads them when
    /// the answer arrives.
    /// </summary>
    Task ShowAchievementsAsync(Id<AchievementType>? toFocus)
    {
        idToFocus = toFocus;
        mayScroll = true;
        return achievements.RunAsync();
    }

    async Task RequestAchievementsAsync()
    {
        loading.Active = true;
        // Hides the hourglass on every way out, also when the request throws.
        using var _ = new DisposeAction(() => loading.Active = false);
        var answer = await Achievements.GetAchievementsAsync();
        // An outdated list would offer a claimed reward again, and use up where to scroll.
        if (Exists && !achievements.IsOutdated) ShowAchievements(answer);
    }

    async Task ClaimAchievementAsync(Id<AchievementType> achievement)
    {
        // Ignores further presses while a claim is running. The flag stays set until the refresh
        // after the claim has ended, so the old list can't start a second claim in between.
        if (isClaiming) return;
        isClaiming = true;
        try
        {
            // A claim that didn't succeed ends without sound or refresh; the finally block still
            // frees the flag.
            if (!await Achievements.ClaimAchievementAsync(achievement)) return;
            Get<IAudioService>().Play("achievement");
            await ShowAchievementsAsync(null);
        }
        finally
        {
            isClaiming = false;
        }
    }

    void ShowAchievements(IReadOnlyList<AchievementParam> achievements)
    {
        counter.UpdateCounter(Design, achievements);
        var cells = new AchievementCellViewDataFactory(Design, Get<IPlayerService>()).CreateAll(achievements);
        // After a claim, the next ones in sight stay under the pointer.
        var seesClaimable = cells.Take(list.Items.Count).Index()
            .Any(cell => cell.Item.CanBeClaimed && list.IsWhole(cell.Index));
        list.Items = cells;
        // "And" binds tighter than "or" here: a wanted achievement is reason enough to scroll,
        // while without one something must be claimable and not yet in sight. The jump is
        // immediate while the dialog is still opening, and takes .3 seconds once it is shown.
        if (mayScroll && (idToFocus is not null || Achievements.CanAnyAchievementBeClaimed && !seesClaimable))
            _ = list.JumpToAsync(
                cells.FindIndex(cell => idToFocus is null ? cell.CanBeClaimed : cell.Achievement.Id == idToFocus),
                seconds: Shown.IsCompleted ? .3f : 0);
        idToFocus = null;
        mayScroll = false;
        // The indicator gets positions in the list, not ids, so it has to be set up again whenever
        // the cells change.
        rewardIndicator.Setup(claimable =>
            claimable.AddRange(Enumerable.Range(0, cells.Count).Where(index => cells[index].CanBeClaimed)));
    }
}

/// <summary>The levels that are done, of all that there are.</summary>
sealed class AchievementCounter : Panel
{
    readonly Localizer count = new("displays.progress", 0, 0) { Style = TextStyles.Number };

    public AchievementCounter()
    {
        Style = Plates.Pill;
        Padding = new(24, 0);
        Children = [new Caption { Icon = "star", IconSize = 42, Label = count }];
    }

    /// <summary>
    /// Achievements unknown to the design data are left out of both sums. For example, one at
    /// unfinished level 3 of 5 and one at finished level 3 of 3 add up to 2 + 3 of 5 + 3, shown as
    /// 5 of 8.
    /// </summary>
    public void UpdateCounter(DesignData design, IEnumerable<AchievementParam> achievements)
    {
        var (completed, total) = (0, 0);
        foreach (var param in achievements)
        {
            if (!design.Achievements.TryGet(new(param.Id), out var type)) continue;
            completed += AchievementCellViewDataFactory.GetAchievementDisplayLevel(param);
            total += type.AchievementLevel.Count;
        }
        count.Shows = CreateText("displays.progress", completed, total);
    }
}
