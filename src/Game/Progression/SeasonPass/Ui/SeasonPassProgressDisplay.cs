using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui;

/// <summary>The season's points on their way to the next reward, whose number stands at the bar's end.</summary>
sealed class SeasonPassProgressDisplay : UiNode
{
    readonly SeasonFestivalType season;
    readonly LocalizerNumberAnimator points = new() { Style = TextStyles.On(Palette.Orange, 30), MaxLines = 1 };
    readonly Localizer maxReached = new("season.maxReached") { Style = TextStyles.On(Palette.Orange, 30) };
    readonly Localizer rewardIndex = new() { Style = TextStyles.On(Palette.Blue, 36), MaxLines = 1 };
    readonly AnimatedLevelProgressBarHandler bar = new();
    readonly FlashTrigger flash = new();
    readonly FlyingRewardPelletRegisterer pelletTarget;
    bool hasEarnedAllRewards;

    public SeasonPassProgressDisplay(SeasonFestivalType season)
    {
        this.season = season;
        (Height, AlignY) = (84, Align.Center);
        var groove = new AnimatedLevelProgressBar
        {
            Height = 51, FlashOnLevelChange = true, Children = [points, maxReached],
        };
        groove.Add(bar);
        groove.Add(new TooltipController(() => new TooltipWithDescription(
            LocalizerParams.CreateText(hasEarnedAllRewards ? "season.allReached" : "season.earnPoints"))));
        var icon = new ItemIcon(season.PointsType, 84) { AlignX = Align.Start };
        icon.Add(flash);
        pelletTarget = icon.Add(new FlyingRewardPelletRegisterer(season.PointsType), isOn: false);
        bar.ProgressLevelChangedEvent += UpdateRewardIndex;
        Children =
        [
            new Panel { Style = Plates.Pill, Height = 63, Margin = new(51, 0), Padding = 6, Children = [groove] },
            icon,
            new Panel { Style = Plates.Button(Palette.Blue), Width = 84, AlignX = Align.End, Children = [rewardIndex] },
        ];
    }

    public bool AttractsPellets { set => pelletTarget.IsOn = value; }

    protected override void OnEnabled()
    {
        var held = Get<IPlayerInventoryService>().GetAmount(season.PointsType);
        UpdateProgressUntilNextReward(held, held);
        Listen<InventoryDisplayUpdateEvent>(update =>
        {
            if (update.Change.Item != season.PointsType) return;
            flash.StartFlashAnimation();
            UpdateProgressUntilNextReward(update.Change.PreviousAmount, update.Change.CurrentAmount);
        });
    }

    void UpdateProgressUntilNextReward(long previous, long current)
    {
        var (from, to) = (ProgressOf(previous), ProgressOf(current));
        hasEarnedAllRewards = season.Threshold is [.., var last] && current >= last.RequiredPoints;
        maxReached.Active = hasEarnedAllRewards;
        points.Active = !hasEarnedAllRewards;
        if (from == to)
        {
            bar.SetValueWithoutAnimation((float)to.Share);
            UpdateRewardIndex(to.Level);
            to.ShowOn(points);
            return;
        }

        bar.AppendAnimation(to.Since(from));
        to.CountOn(points, from);
    }

    /// <summary>The first threshold is reached from the start, and has the number 0.</summary>
    ThresholdProgress ProgressOf(long held)
    {
        var reached = season.Threshold.TakeWhile(threshold => threshold.RequiredPoints <= held).Count();
        var start = season.Threshold.ElementAtOrDefault(reached - 1)?.RequiredPoints ?? 0;
        var level = Math.Max(0, reached - 1);
        return season.Threshold.ElementAtOrDefault(reached) is { RequiredPoints: var end }
            ? new(level, held - start, end - start)
            : new(level, 1, 1);
    }

    void UpdateRewardIndex(int reached) => rewardIndex.Shows = hasEarnedAllRewards ? reached : reached + 1;
}
