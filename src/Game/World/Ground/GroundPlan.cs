namespace Kestrel.Tidewood.Game.World.Ground;

public enum ExpansionState
{
    /// <summary>Open sea for now.</summary>
    Sea,

    /// <summary>Wild land that the player can buy.</summary>
    ForSale,

    Owned,
}

/// <summary>Which expansions of a ground are land. A ground has 9 × 9 of them, an expansion 9 × 9 tiles, a tile is 1 × 1.</summary>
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

    public bool IsLand(int column, int row) => this[column, row] != ExpansionState.Sea;

    /// <summary>How far it is to the nearest land and what kind it is. Nothing is farther than two expansions.</summary>
    public (float Distance, ExpansionState State) Nearest(float x, float z)
    {
        int column = (int)MathF.Floor(x / Tiles), row = (int)MathF.Floor(z / Tiles);
        if (IsLand(column, row)) return (0, this[column, row]);
        var (nearest, state) = (4f * Tiles * Tiles, ExpansionState.Sea);
        for (var r = Math.Max(0, row - 2); r <= Math.Min(Expansions - 1, row + 2); r++)
            for (var c = Math.Max(0, column - 2); c <= Math.Min(Expansions - 1, column + 2); c++)
            {
                if (!IsLand(c, r)) continue;
                var aside = Math.Max(0, Math.Max(c * Tiles - x, x - (c + 1) * Tiles));
                var ahead = Math.Max(0, Math.Max(r * Tiles - z, z - (r + 1) * Tiles));
                var squared = aside * aside + ahead * ahead;
                if (squared < nearest) (nearest, state) = (squared, this[c, r]);
            }
        return (MathF.Sqrt(nearest), state);
    }
}
