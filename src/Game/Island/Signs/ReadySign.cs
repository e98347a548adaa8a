using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>A speech bubble that bobs: something waits to be picked up.</summary>
sealed class ReadySign : UiNode
{
    const float Diameter = 102, TipWidth = 39, TipHeight = 27, Bob = 9;

    readonly UiNode bubble;
    readonly ProgressBar heap = new()
    {
        Colors = Palette.Green, Width = 57, Height = 12, Seconds = 0, AlignX = Align.Center, AlignY = Align.End,
        Margin = new(0, 0, 0, 12), Active = false,
    };

    public ReadySign(string icon)
    {
        (Width, Height) = (Diameter, Diameter + TipHeight);
        Children =
        [
            bubble = new UiNode
            {
                Children =
                [
                    new Panel
                    {
                        Width = Diameter, Height = Diameter, AlignY = Align.Start, BlocksPointer = false,
                        Style = new(Palette.Cream, Diameter / 2),
                        Children = [new IconView(icon, 72) { Align = Align.Center }, heap],
                    },
                    new TipView { Width = TipWidth, Height = TipHeight, AlignX = Align.Center, AlignY = Align.End },
                ],
            },
        ];
    }

    /// <summary>How high the goods have piled up, if they do.</summary>
    public float? Share { set => (heap.Active, heap.Share) = (value is not null, value ?? 0); }

    protected override void OnEnabled() =>
        Tween.Move(bubble, new(0, -Bob, 0), .7f, Ease.InOutSine, from: default).Repeat(backAndForth: true);

    sealed class TipView : UiNode
    {
        protected override Picture Look(int width, int height) => new Tip(width, height, Palette.Cream.Bottom);
    }
}
