using System.Numerics;

namespace Kestrel.Tidewood.Engine.Motion.Tracks;

/// <summary>Rotations as degrees around x, y and z, applied in the order z, x, y.</summary>
public static class EulerAngles
{
    public static Quaternion ToRotation(Vector3 degrees)
    {
        var radians = Vector3.DegreesToRadians(degrees);
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    /// <summary>Each angle lies in [0, 360).</summary>
    public static Vector3 Of(Quaternion rotation)
    {
        var matrix = Matrix4x4.CreateFromQuaternion(rotation);
        var pitch = MathF.Asin(Math.Clamp(-matrix.M32, -1, 1));
        // Looking straight up or down, yaw and roll turn around the same axis.
        var (yaw, roll) = MathF.Abs(matrix.M32) < .99999f
            ? (MathF.Atan2(matrix.M31, matrix.M33), MathF.Atan2(matrix.M12, matrix.M22))
            : (MathF.Atan2(-matrix.M13, matrix.M11), 0);
        return new(ToDegrees(pitch), ToDegrees(yaw), ToDegrees(roll));
    }

    /// <summary>Rounded first, so that a tiny negative error doesn't become almost a full turn.</summary>
    static float ToDegrees(float radians) => (MathF.Round(float.RadiansToDegrees(radians), 3) + 360) % 360;
}
