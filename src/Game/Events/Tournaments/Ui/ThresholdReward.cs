/*
 * Draws one threshold of the reward bar and the small pill that shows a number of points.
 * ThresholdRewardWidget creates a ThresholdReward for each threshold, fills it with SetReward and
 * then switches its pill on or off as the pointer comes and goes. The widget uses the same pill
 * for the player's current points.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Ui;

/// <summary>A gift on the bar, what is in it to the right, and the points that it needs to the left.</summary>
sealed class ThresholdReward : UiNode
{
    /// <summary>From the middle of the bar to either side.</summary>
    public const float Reach = 174;

    /// <summary>
    /// The widget arranges each marker with this height and keeps half of it free above the bar.
    /// </summary>
    public const float Tallness = 114;

    readonly PointsPill requiredPoints = new(Palette.Orange) { AlignX = Align.Start };
    readonly IconView gift = new(size: 108);
    readonly ItemDisplay reward = new(size: 84) { AlignX = Align.End, Margin = new(0, 0, 15, 0) };

    readonly RandomResourceContainerInfoButton containerInfo = new()
    {
        Label = new Label { Text = "?", Style = TextStyles.On(Palette.Blue, 27) },
        Width = 45, Height = 45, MinWidth = 0, Padding = 0, AlignX = Align.End, AlignY = Align.Start,
    };

    public ThresholdReward() => Children = [requiredPoints, gift, reward, containerInfo];

    /// <summary>
    /// Read back from the display, so there is no second copy to keep in step.
    /// </summary>
    public ItemTransaction? CurrentReward => reward.Shows;

    public void SetReward(TournamentThreshold threshold, bool isClaimed)
    {
        reward.Shows = threshold.ThresholdReward;
        // Needs the reward set above, because CurrentReward reads it. Without a reward, or if the
        // item is refused, the button stays hidden.
        containerInfo.Active = CurrentReward is { } shown && containerInfo.TrySetRandomResourceId(shown.Item);
        requiredPoints.Points = threshold.TournamentPointsRequired;
        // Filling hides the pill, so a caller has to switch it on again if the pointer is already
        // there.
        requiredPoints.Active = false;
        gift.Icon = isClaimed ? TournamentModels.OpenedGift : TournamentModels.ClosedGift;
    }

    public void SetRequiredPointsDisplayEnabledStatus(bool isShown) => requiredPoints.Active = isShown;
}

sealed class PointsPill : Panel
{
    readonly Localizer number;

    public PointsPill(Gradient colors)
    {
        (Width, Height) = (120, 51);
        Align = Align.Center;
        Style = Plates.Filling(colors);
        // Hidden until someone asks for it, and never in the way of the pointer.
        Active = BlocksPointer = false;
        number = Add(new Localizer { Style = TextStyles.On(colors, 28), MaxLines = 1 });
    }

    public long Points { set => number.Shows = value; }
}
