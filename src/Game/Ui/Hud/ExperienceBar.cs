/*
 * Shows the player's progress within a level as a text and a filling. While enabled it watches the
 * progress, and Show decides whether the filling jumps, glides or runs full first. Every change of
 * the filling ends in Fill, which also keeps the share, so that a resize can work out the width
 * again.
 */
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Hud;

/// <summary>Fills up on the way to the next level, runs full at its end, and begins anew.</summary>
sealed class ExperienceBar : UiNode
{
    const float Filling = .6f;

    readonly Panel filling = new() { Style = Plates.Filling(Palette.Orange), AlignX = Align.Start, BlocksPointer = false };
    readonly Localizer text = new() { Style = TextStyles.On(Palette.Orange, 23) };
    LevelProgress? shown;
    float share;

    public ExperienceBar()
    {
        Height = 36;
        Children = [new Panel { Style = Plates.Groove, BlocksPointer = false }, filling, text];
    }

    protected override void OnEnabled() => Watch(Get<IPlayerService>().Progress, progress => Show(progress));

    protected override void OnResized() => Fill(share);

    void Show(LevelProgress progress)
    {
        text.Shows = progress.Needed == 0
            ? LocalizerParams.CreateText("hud.maxLevel")
            : LocalizerParams.CreateText("hud.experience", progress.Gained, progress.Needed);
        // Without an earlier level above 0 there is nothing to glide from. From level 3 at .8 to
        // level 4 at .1 it runs to 1, drops to 0 and rises to .1; a gain of several levels runs
        // full just once.
        if (shown is not { Level: > 0 } before) Fill(progress.Share);
        else if (before.Level == progress.Level) FillTo(progress.Share);
        else FillTo(1).OnEnd(() =>
        {
            Fill(0);
            FillTo(progress.Share);
        });
        shown = progress;
    }

    Tween FillTo(float newShare) => Tween.Value(this, share, newShare, Filling, Fill, Ease.OutCubic);

    void Fill(float newShare)
    {
        share = newShare;
        filling.Active = share > 0;
        // Never narrower than the bar is high: at 300 by 36, a share of .05 would give 15, but 36
        // is used. That is why an empty bar has to hide its filling.
        filling.Width = MathF.Max(Size.Y, Size.X * share);
    }
}
