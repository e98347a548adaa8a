/*
 * Lays out the trader's stall: a backdrop, the character, an awning across the top and a counter
 * at the bottom with a card of text. The order of the children matters, since the character and
 * the counter overlap. The shop dialog changes the text through Say with each chosen tab. The
 * awning is a picture painted from nothing but its size.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Ui.Localization;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Shop.Ui;

/// <summary>Pim under a striped awning, behind a counter that carries the trader's latest remark.</summary>
sealed class PimsStall : UiNode
{
    static readonly PlateStyle Counter = new(Palette.Wood, 27) { Outline = 0, Edge = 6 };

    /// <summary>
    /// Ends 102 above the bottom while the counter is 210 high, so the lowest 108 of the figure are
    /// behind the wood.
    /// </summary>
    readonly CharacterInstance pim = new(Character.Pim, CharacterAppearanceType.FullBody, CharacterEmotion.Happy)
    {
        Width = 330, Height = 495, AlignX = Align.Center, AlignY = Align.End, Margin = new(0, 0, 0, 102),
    };

    /// <summary>At first for a shop that was asked for a tab which isn't there.</summary>
    readonly Localizer remark = new("shop.packedAway") { Style = TextStyles.Body with { Size = 25 }, MaxLines = 5 };

    public PimsStall()
    {
        Width = 348;
        var note = new Panel { Style = Plates.Card with { Radius = 21 }, Padding = new(15, 9), Children = [remark] };
        Children =
        [
            new Panel { Style = Plates.Stage, Margin = new(9, 24) },
            pim,
            new AwningView { Height = 102, AlignY = Align.Start },
            new Panel
            {
                Style = Counter, Height = 210, AlignY = Align.End, Padding = new(15, 18, 15, 24), Children = [note],
            },
        ];
    }

    public void Say(LocalizerParams words) => remark.Shows = words;

    sealed class AwningView : UiNode
    {
        protected override Picture Look(int width, int height) => new Awning(width, height);
    }

    sealed record Awning(int Width, int Height) : Picture(Width, Height)
    {
        /// <summary>
        /// An odd number makes both outer stripes red, as 0 and 6 are even.
        /// </summary>
        const int Stripes = 7;
        const float Roll = 24;

        public override void Paint(Painter painter)
        {
            var box = painter.Box;
            // At the stall's width of 348 a stripe is about 50 wide, and its ends are rounded by
            // half of that.
            var breadth = box.Width / Stripes;
            for (var i = 0; i < Stripes; i++)
            {
                // Round at both ends; the roll hides the upper one.
                var stripe = SKRect.Create(i * breadth, -breadth / 2, breadth, box.Height + breadth / 2 - 6);
                // Clips add up until they are restored, and this one would also cut off the upper
                // half of the roll painted after the loop.
                painter.Canvas.Save();
                painter.Canvas.ClipRect(box with { Top = Roll / 2 });
                // Painted first and down to the edge of the box, while the stripe ends 6 higher.
                // With a height of 102 the stripe stops at 96 and the shade shows below it.
                painter.Fill(stripe with { Bottom = box.Bottom }, breadth / 2, Palette.Shade.WithAlpha(40));
                painter.Fill(stripe, breadth / 2, i % 2 == 0 ? Palette.Red : Palette.Cream);
                painter.Canvas.Restore();
            }
            // Comes last to cover the line at 12 where the clip cuts the stripes. A radius of half
            // its height gives it round ends.
            painter.Fill(box with { Bottom = Roll }, Roll / 2, Palette.Wood);
        }
    }
}
