namespace Kestrel.Tidewood.Game.World.Ground;

public enum ExpansionState
{
    /// <summary>Open sea for now.</summary>
    Sea,

    /// <summary>Wild land that the player can buy.</summary>
    ForSale,

    Owned,
}

/// <summary>
/// Which expansions of a ground are land. A ground has 9 × 9 expansions, each of them 9 × 9 tiles; a tile is 1 × 1.
/// </summary>
sealed class GroundPlan
{
    public const int Expansions = 9, Tiles = 9, Size = Expansions * Tiles;

    readonly ExpansionState[] states = new ExpansionState[Expansions * Expansions];

    public GroundPlan(IReadOnlyDictionary<(int Column, int Row), ExpansionState> expansions)
    {
        foreach (var ((column, row), state) in expansions) states[row * Expansions + column] = state;
    }

    public ExpansionState this[int column, int row] =>
        (uint)column < Expansions && (uint)row < Expansions ? states[row * Expansions + column] : ExpansionState.Sea;

    /// <summary>How far it is to the nearest expansion of a kind, at most the width of two; 0 inside.</summary>
    public float DistanceTo(Func<ExpansionState, bool> isWanted, float x, float z) => Nearest(isWanted, x, z).Distance;

    /// <summary>What kind of land is next to a place.</summary>
    public ExpansionState LandNear(float x, float z) => Nearest(state => state != ExpansionState.Sea, x, z).State;

    (float Distance, ExpansionState State) Nearest(Func<ExpansionState, bool> isWanted, float x, float z)
    {
        int column = (int)MathF.Floor(x / Tiles), row = (int)MathF.Floor(z / Tiles);
        if (isWanted(this[column, row])) return (0, this[column, row]);
        var (nearest, state) = (4f * Tiles * Tiles, ExpansionState.Sea);
        for (var r = row - 2; r <= row + 2; r++)
            for (var c = column - 2; c <= column + 2; c++)
            {
                if (!isWanted(this[c, r])) continue;
                var aside = Math.Max(0, Math.Max(c * Tiles - x, x - (c + 1) * Tiles));
                var ahead = Math.Max(0, Math.Max(r * Tiles - z, z - (r + 1) * Tiles));
                var squared = aside * aside + ahead * ahead;
                if (squared < nearest) (nearest, state) = (squared, this[c, r]);
            }
        return (MathF.Sqrt(nearest), state);
    }
}
