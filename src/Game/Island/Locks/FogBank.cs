using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Signs;

namespace Kestrel.Tidewood.Game.Island.Locks;

/// <summary>Covers the grid of an event's island while the event isn't running, and says when it will lift.</summary>
sealed class FogBank : SceneObject
{
    const int CloudsAroundEach = 3;

    /// <summary>From the middle of the fog to its near edge.</summary>
    static readonly Vector3 LabelOffset = new(7, 0, 10);

    readonly BuildingGroundType ground;
    Entity label;

    public FogBank(BuildingGroundType ground)
    {
        this.ground = ground;
        Position = ground.Layout.OriginPosition.ToVector3();
        foreach (var expansion in ground.Layout.AvailableExpansions)
        {
            var tiles = ground.Layout.TilesOf(expansion);
            var middle = GridUtils.GetGridObjectWorldPosition(Vector3.Zero, tiles);
            for (var i = 0; i < CloudsAroundEach; i++)
            {
                var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, expansion + i * MathF.Tau / CloudsAroundEach);
                Add(new ModelObject
                {
                    Key = "cloud", Rotation = turn, Scale = new Vector3(1, .7f, 1) * (2.2f + (expansion + i) % 3 * .4f),
                    Position = middle + Vector3.Transform(new(0, 0, tiles.Height * .36f), turn),
                });
            }
        }
    }

    protected override void OnEnabled()
    {
        label = Get<Engine.Entities.World>().Create()
            .Set(new WorldPosition(ground.Layout.GetCenterPosition() + LabelOffset)).Set<IgnoreSelectionByTapTag>();
        label.HangSign(new IslandLabel(ground), height: -1);
    }

    protected override void OnDisabled() => label.Destroy();
}
