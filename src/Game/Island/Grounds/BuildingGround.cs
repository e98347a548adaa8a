using System.Numerics;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>A ground as its owner has it. A tile is 1 × 1 in the world: its x along x, its y along z.</summary>
/// <param name="Unlocked">The expansions that can be built on, by their place on the ground.</param>
public sealed record BuildingGround(BuildingGroundType Type, int Level, IReadOnlySet<int> Unlocked)
{
    public BuildingGroundImmutableData Layout => Type.Layout;

    public bool IsOwned => Unlocked.Count > 0;

    /// <summary>Only what borders the player's land can be bought.</summary>
    public IEnumerable<int> ForSale => Expansions.Where(expansion => Layout.CanUnlock(expansion, Unlocked));

    /// <summary>Price and requirements of whichever the player buys next; null = all are open.</summary>
    public Expansion? NextExpansion => Type.NextExpansion(Unlocked.Count);

    /// <summary>Where an expansion goes that the player was given: in the order that the ground prefers.</summary>
    public int? PlaceForGift =>
        Layout.ExpansionUnlockOrder.Concat(Expansions).Where(place => Layout.Exists(place) && !Unlocked.Contains(place))
            .Select(place => (int?)place).FirstOrDefault();

    public Vector3 Origin => ToVector(Layout.OriginPosition);

    IEnumerable<int> Expansions => Enumerable.Range(1, Layout.WidthInExpansions * Layout.HeightInExpansions);

    /// <summary>The tiles of an expansion.</summary>
    public Footprint this[int expansion]
    {
        get
        {
            var (x, y) = Layout.OriginOf(expansion);
            return new(x, y, Layout.ExpansionWidth, Layout.ExpansionHeight);
        }
    }

    /// <summary>The point of the world in the middle of these tiles.</summary>
    public Vector3 MiddleOf(Footprint tiles) =>
        Origin + new Vector3(tiles.X + tiles.Width / 2f, 0, tiles.Y + tiles.Height / 2f);

    /// <summary>Keeps tiles on the ground, as near to where they were as possible.</summary>
    public Footprint Clamp(Footprint tiles) => tiles with
    {
        X = Math.Max(0, Math.Min(tiles.X, Layout.WidthInTiles - tiles.Width)),
        Y = Math.Max(0, Math.Min(tiles.Y, Layout.HeightInTiles - tiles.Height)),
    };

    public static Vector3 ToVector(IReadOnlyList<double> place) =>
        new((float)place[0], (float)place[1], (float)place[2]);
}
