/*
 * Draws one threshold of a ladder out of two rows: a card with its badge and tick, and below it a
 * piece of the bar with a mark in the middle. The constructor builds the whole tree once. After
 * that the owner changes the looks through the setters, ShowNumber and ShowSymbol, and drives the
 * bar, the rewards, the card and the mark directly. The setters have no getters, so whoever needs
 * a value again must keep it.
 */
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>How a threshold looks: a card with its rewards above its stretch of the ladder's bar.</summary>
sealed class LadderRung : Column
{
    public const float Breadth = 252, Tallness = 348;

    /// <summary>
    /// The bar's round ends are cut off, so that the bars of neighbours join. They overlap a little: each cell is moved
    /// to whole pixels by itself.
    /// </summary>
    const float Overhang = 18, Overlap = 1.5f;

    readonly Localizer number = new() { Style = TextStyles.On(Palette.Blue, 33), MaxLines = 1 };
    readonly IconView symbol = new(size: 45);
    readonly TickBadge tick = new() { Margin = new(0, -9, 3, 0) };
    readonly SunRays rays = new(210) { Align = Align.Center, Active = false };
    readonly Localizer progress = new() { MaxLines = 1 };
    readonly Badge progressBadge;
    readonly Panel stage;

    public LadderRung()
    {
        (Width, Height, Spacing) = (Breadth, Tallness, 12);
        stage = new() { Style = Plates.Stage, Grow = 1, Clips = true, Children = [rays, Rewards] };
        progressBadge = new(progress) { Active = false, Margin = new(0, -6, 3, 0) };
        Card = new() { Padding = 12, Margin = new(9, 0), Children = [stage] };
        Mark = new() { Width = 72, Height = 72, Align = Align.Center, Children = [number, symbol] };
        // The clipping node is 252 + 2 × 1.5 = 255 wide and the bar in it 255 + 2 × 18 = 291, so
        // 18 are cut off at either end. The mark is a sibling of that node, as its 72 would
        // otherwise be clipped to the bar's height of 30.
        Children =
        [
            new UiNode { Grow = 1, Children = [Card, progressBadge, tick] },
            new UiNode
            {
                Height = 78,
                Children = [new UiNode { Clips = true, Margin = new(-Overlap, 0), Children = [Bar] }, Mark],
            },
        ];
    }

    public Card Card { get; }
    public Panel Mark { get; }
    public RewardDisplay Rewards { get; } = new(places: 2, size: 81) { Spacing = 3, AlignY = Align.Center };

    public ProgressBar Bar { get; } = new()
    {
        Height = 30, Margin = new(-Overhang, 0), Seconds = .3f, Ease = Ease.OutCubic,
    };

    public bool IsHighlighted
    {
        set => rays.Active = Card.IsChosen = value;
    }

    /// <summary>
    /// Must be set once even if false, as the mark has no plate until then.
    /// </summary>
    public bool IsCompleted
    {
        set
        {
            tick.Active = value;
            // Dims the card's contents; the tick and the badge are outside the stage and stay at
            // full strength.
            stage.Opacity = value ? .55f : 1;
            Mark.Style = Plates.Button(value ? Palette.Green : Palette.Blue);
            number.Style = TextStyles.On(value ? Palette.Green : Palette.Blue, 33);
        }
    }

    /// <summary>On the corner of the card; null for nothing.</summary>
    public LocalizerParams? Progress
    {
        set
        {
            progress.Shows = value;
            // An empty badge would otherwise stay on the card.
            progressBadge.Active = value is not null;
        }
    }

    /// <summary>
    /// Number and symbol share the mark, so showing one hides the other.
    /// </summary>
    public void ShowNumber(int shown)
    {
        number.Shows = shown;
        (number.Active, symbol.Active) = (true, false);
    }

    /// <summary>In place of the number.</summary>
    public void ShowSymbol(string icon)
    {
        symbol.Icon = icon;
        (number.Active, symbol.Active) = (false, true);
    }
}
