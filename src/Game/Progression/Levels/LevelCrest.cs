using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>A level in the sun.</summary>
sealed class LevelCrest : UiNode
{
    static readonly PlateStyle
        Ring = new(Palette.Orange, Plates.Round) { Outline = 6, Edge = 6 },
        Disc = new(Palette.Blue, Plates.Round) { Outline = 0, Shadow = 3 };

    readonly Localizer level = new() { Style = TextStyles.On(Palette.Blue, 132) };
    readonly Panel disc;

    public LevelCrest(Localizer title)
    {
        (Width, Height, AlignX) = (420, 318, Align.Center);
        Children =
        [
            new SunRays(1250) { Align = Align.Center },
            disc = new Panel
            {
                Style = Ring, Width = 270, Height = 270, Padding = 15, AlignX = Align.Center, AlignY = Align.Start,
                Children = [new Panel { Style = Disc }, level],
            },
            Title = new TitlePlate { AlignX = Align.Center, AlignY = Align.End, Caption = { Label = title } },
        ];
    }

    public TitlePlate Title { get; }

    public void Show(long shown) => level.Shows = shown;

    public void JumpTo(long reached)
    {
        Show(reached);
        Tween.PunchScale(disc, new(.4f), .7f);
    }
}
