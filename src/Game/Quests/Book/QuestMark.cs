/*
 * Builds a round plate with a sign in it, whose size follows from that of the disc; the
 * constructor is private, so marks come from Tick or New.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Quests.Book;

/// <summary>A small disc that says "done" or "new".</summary>
sealed class QuestMark : Panel
{
    /// <summary>
    /// Equal width and height make the pill a circle.
    /// </summary>
    QuestMark(Gradient colors, float size, UiNode sign)
    {
        Style = Plates.Pill with { Colors = colors, Shadow = 3 };
        Width = size;
        Height = size;
        Align = Align.Center;
        BlocksPointer = false;
        Children = [sign];
    }

    /// <summary>
    /// A tick of 42 gets a sign of 42 * .62, about 26.
    /// </summary>
    public static QuestMark Tick(float size) =>
        new(Palette.Green, size, new SignView(SignShape.Tick, Palette.Green, size * .62f));

    public static QuestMark New(float size) => new(Palette.Red, size, new Label
    {
        Text = "!", Style = new(size * .66f, Palette.White) { Align = TextAlign.Center },
    });

    /// <summary>Puts it at the upper right corner of its parent, a little beyond.</summary>
    public QuestMark AtCorner(float beyond = 9)
    {
        (AlignX, AlignY) = (Align.End, Align.Start);
        // Negative margins push it out over the top and right edges; 0 keeps it flush with the
        // corner. It changes this mark and makes no copy.
        Margin = new(0, -beyond, -beyond, 0);
        return this;
    }
}
