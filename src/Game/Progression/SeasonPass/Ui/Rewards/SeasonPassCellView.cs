using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards;

/// <summary>One step of the track: its two rewards, and the bar that leads to it from the step before.</summary>
sealed class SeasonPassCellView : ListCell<SeasonPassCellData>
{
    public const float Breadth = 198;

    /// <summary>Behind a step: lighter once it is reached.</summary>
    public static readonly PlateStyle
        NotReached = Plates.Stage with { Colors = Palette.White.WithAlpha(0) },
        Reached = Plates.Stage with { Colors = Palette.White.WithAlpha(80) };

    readonly Panel plate = new() { Margin = new(3, 6), BlocksPointer = false };
    readonly SeasonPassItemDisplay premium = new(), free = new();
    readonly ProgressBar bar = new() { Height = 27, Seconds = 0, Margin = new(-Breadth / 2, 0, Breadth / 2, 0) };

    readonly Localizer number = new()
    {
        Style = TextStyles.Body with { Size = 24 }, AlignY = Align.End, Margin = 9, MaxLines = 1,
    };

    public SeasonPassCellView()
    {
        Width = Breadth;
        Children =
        [
            plate,
            bar,
            new Column
            {
                Spacing = SeasonPassRewardsContent.Middle + 18, Gather = Align.Center,
                Children = [Place(premium), Place(free)],
            },
            number,
        ];

        static UiNode Place(UiNode reward) => new() { Height = 207, Margin = new(15, 0), Children = [reward] };
    }

    protected override object IdentityOf(SeasonPassCellData step) => step.Index;

    protected override void Fill(SeasonPassCellData step)
    {
        free.Setup(step.FreeItemData);
        premium.Setup(step.PremiumItemData is [var first, ..] ? first : null);
        bar.Show(step.CurrentPoints, step.ThresholdMinMax.Min, step.ThresholdMinMax.Max);
        number.Shows = step.Index;
        plate.Style = step.HasBeenReached ? Reached : NotReached;
    }
}

/// <summary>The disc on the bar: a threshold's number, or a sign for the first one and for the vault.</summary>
sealed class SeasonPassRewardThresholdCellView : ListCell<SeasonPassRewardThresholdCellData>
{
    readonly Localizer number = new() { MaxLines = 1 };
    readonly IconView sign = new(size: 45);
    readonly Panel disc;

    public SeasonPassRewardThresholdCellView(float breadth, Align place)
    {
        Width = breadth;
        disc = Add(new Panel
        {
            Width = SeasonPassRewardsContent.Middle, Height = SeasonPassRewardsContent.Middle,
            AlignX = place, AlignY = Align.Center, BlocksPointer = false, Children = [number, sign],
        });
    }

    protected override void Fill(SeasonPassRewardThresholdCellData marker)
    {
        var isVault = marker.SeasonPassRewardType == SeasonPassRewardType.FinalReward;
        disc.Style = marker.HasBeenReached ? Plates.Button(Palette.Orange) : Plates.Pill;
        number.Active = marker.ThresholdIndex != 0 && !isVault;
        number.Shows = marker.ThresholdIndex;
        number.Style = marker.HasBeenReached ? TextStyles.On(Palette.Orange, 33) : TextStyles.Number;
        sign.Active = !number.Active;
        sign.Icon = isVault ? "key" : "flag";
    }
}
