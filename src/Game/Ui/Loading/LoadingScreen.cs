/*
 * Shows the picture, title, progress bar, current step, version and player id while the game
 * loads. The constructor builds the whole tree once and keeps the three parts that change in
 * fields. OnStarted ties those to the loading progress and the login service, so a later change
 * only sets a text or moves the bar's width.
 */
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Loading;

/// <summary>What a player looks at until the island is there.</summary>
sealed class LoadingScreen : View<bool>
{
    const float BarLength = 900, BarRim = 12;

    readonly LoadingProgress progress;
    readonly Localizer step = new() { Style = TextStyles.On(Palette.Blue, 30) };
    readonly CopyLabel player = new() { Align = Align.End, Margin = 30 };
    readonly Panel filling = new() { Style = Plates.Filling(Palette.Orange), AlignX = Align.Start, Width = 0 };

    public LoadingScreen(LoadingProgress progress, Version version)
    {
        this.progress = progress;
        Children =
        [
            new Panel { Style = new(Palette.Sea, 0) { Outline = 0, Shadow = 0 } },
            new Column
            {
                Align = Align.Center, Spacing = 24,
                Children =
                [
                    new IconView("island", 420) { AlignX = Align.Center },
                    new Label { Text = "Tidewood", Style = TextStyles.On(Palette.Blue, 170) },
                    new Panel { Style = Plates.Pill, Width = BarLength, Height = 54, Padding = BarRim, Children = [filling] },
                    step,
                ],
            },
            new CopyLabel { Text = $"Version: {version}", AlignX = Align.Start, AlignY = Align.End, Margin = 30 },
            player,
        ];
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.LoadingScreen;

    public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;

    protected override void OnStarted()
    {
        // An empty name clears the line instead of being looked up as a key.
        Watch(progress.Step, name => step.Shows = name == "" ? null : LocalizerParams.CreateText(name));
        Watch(progress.Share, Fill);
        Watch(Get<ILoginService>().PlayerId, id => player.Text = id == 0 ? "" : $"Id: {id}");
    }

    /// <summary>
    /// Moves on from the width the filling has now, which is never null because it starts at 0. The
    /// rim is taken off at both ends, leaving 900 - 2 * 12 = 876 units, so a share of .5 leads to
    /// 438.
    /// </summary>
    void Fill(float share) =>
        Tween.Value(filling, filling.Width!.Value, share * (BarLength - 2 * BarRim), .4f, width => filling.Width = width);
}
