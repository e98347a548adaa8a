using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>The land under one grid of the game, from its corner towards +x and +z, and the sea around it.</summary>
public sealed class IslandGround : SceneObject
{
    readonly Dictionary<(int Column, int Row), Square> squares = [];
    GroundPlan? plan;
    Coast? coast;

    /// <summary>Whether something stands on a tile; plants keep off it.</summary>
    public Func<int, int, bool> IsOccupied { get; init; } = (_, _) => false;

    /// <summary>Makes the land anew where it differs from before.</summary>
    public void Show(IReadOnlyDictionary<(int Column, int Row), ExpansionState> expansions)
    {
        var before = coast;
        plan = new(expansions);
        coast = new(plan);
        for (var column = -2; column < GroundPlan.Expansions + 2; column++)
            for (var row = -2; row < GroundPlan.Expansions + 2; row++)
                if (before is null || !coast.IsLike(before, column, row)) Build(column, row);
        Get<Scenery>().Sea =
            new(WorldPosition.Y + LandShape.WaterLevel, coast.ToShoreMap(new(WorldPosition.X, WorldPosition.Z)));
    }

    /// <summary>Lets plants come and go after a building came, went or moved.</summary>
    public void RefreshPlants(int tileX, int tileZ)
    {
        var (column, row) = (tileX / GroundPlan.Tiles, tileZ / GroundPlan.Tiles);
        if (plan is not null && squares.TryGetValue((column, row), out var square)) Grow(square, column, row);
    }

    void Build(int column, int row)
    {
        if (!squares.TryGetValue((column, row), out var square))
        {
            square = new() { Position = new(column * GroundPlan.Tiles, 0, row * GroundPlan.Tiles) };
            squares[(column, row)] = Add(square);
        }
        square.Land.Model = Model.Build(new LandShape(plan!, coast!, column, row).Build);
        Grow(square, column, row);
    }

    void Grow(Square square, int column, int row) =>
        square.Plants.Model = Model.Build(new Greenery(plan!, coast!, column, row, IsOccupied).Build);

    sealed class Square : SceneObject
    {
        public ModelObject Land { get; }
        public ModelObject Plants { get; }

        public Square() => (Land, Plants) = (Add(new ModelObject()), Add(new ModelObject()));
    }
}
