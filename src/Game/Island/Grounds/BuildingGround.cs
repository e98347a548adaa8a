using System.Numerics;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Game.Island.Grounds;

public enum GroundState
{
    /// <summary>It belongs to an event that isn't running, and lies in fog.</summary>
    Absent,

    /// <summary>In plain sight, but none of it can be built on or bought.</summary>
    Locked,

    Open,
}

/// <summary>A ground as its owner has it. A tile is 1 × 1 in the world: its x along x, its y along z.</summary>
/// <param name="Unlocked">The client ids of the expansions that can be built on.</param>
public sealed record BuildingGround(BuildingGroundType Type, int Level, IReadOnlySet<int> Unlocked)
{
    /// <summary>The server's id of each unlocked expansion, by its client id.</summary>
    public IReadOnlyDictionary<int, int> ServerExpansionIds { get; init; } = new Dictionary<int, int>();

    /// <summary>Whether it is that of a visited player.</summary>
    public bool IsForeign { get; init; }

    /// <summary>Whether it belongs to an event that isn't running.</summary>
    public bool IsAbsent { get; init; }

    public BuildingGroundImmutableData Layout => Type.Layout;

    public bool IsOwned => Unlocked.Count > 0;

    public GroundState State => IsAbsent ? GroundState.Absent : IsOwned ? GroundState.Open : GroundState.Locked;

    /// <summary>Only what borders unlocked land can be bought, and only while there is a price for it.</summary>
    public IEnumerable<int> ForSale => NextExpansion is null
        ? []
        : Layout.AvailableExpansions.Where(expansion => Layout.IsExpansionPurchasable(expansion, Unlocked));

    /// <summary>Price and requirements of whichever the player buys next; null = all are open.</summary>
    public Expansion? NextExpansion => Type.GetExpansionType(Unlocked.Count + 1);

    /// <summary>The place for an expansion without one: the next of the unlock order, or a free one after it.</summary>
    public int? NextPlace
    {
        get
        {
            var wanted = Layout.ExpansionUnlockOrder.Skip(Unlocked.Count).FirstOrDefault(1);
            return Layout.AvailableExpansions.Except(Unlocked).OrderBy(place => place < wanted)
                .Cast<int?>().FirstOrDefault();
        }
    }

    public Vector3 Origin => Layout.OriginPosition.ToVector3();

    public Vector3 Center => Layout.GetCenterPosition();

    /// <summary>The tiles of an expansion.</summary>
    public Footprint this[int expansion] => Layout.TilesOf(expansion);

    /// <summary>Whether all of these tiles are the owner's land.</summary>
    public bool HasUnlocked(Footprint tiles) => Layout.AreTilesFree(tiles, Unlocked, []);

    /// <summary>The point of the world in the middle of these tiles.</summary>
    public Vector3 MiddleOf(Footprint tiles) => GridUtils.GetGridObjectWorldPosition(Origin, tiles);

    /// <summary>Keeps tiles on the ground, as near to where they were as possible.</summary>
    public Footprint Clamp(Footprint tiles) => tiles with
    {
        X = Math.Max(0, Math.Min(tiles.X, Layout.WidthInTiles - tiles.Width)),
        Y = Math.Max(0, Math.Min(tiles.Y, Layout.HeightInTiles - tiles.Height)),
    };

    /// <summary>An own ground remains the same place as it grows. A visited one never changes.</summary>
    public bool IsSamePlaceAs(BuildingGround other) =>
        IsForeign || other.IsForeign ? ReferenceEquals(this, other) : Type.Id == other.Type.Id;
}
