/*
 * Rates each expansion for sale by where it lies relative to the bounding box of the unlocked
 * land, and takes the one with the least effort. Locate first turns the grid so that the preferred
 * directions become growing Along and Across, which lets Effort treat all directions alike.
 */
using static Kestrel.Tidewood.Design.Island.ExpansionRecommendationPreferredDirection;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>
/// Which expansion to buy next. The land shall stay compact and grow as the ground's designer wants: first its holes
/// are filled, then it is widened where it is narrow.
/// </summary>
static class ExpansionRecommendationFinder
{
    /// <summary>Null when nothing is for sale.</summary>
    public static int? Next(BuildingGround ground)
    {
        // Min and Max below would throw on an empty list.
        if (!ground.IsOwned) return null;
        var land = ground.Unlocked.Select(Locate).ToList();
        var (near, nearAcross) = (land.Min(place => place.Along), land.Min(place => place.Across));
        var (far, farAcross) = (land.Max(place => place.Along), land.Max(place => place.Across));
        // The cast to a nullable makes MinBy return null for an empty sequence instead of
        // throwing.
        return ground.ForSale.Select(expansion => (int?)expansion).MinBy(expansion => Effort(Locate(expansion!.Value)));

        (int Side, int Way, int Aside) Effort((int Along, int Across) place)
        {
            var (along, across) = (place.Along - near, place.Across - nearAcross);
            var isWide = far - near > farAcross - nearAcross;
            // Tuples compare from left to right, and the first matching case wins. For land from 2
            // to 4 along and 1 to 2 across, isWide is true: a place at 3 across gets side 1 and
            // one at 5 along gets 3, so the land grows across first. Places within the box get 0
            // and come before both.
            return place switch
            {
                _ when place.Along > far => (isWide ? 3 : 1, across, 0),
                _ when place.Along < near => (isWide ? 4 : 2, across, 0),
                _ when place.Across > farAcross => (isWide ? 1 : 3, along, 0),
                _ when place.Across < nearAcross => (isWide ? 2 : 4, along, 0),
                _ => (0, along + across, -along),
            };
        }

        (int Along, int Across) Locate(int expansion)
        {
            var layout = ground.Layout;
            var direction = ground.Type.PreferredDirection;
            var (column, row) = layout.ExpansionIdToPosition(expansion);
            // Mirrors the column: in a layout 5 wide, 1 becomes 3.
            if (direction is LeftUp or LeftDown or UpLeft or DownLeft)
                column = layout.WidthInExpansions - 1 - column;
            if (direction is RightDown or LeftDown or DownRight or DownLeft)
                row = layout.HeightInExpansions - 1 - row;
            // Relies on the order in which the enum declares its directions: those from UpRight on
            // swap column and row.
            return direction < UpRight ? (column, row) : (row, column);
        }
    }
}
