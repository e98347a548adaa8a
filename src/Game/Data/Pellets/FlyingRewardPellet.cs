/*
 * Shows one icon with its amount and moves it along a curve. PelletCanvas takes it from a pool,
 * calls Setup, then awaits AnimateAsync. While the tween moves the node, Update emits sparkles at
 * its current Position into a trail that the pellets of the canvas share.
 */
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Pellets;

/// <summary>An icon with its amount on the way to a display. Its position is that of its middle.</summary>
sealed class FlyingRewardPellet : UiNode, IUpdated
{
    const float Diameter = 84;

    readonly Sparkles trail;
    readonly IconView icon = new(size: Diameter);
    readonly Localizer amount = new()
    {
        Style = TextStyles.On(Palette.Ink, 36), AlignY = Align.End, Margin = new(-90, 0, -90, -21),
    };

    public FlyingRewardPellet(Sparkles trail)
    {
        this.trail = trail;
        Name = "pellet";
        Align = Align.Start;
        Width = Height = Diameter;
        // Shifts the node left and up by half its size, 84 / 2 = 42, so that path points can be
        // used as Position without correction.
        Margin = new(-Diameter / 2, -Diameter / 2, 0, 0);
        Children = [icon, amount];
    }

    public void Setup(LocalizerParams amountText, string iconName)
    {
        amount.Shows = amountText;
        icon.Icon = iconName;
    }

    public Task AnimateAsync(Bezier path, PelletFlyData flyData) =>
        Tween.Fly(this, path, flyData.TotalFlyingTime, flyData.ProgressCurve, flyData.ScaleCurve).Ended;

    public void Update(float delta) => trail.EmitFor(delta, new(Position.X, Position.Y));
}
