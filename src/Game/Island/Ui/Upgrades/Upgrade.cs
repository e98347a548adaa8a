using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>What a building could become now.</summary>
/// <param name="Next">Null if it is at its best.</param>
/// <param name="Obstacle">Null if only the price is in the way.</param>
sealed record Upgrade(BuildingType Building, BuildingType? Next, Obstacle? Obstacle)
{
    public static Upgrade Of(DesignData design, Entity building, IPlayerFacts player)
    {
        var type = building.Get<Building>().Type;
        if (design.Levels.After(type) is not { } next) return new(type, null, Obstacle.Called("topLevel"));
        var change = next.ConstructionStates.Effects.ResourcesBeyond(type.FinishStates.Effects);
        return new(type, next, Obstacle.Of(design, next.ConstructionStates.Requirements, player)
            ?? Obstacle.Of(design, change, player)
            ?? Obstacle.Of(building));
    }
}
