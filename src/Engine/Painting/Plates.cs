/*
 * Supplies the styles that Plate paints. Styles built directly keep the outline and shadow that
 * PlateStyle defaults to, while those from Flat have neither unless a with expression restores
 * one. Static fields are set in textual order, so Card must stay above ChosenCard and Field above
 * FocusedField, which copy them.
 */
namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>What the player is doing with a button.</summary>
public enum ButtonState { Normal, Hovered, Pressed }

/// <summary>The plates of the game's look.</summary>
public static class Plates
{
    /// <summary>A radius that makes a pill, or a disc.</summary>
    public const float Round = 1000;

    public static readonly PlateStyle
        Dialog = new(Palette.Cream, 54),
        Card = new(Palette.Cream, 36),
        LockedCard = new(Palette.Grey, 36),
        ChosenCard = Card with { Outline = 7, OutlineColor = Palette.Orange.Bottom },
        Tab = new(Palette.Cream, 33),
        Pill = new(Palette.Cream, Round),
        Alert = new(Palette.Red, Round);

    /// <summary>These lie flat in what is around them.</summary>
    public static readonly PlateStyle
        Stage = Flat(Palette.Sky, 27),
        LockedStage = Flat(Palette.Grey.Bottom, 27),
        LockedReason = Flat(Palette.Grey.Bottom, 30),
        Tray = Flat(Palette.Groove.WithAlpha(150), 36),
        Groove = Flat(Palette.Groove, Round),
        Hollow = Flat(Palette.Groove, 18),
        Field = Flat(Palette.White, 24) with { Outline = 3.75f, OutlineColor = Palette.Groove.Top },
        FocusedField = Field with { OutlineColor = Palette.Orange.Bottom },
        Badge = Flat(Palette.Ink.WithAlpha(190), Round);

    public static PlateStyle Button(Gradient colors, float radius = Round, ButtonState state = ButtonState.Normal)
    {
        var style = new PlateStyle(colors, radius) { Edge = 6, Shine = .42f };
        // Pressing cuts Edge from 6 to 2, so the coloured face reaches 4 units lower while the box
        // keeps its size. Shaded clamps channels, so a red of 255 stays 255 when hovered.
        return state switch
        {
            ButtonState.Hovered => style with { Colors = colors.Shaded(1.07f) },
            ButtonState.Pressed => style with { Colors = colors.Shaded(.95f), Edge = 2, Shadow = 3 },
            _ => style,
        };
    }

    /// <summary>The filled part of a bar.</summary>
    public static PlateStyle Filling(Gradient colors) => Flat(colors, Round) with { Shine = .3f };

    /// <summary>
    /// Zero shadow also makes the plate's bleed 0, and zero outline lets the colours fill the whole
    /// box.
    /// </summary>
    static PlateStyle Flat(Gradient colors, float radius) => new(colors, radius) { Outline = 0, Shadow = 0 };
}
