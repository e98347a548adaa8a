/*
 * Shows how many points are still needed before the player is ranked, with a model, two texts and
 * a bar. It starts hidden, and UpdateUnlockInfo decides on each call whether it appears.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Ui;

/// <summary>Stands in place of the ranking until there are enough points to get rivals.</summary>
sealed class TournamentRankingGroupUnlockInfoWidget : Column
{
    readonly Localizer info = new() { Style = TextStyles.Heading, MaxWidth = 600 };
    readonly Localizer current = new() { Style = TextStyles.On(Palette.Orange, 30) };
    readonly ProgressBar progress = new() { Height = 51 };

    public TournamentRankingGroupUnlockInfoWidget(string model)
    {
        Active = false;
        Align = Align.Center;
        Spacing = 27;
        Children =
        [
            new ModelView(model) { Width = 390, Height = 390 },
            info,
            new UiNode { Width = 480, Children = [progress, current] },
        ];
    }

    public void UpdateUnlockInfo(
        IReadOnlyList<TournamentThreshold> thresholdRewards, long currentPoints,
        int thresholdsNeededToUnlockRankingGroup)
    {
        // The count is 1-based: a need of 3 thresholds reads the element at index 2. If the count
        // is 0 or there are fewer steps, nothing is found and the widget keeps its former state.
        if (thresholdRewards.ElementAtOrDefault(thresholdsNeededToUnlockRankingGroup - 1)
            is not { TournamentPointsRequired: var required }) return;
        // Reaching the threshold exactly is enough: with 500 required it shows at 499 and hides at
        // 500. The texts and the bar are left alone once it is hidden.
        Active = currentPoints < required;
        if (!Active) return;
        info.Shows = LocalizerParams.CreateText("tournament.rankedAt", required);
        current.Shows = LocalizerParams.CreateText("tournament.pointsOf", currentPoints, required);
        progress.Show(currentPoints, 0, required);
    }
}
