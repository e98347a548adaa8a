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
sealed class GroundPlan(IReadOnlyDictionary<(int Column, int Row), ExpansionState> expansions)
{
    public const int Expansions = 9, Tiles = 9, Size = Expansions * Tiles;

    public ExpansionState this[int column, int row] => expansions.GetValueOrDefault((column, row));

    public ExpansionState At(float x, float z) => this[(int)MathF.Floor(x / Tiles), (int)MathF.Floor(z / Tiles)];

    public bool IsLand(int column, int row) => this[column, row] != ExpansionState.Sea;

    /// <summary>How far it is to the nearest land expansion of this or a neighbouring one; 0 inside.</summary>
    public (float Distance, ExpansionState State) Nearest(float x, float z)
    {
        int column = (int)MathF.Floor(x / Tiles), row = (int)MathF.Floor(z / Tiles);
        if (IsLand(column, row)) return (0, this[column, row]);
        var (nearest, state) = (2f * Tiles, ExpansionState.Sea);
        for (var c = column - 2; c <= column + 2; c++)
            for (var r = row - 2; r <= row + 2; r++)
            {
                if (!IsLand(c, r)) continue;
                var aside = Math.Max(0, Math.Max(c * Tiles - x, x - (c + 1) * Tiles));
                var ahead = Math.Max(0, Math.Max(r * Tiles - z, z - (r + 1) * Tiles));
                var distance = MathF.Sqrt(aside * aside + ahead * ahead);
                if (distance < nearest) (nearest, state) = (distance, this[c, r]);
            }
        return (nearest, state);
    }
}
