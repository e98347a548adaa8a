using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Hud;

/// <summary>
/// A large square button with an icon above its name; a long name makes it wider. The main one is larger and orange.
/// </summary>
public class HudButton : Button
{
    /// <summary>Of all but the main one.</summary>
    public const float UsualSize = 126;

    /// <summary>The player's own tools stand out at the bottom right; all others are drawn this much smaller.</summary>
    public const float SecondaryShare = .8f;

    public HudButton(string icon, string name, bool isMain = false)
    {
        var size = isMain ? 150 : UsualSize;
        MinWidth = size;
        Height = size;
        Radius = 36;
        Padding = new(14, 12, 14, 15);
        AlignY = Align.End;
        Colors = isMain ? Palette.Orange : Palette.Blue;
        Children =
        [
            new IconView(icon, size * .58f) { AlignY = Align.Start },
            new Localizer(name) { Style = TextStyles.On(Colors, size * .2f), AlignY = Align.End, MaxLines = 1 },
        ];
    }
}
