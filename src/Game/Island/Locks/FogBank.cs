using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Ui.Displays;

namespace Kestrel.Tidewood.Game.Island.Locks;

/// <summary>Covers the grid of an event's island from its middle, and says when it will lift.</summary>
public sealed class FogBank : SceneObject
{
    const int CloudsAroundEach = 3;

    /// <summary>From the middle of the fog to its near edge.</summary>
    static readonly Vector3 LabelOffset = new(7, 0, 10);

    readonly BuildingGroundType ground;
    readonly TimerDisplayHolder countdown = new() { WarnsFrom = 0, AlignX = Align.Center, Active = false };
    Entity label;

    public FogBank(BuildingGroundType ground)
    {
        this.ground = ground;
        var origin = ground.Layout.OriginPosition.ToVector3() - ground.Layout.GetCenterPosition();
        foreach (var expansion in ground.Layout.AvailableExpansions)
        {
            var tiles = ground.Layout.TilesOf(expansion);
            var middle = GridUtils.GetGridObjectWorldPosition(origin, tiles);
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

    /// <summary>Server time; null = unknown.</summary>
    public int? LiftsAt
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            countdown.Active = value is not null;
            countdown.EndTimestamp = value ?? 0;
        }
    }

    protected override void OnCreated()
    {
        label = Get<Engine.Entities.World>().Create()
            .Set(new WorldPosition(ground.Layout.GetCenterPosition() + LabelOffset)).Set<IgnoreSelectionByTapTag>();
        label.HangSign(
            new Column { Spacing = 6, Children = [new IslandLabel(ground), countdown] }, height: -1, isInFront: true);
    }

    protected override void OnDestroyed() => label.Destroy();
}
