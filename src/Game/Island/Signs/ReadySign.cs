using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.Steps;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>
/// A speech bubble: something waits to be picked up. It bobs, unless the goods pile up by themselves and can wait.
/// </summary>
public sealed class ReadySign : UiNode
{
    const float Diameter = 102, TipWidth = 39, TipHeight = 27, Bob = 9, Faint = .33f, CalmScale = .8f;

    readonly UiNode bubble;
    readonly ProgressBar heap = new()
    {
        Colors = Palette.Green, Width = 57, Height = 12, Seconds = 0, AlignX = Align.Center, AlignY = Align.End,
        Margin = new(0, 0, 0, 12), Active = false,
    };

    public ReadySign(string icon) : this(new IconView(icon, 72)) => Icon = icon;

    public ReadySign(UiNode picture)
    {
        (picture.AlignX, picture.AlignY) = (Align.Center, Align.Center);
        (Width, Height) = (Diameter, Diameter + TipHeight);
        Children =
        [
            bubble = new UiNode
            {
                Pivot = new(.5f, 1),
                Children =
                [
                    new Panel
                    {
                        Width = Diameter, Height = Diameter, AlignY = Align.Start, BlocksPointer = false,
                        Style = new(Palette.Cream, Diameter / 2),
                        Children = [picture, heap],
                    },
                    new SignTip { Width = TipWidth, Height = TipHeight, AlignX = Align.Center, AlignY = Align.End },
                ],
            },
        ];
    }

    /// <summary>Null for any other picture.</summary>
    public string? Icon { get; }

    /// <summary>Nothing has piled up yet: it is faint.</summary>
    public bool IsEmpty { get; private set; }

    /// <summary>How high the goods have piled up, if they do.</summary>
    public float? Share
    {
        set
        {
            heap.Active = value is not null;
            bubble.Scale = new(heap.Active ? CalmScale : 1);
            heap.Share = value ?? 0;
            IsEmpty = value == 0;
            Opacity = IsEmpty ? Faint : 1;
        }
    }

    /// <summary>A hand taps it, for what doesn't say by itself that it wants a click.</summary>
    public bool AsksForClick
    {
        init
        {
            if (!value) return;
            var hand = bubble.Add(new IconView("pointer", 60) { Align = Align.End, Margin = new(0, 0, -24, 6) });
            hand.Add(new PlayTweenAnimationOnEnable(() =>
                Tween.Scale(hand, .8f, .35f, Ease.InOutSine, from: 1.05f).Repeat(backAndForth: true)));
        }
    }

    protected override void OnEnabled()
    {
        if (heap.Active) return;
        Tween.Move(bubble, new(0, -Bob, 0), .7f, Ease.InOutSine, from: default).Repeat(backAndForth: true);
    }
}
