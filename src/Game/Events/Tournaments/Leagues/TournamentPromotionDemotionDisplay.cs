/*
 * Turns a signed league change into one of three states and shows the matching sign on a colored
 * plate. The constructor creates all three signs, and UpdateDisplay only switches which one is
 * active, so the display can be updated as often as needed.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Leagues;

public enum PromotionType { Unchanged, Promoted, Demoted }

public static class PromotionTypes
{
    /// <summary>
    /// Only the sign of the change counts: +1 and +2 are both Promoted, -1 is Demoted, 0 is
    /// Unchanged.
    /// </summary>
    public static PromotionType Of(int leagueChange) => leagueChange switch
    {
        > 0 => PromotionType.Promoted,
        < 0 => PromotionType.Demoted,
        _ => PromotionType.Unchanged,
    };
}

/// <summary>A green arrow up, a red one down, or a pale dash.</summary>
public sealed class TournamentPromotionDemotionDisplay : Panel
{
    readonly SignView up, down, level;

    public TournamentPromotionDemotionDisplay(float size = 42)
    {
        (Width, Height) = (size, size);
        Align = Align.Center;
        BlocksPointer = false;
        Children =
        [
            up = new(SignShape.Up, Palette.Green, size * .55f),
            down = new(SignShape.Down, Palette.Red, size * .55f),
            level = new(SignShape.Minus, Palette.Groove, size * .45f),
        ];
        UpdateDisplay(PromotionType.Unchanged);
    }

    public void UpdateDisplay(PromotionType type)
    {
        if (!Enum.IsDefined(type))
            Log.Error<TournamentPromotionDemotionDisplay>(
                $"{nameof(TournamentPromotionDemotionDisplay)} cannot handle promotion type {type}");

        up.Active = type == PromotionType.Promoted;
        down.Active = type == PromotionType.Demoted;
        // Derived from the other two, so exactly one sign is active; an undefined type, once
        // logged, shows the dash.
        level.Active = !up.Active && !down.Active;
        Style = Plates.Filling(up.Active ? Palette.Green : down.Active ? Palette.Red : Palette.Groove);
    }
}
