using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Island.Strollers;

/// <summary>Where people go in and out of a home.</summary>
/// <param name="Residents">How many people live there.</param>
/// <param name="Outside">The tile in front of it.</param>
readonly record struct Doorstep(Entity Home, int Residents, (int X, int Y) Outside, Vector3 Door)
{
    const BuildingState Closed = BuildingState.Construction | BuildingState.ConstructionFinished
        | BuildingState.Upgrade | BuildingState.UpgradeFinished;

    /// <summary>Homes have their door a little right of the middle.</summary>
    static readonly Vector3 FromMiddle = new(.4f, 0, .5f);

    /// <summary>Nobody lives on a building site.</summary>
    public bool IsOpen => !Home.IsIn(Closed);

    public static Doorstep Of(Entity home, BuildingGround ground)
    {
        var type = home.Get<Building>().Type;
        var residents = type.FinishStates.Effects.EffectResources
            .Where(effect => effect.Item == ground.Type.Workers).Sum(effect => effect.Amount);
        var middle = ground.MiddleOf(home.Footprint);
        var rotation = home.Get<GridTransform>().Rotation;
        var ahead = FromMiddle with { Z = type.YExtend / 2f + .5f };
        var outside = middle + rotation.Turn(ahead) - ground.Origin;
        return new(
            home, (int)residents, ((int)outside.X, (int)outside.Z), middle + rotation.Turn(FromMiddle));
    }
}
