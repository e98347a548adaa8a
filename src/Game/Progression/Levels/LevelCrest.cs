/*
 * Shows a level on a ringed disc in front of sun rays, with a title plate at the bottom. The
 * constructor only sets up the level below; whoever shows the crest then calls CountUpAsync to
 * reach the real one. Its waits are bound to UntilDisabled, so that counting doesn't go on behind
 * a closed view.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>A level in the sun. It counts up from the one below in tenths, and jumps.</summary>
sealed class LevelCrest : UiNode
{
    const float InitialDelay = 1, DelayBetweenSteps = .1f, JumpDuration = .5f;

    static readonly PlateStyle
        Ring = new(Palette.Orange, Plates.Round) { Outline = 6, Edge = 6 },
        Disc = new(Palette.Blue, Plates.Round) { Outline = 0, Shadow = 3 };

    readonly int level;
    readonly Localizer number = new() { Style = TextStyles.On(Palette.Blue, 120), MaxLines = 1 };

    public LevelCrest(int level, Localizer title)
    {
        this.level = level;
        // Level 1 thus starts at 0. Without CountUpAsync the number stays here.
        number.Shows = level - 1;
        (Width, Height) = (480, 294);
        AlignX = Align.Center;
        Children =
        [
            new SunRays(1250) { Align = Align.Center },
            new Panel
            {
                Style = Ring, Width = 246, Height = 246, Padding = 15, AlignX = Align.Center, AlignY = Align.Start,
                Children = [new Panel { Style = Disc }, number],
            },
            Title = new TitlePlate { AlignX = Align.Center, AlignY = Align.End, Caption = { Label = title } },
        ];
    }

    public TitlePlate Title { get; }

    public async Task CountUpAsync()
    {
        await Stage.Loop.Delay(InitialDelay, UntilDisabled);
        // For level 7 this shows 6.1 to 6.9. Dividing by 10d matters: whole-number division would
        // give 6.0 each time. With the delay before and the jump after, it takes about 1 + .9 + .5
        // = 2.4 seconds.
        for (var tenth = 1; tenth < 10; tenth++)
        {
            number.Shows = LocalizerParams.CreateNumber(level - 1 + tenth / 10d, precision: 1);
            await Stage.Loop.Delay(DelayBetweenSteps, UntilDisabled);
        }
        // Set apart from the loop so that it ends on "7" without a decimal.
        number.Shows = level;
        await Tween.PunchScale(number, Vector3.One, JumpDuration);
    }
}
