using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>The land under one grid of the game, from its corner towards +x and +z, and the sea around it.</summary>
public sealed class IslandGround : SceneObject
{
    /// <summary>What stands in front of the island, and how far from its middle.</summary>
    readonly (SceneObject Thing, float Aside)[] beach =
    [
        (new Pier(), 0), (new ModelObject { Key = "parasol" }, 3.5f), (new ModelObject { Key = "parasol/blue" }, 5.5f),
    ];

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
        if (before is null) AddLife();
        foreach (var (thing, aside) in beach) thing.Position = Sand(GroundPlan.Size / 2f + aside);
        Get<Scenery>().Sea =
            new(WorldPosition.Y + LandShape.WaterLevel, coast.ToShoreMap(new(WorldPosition.X, WorldPosition.Z)));
    }

    /// <summary>Lets plants come and go after a building came, went or moved.</summary>
    public void RefreshPlants(int tileX, int tileZ)
    {
        var (column, row) = (tileX / GroundPlan.Tiles, tileZ / GroundPlan.Tiles);
        if (plan is not null && squares.TryGetValue((column, row), out var square)) Grow(square, column, row);
    }

    /// <summary>The last dry place on the way from the island towards +z.</summary>
    Vector3 Sand(float x)
    {
        var z = (float)GroundPlan.Size + Coast.Margin;
        while (z > 0 && coast!.Shore(x, z) > -1.6f) z -= .5f;
        return new(x, 0, z);
    }

    /// <summary>What is there without anybody's doing.</summary>
    void AddLife()
    {
        foreach (var (thing, _) in beach) Add(thing);
        ReadOnlySpan<(string Key, float Distance, float Speed)> boats =
            [("boat/sail", 6, 1.1f), ("boat/sail-blue", 9, .9f), ("boat/row", 4.2f, .4f)];
        foreach (var (key, distance, speed) in boats)
            Add(new ModelObject
            {
                Key = key,
                Still = false,
                Position = new(GroundPlan.Size / 2f, LandShape.WaterLevel, distance * 9),
                Components = [new Boat(() => coast!, distance, speed)],
            });
        for (var i = 0; i < 5; i++)
            Add(new ModelObject { Key = "animal/gull", Still = false, Components = [new Gull(i * 17)] });
    }

    void Build(int column, int row)
    {
        if (!squares.TryGetValue((column, row), out var square))
        {
            square = new() { Position = new(column * GroundPlan.Tiles, 0, row * GroundPlan.Tiles) };
            squares[(column, row)] = Add(square);
        }
        square.Land.Model = Shape(new LandShape(plan!, coast!, column, row).Build);
        Grow(square, column, row);
    }

    void Grow(Square square, int column, int row) =>
        square.Plants.Model = Shape(new Greenery(plan!, coast!, column, row, IsOccupied).Build);

    /// <summary>Open sea needs no model.</summary>
    static Model? Shape(Action<MeshBuilder> shape)
    {
        var model = Model.Build(shape);
        return model.Vertices.IsEmpty ? null : model;
    }

    sealed class Square : SceneObject
    {
        public ModelObject Land { get; }
        public ModelObject Plants { get; }

        public Square() => (Land, Plants) = (Add(new ModelObject()), Add(new ModelObject()));
    }
}
