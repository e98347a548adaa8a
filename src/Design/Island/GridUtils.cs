using System.Numerics;

namespace Kestrel.Tidewood.Design.Island;

/// <summary>Between the world, the tiles of a grid, and cells that are counted row by row from 0.</summary>
public static class GridUtils
{
    /// <summary>A tile's x runs along the world's x, its y along the world's z.</summary>
    public static readonly Vector2 TileSize = Vector2.One;

    public static Vector3 GridToWorldPosition(Vector3 groundOrigin, float x, float y) =>
        groundOrigin + new Vector3(x * TileSize.X, 0, y * TileSize.Y);

    /// <summary>The middle of these tiles.</summary>
    public static Vector3 GetGridObjectWorldPosition(Vector3 groundOrigin, Footprint tiles) =>
        GridToWorldPosition(groundOrigin, tiles.X + tiles.Width / 2f, tiles.Y + tiles.Height / 2f);

    /// <summary>It may lie outside the ground.</summary>
    public static (int X, int Y) WorldToGridPosition(Vector3 groundOrigin, Vector3 worldPosition)
    {
        var offset = worldPosition - groundOrigin;
        return ((int)MathF.Floor(offset.X / TileSize.X), (int)MathF.Floor(offset.Z / TileSize.Y));
    }

    public static int GridPositionToIndex(int x, int y, int width) => x + y * width;

    public static (int X, int Y) IndexToGridPosition(int index, int width) => (index % width, index / width);

    /// <summary>False beyond the grid's edge: a neighbour never wraps into the next row.</summary>
    public static bool TryGetNeighborIndex(
        int startIndex, (int X, int Y) gridSize, (int X, int Y) gridOffset, out int neighborIndex)
    {
        var start = IndexToGridPosition(startIndex, gridSize.X);
        var (x, y) = (start.X + gridOffset.X, start.Y + gridOffset.Y);
        var isInside = x >= 0 && x < gridSize.X && y >= 0 && y < gridSize.Y;
        neighborIndex = isInside ? GridPositionToIndex(x, y, gridSize.X) : 0;
        return isInside;
    }
}
