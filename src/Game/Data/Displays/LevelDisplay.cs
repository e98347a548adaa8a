using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>A level on a disc, and beside it the experience on the way to the next one.</summary>
public abstract class LevelDisplay : UiNode
{
    static readonly TextStyle Amount = TextStyles.Number with { Size = 27 };

    readonly Localizer level = new() { Style = TextStyles.On(Palette.Blue, 54) };
    readonly ProgressBar bar;
    readonly FlashTrigger flash;

    protected LevelDisplay()
    {
        (Width, Height) = (405, 111);
        bar = new() { Seconds = .5f, Ease = Ease.Linear, Height = 15 };
        // The experience is a total, the bar only this level's share: on the bar, the one would belie the other.
        var counter = new Column
        {
            AlignY = Align.Center, Margin = new(0, 0, 69, 3), Children = [Experience, Note, bar],
        };
        Disc = new() { Width = 111, Height = 111, Padding = new(0, 0, 0, 6), AlignX = Align.Start, Children = [level] };
        Pill = new()
        {
            Style = Plates.Pill, Height = 63, AlignY = Align.Center,
            Margin = new(54, 0, 0, 0), Padding = new(66, 0, 6, 0), Children = [counter, ExperienceIcon],
        };
        Children = [Pill, Disc];
        flash = bar.Add(new FlashTrigger { ScaleTarget = ExperienceIcon });
    }

    protected Button Disc { get; }
    protected Panel Pill { get; }
    protected ItemIcon ExperienceIcon { get; } = new(size: 63) { AlignX = Align.End };
    protected LocalizerNumberAnimator Experience { get; } = new() { Style = Amount, MaxLines = 1, Seconds = .5f };

    /// <summary>Stands in place of the experience.</summary>
    protected Localizer Note { get; } = new() { Style = Amount, MaxLines = 1 };

    protected void ShowLevel(int reached) => level.Shows = reached;

    protected void Flash() => flash.StartFlashAnimation();

    /// <param name="share">Below 0 while gains that have brought the level are still flying.</param>
    protected void ShowProgress(float share, bool isAnimated)
    {
        share = MathF.Max(0, share);
        if (isAnimated) InBackground(() => AnimateProgressBarAsync(share));
        else bar.SetValueWithoutAnimation(share);
    }

    /// <summary>A bar that stands beyond its new share has passed a level: it runs full and starts over.</summary>
    async Task AnimateProgressBarAsync(float share)
    {
        if (bar.ShownShare > share + .001f)
        {
            await bar.FillAsync(1);
            bar.SetValueWithoutAnimation(0);
        }
        bar.Share = share;
    }
}
