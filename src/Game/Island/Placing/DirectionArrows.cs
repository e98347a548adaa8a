using System.Numerics;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>Four arrows of constant size around an area, shown while buildings may be moved.</summary>
sealed class DirectionArrows : SceneObject, IUpdated
{
    const float Gap = .2f;

    /// <summary>Points to +x.</summary>
    static readonly Model Arrow = Model.Build(b => b.Tri(new(0, 0, .3f), new(.35f, 0, 0), new(0, 0, -.3f), Rgb.White));

    readonly ModelObject[] arrows = new ModelObject[4];

    public DirectionArrows()
    {
        for (var side = 0; side < arrows.Length; side++)
            arrows[side] = Add(new ModelObject
            {
                Model = Arrow, Still = false, Active = false,
                Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, side * MathF.PI / 2),
            });
    }

    /// <summary>Lays them around so many tiles, counted from this object towards +x and +z.</summary>
    public void Surround(int width, int height)
    {
        var half = new Vector3(width, 0, height) / 2;
        foreach (var arrow in arrows)
            arrow.Position = half + Vector3.Transform(Vector3.UnitX, arrow.Rotation) * (half + new Vector3(Gap));
    }

    public void Update(float delta) => Show(
        Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.EditMode)
        && Get<IInputService>().IsInputActionEnabled(IslandInput.MoveBuildingByTouch));

    protected override void OnEnabled() => Show(canMove: false);

    void Show(bool canMove)
    {
        foreach (var arrow in arrows) arrow.Active = canMove;
    }
}
