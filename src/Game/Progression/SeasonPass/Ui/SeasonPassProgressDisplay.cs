using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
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

    static bool AreAlmostEqual(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    void UpdateProgressUntilNextReward(long previous, long current)
    {
        var from = SeasonPassLevelProgressDataProvider.GetRewardProgressForPoints(previous, season.Threshold);
        var to = SeasonPassLevelProgressDataProvider.GetRewardProgressForPoints(current, season.Threshold);
        hasEarnedAllRewards = season.Threshold is [.., var last] && current >= last.RequiredPoints;
        maxReached.Active = hasEarnedAllRewards;
        points.Active = !hasEarnedAllRewards;
        if (from.Index == to.Index && AreAlmostEqual((float)from.Fraction, (float)to.Fraction))
        {
            bar.SetValueWithoutAnimation((float)to.Fraction);
            UpdateRewardIndex(to.Index);
            points.SetTwoValuesWithoutAnimation(current, to.NextRequiredPoints);
            return;
        }

        bar.AppendAnimation(new(from.Index, to.Index, from.Fraction, to.Fraction));
        points.SetProportionalValue(current, to.NextRequiredPoints);
    }

    void UpdateRewardIndex(int reached) => rewardIndex.Shows = hasEarnedAllRewards ? reached : reached + 1;
}

static class SeasonPassLevelProgressDataProvider
{
    /// <summary>The index is that of the last threshold reached, and 0 before the first.</summary>
    public static (int Index, double Fraction, int NextRequiredPoints) GetRewardProgressForPoints(
        long points, IReadOnlyList<SeasonThreshold> thresholds)
    {
        var reached = thresholds.TakeWhile(threshold => threshold.RequiredPoints <= points).Count();
        var (last, next) = (thresholds.ElementAtOrDefault(reached - 1), thresholds.ElementAtOrDefault(reached));
        return (Math.Max(0, reached - 1), GetProgressPercent(points, last, next), next?.RequiredPoints ?? 0);
    }

    static double GetProgressPercent(long points, SeasonThreshold? last, SeasonThreshold? next)
    {
        double start = last?.RequiredPoints ?? 0;
        return next is { RequiredPoints: not 0 and var end } ? (points - start) / (end - start) : 1;
    }
}
