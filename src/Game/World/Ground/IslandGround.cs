using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>The land under one grid of the game, from its corner towards +x and +z, and the sea around it.</summary>
public sealed class IslandGround : SceneObject
{
    readonly Dictionary<(int Column, int Row), ModelObject> squares = [];

    /// <summary>Whether something stands on a tile; plants keep off it.</summary>
    public Func<int, int, bool> IsOccupied { get; init; } = (_, _) => false;

    /// <summary>Makes the land anew where it differs from before.</summary>
    public void Show(IReadOnlyDictionary<(int Column, int Row), ExpansionState> expansions)
    {
        var plan = new GroundPlan(expansions);
        var coast = new Coast(plan);
        for (var column = -2; column < GroundPlan.Expansions + 2; column++)
            for (var row = -2; row < GroundPlan.Expansions + 2; row++)
            {
                if (!squares.TryGetValue((column, row), out var square))
                    squares[(column, row)] = square = Add(new ModelObject
                    {
                        Position = new(column * GroundPlan.Tiles, 0, row * GroundPlan.Tiles),
                    });
                square.Model = Model.Build(new LandShape(plan, coast, column, row).Build);
            }
        Get<Scenery>().Sea = new(WorldPosition.Y + LandShape.WaterLevel, coast.ToShoreMap(new(WorldPosition.X, WorldPosition.Z)));
    }
}
