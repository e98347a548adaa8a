/*
 * Copies the world rotation of a target onto its object, axis by axis. Both rotations are split
 * into pitch, yaw and roll, and each angle comes from the target if its flag is set, otherwise
 * from the object. This happens on enabling, and in each update if Continuous is set.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Behaviours;

[Flags]
public enum RotationFollowType { Continuous = 1, FollowX = 2, FollowY = 4, FollowZ = 8 }

/// <summary>Turns its object like another one around some axes: when switched on, or all the time.</summary>
public sealed class MimicRotationComponent(SceneObject target, RotationFollowType follow) : Component, IUpdated
{
    public void Update(float delta)
    {
        if (Follows(RotationFollowType.Continuous)) Rotate();
    }

    protected override void OnEnabled() => Rotate();

    bool Follows(RotationFollowType flag) => (follow & flag) != 0;

    void Rotate()
    {
        var own = EulerAngles(WorldRotation(Object));
        var wanted = EulerAngles(WorldRotation(target));
        var rotation = Quaternion.CreateFromYawPitchRoll(
            Follows(RotationFollowType.FollowY) ? wanted.Y : own.Y,
            Follows(RotationFollowType.FollowX) ? wanted.X : own.X,
            Follows(RotationFollowType.FollowZ) ? wanted.Z : own.Z);
        // A world rotation is the parent's times the local one, so multiplying by the parent's
        // inverse on the left leaves the local part.
        Object.Rotation = Quaternion.Inverse(WorldRotation(Object.Parent)) * rotation;
    }

    static Quaternion WorldRotation(SceneObject? at) =>
        at is null ? Quaternion.Identity : WorldRotation(at.Parent) * at.Rotation;

    /// <summary>Pitch, yaw and roll: the inverse of <see cref="Quaternion.CreateFromYawPitchRoll"/>.</summary>
    static Vector3 EulerAngles(Quaternion rotation)
    {
        // Rounding can push the sine of the pitch slightly past 1, where Asin would give NaN,
        // hence the clamp.
        var matrix = Matrix4x4.CreateFromQuaternion(rotation);
        return new(
            MathF.Asin(Math.Clamp(-matrix.M32, -1, 1)),
            MathF.Atan2(matrix.M31, matrix.M33),
            MathF.Atan2(matrix.M12, matrix.M22));
    }
}
