using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <param name="Direction">Of length 1.</param>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;
}

/// <summary>
/// The one camera that looks at the world. It stands behind the point it looks at, at a distance that is the zoom.
/// Window points count from the top left, y down.
/// </summary>
public sealed class WorldCamera
{
    readonly Plane[] frustum = new Plane[6];
    Matrix4x4 viewProjection, inverse;
    float pixelAngle, sideSine;
    bool isStale = true;

    /// <summary>The point in the middle of the window.</summary>
    public Vector3 Target { get; set => Set(ref field, value); }

    public float Distance { get; set => Set(ref field, value); } = 46;

    /// <summary>The camera looks along its own +z.</summary>
    public Quaternion Rotation { get; set => Set(ref field, value); } = Facing(yaw: -2.538f, pitch: .6206f);

    /// <summary>From the lower to the upper edge of the window, in radians.</summary>
    public float FieldOfView { get; set => Set(ref field, value); } = float.DegreesToRadians(30);

    /// <summary>In pixels.</summary>
    public Vector2 WindowSize { get; set => Set(ref field, Vector2.Max(value, Vector2.One)); } = new(1280, 720);

    /// <summary>It moves by itself, and not by the player's hand.</summary>
    public bool IsSteeredByGame { get; set; }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Right => Vector3.Transform(-Vector3.UnitX, Rotation);

    public Vector3 Position => Target - Forward * Distance;

    public Matrix4x4 View => Matrix4x4.CreateLookTo(Position, Forward, Vector3.Transform(Vector3.UnitY, Rotation));

    /// <summary>Depth from -1 to 1, as OpenGL wants it.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            float near = Distance * .1f, far = Distance * 6;
            var result = Matrix4x4.CreatePerspectiveFieldOfView(FieldOfView, WindowSize.X / WindowSize.Y, near, far);
            result.M33 = (near + far) / (near - far);
            result.M43 = 2 * near * far / (near - far);
            return result;
        }
    }

    public Matrix4x4 ViewProjection
    {
        get
        {
            if (isStale) Refresh();
            return viewProjection;
        }
    }

    /// <summary>The sine of the angle between the view at the window's sides and that in its middle.</summary>
    public float SideSine
    {
        get
        {
            if (isStale) Refresh();
            return sideSine;
        }
    }

    /// <summary>Looks like another one from now on.</summary>
    public void Copy(WorldCamera other)
    {
        Target = other.Target;
        Distance = other.Distance;
        Rotation = other.Rotation;
        FieldOfView = other.FieldOfView;
        WindowSize = other.WindowSize;
    }

    /// <param name="yaw">Around the vertical, counter-clockwise seen from above; 0 looks along +z.</param>
    /// <param name="pitch">Downwards.</param>
    public static Quaternion Facing(float yaw, float pitch) => Quaternion.CreateFromYawPitchRoll(yaw, pitch, 0);

    public Ray RayThrough(Vector2 windowPoint)
    {
        var point = new Vector2(2 * windowPoint.X / WindowSize.X - 1, 1 - 2 * windowPoint.Y / WindowSize.Y);
        var (near, far) = (Unproject(point, -1), Unproject(point, 1));
        return new(Position, Vector3.Normalize(far - near));
    }

    /// <summary>What is seen there of the horizontal plane at a height; nothing at or above the horizon.</summary>
    public Vector3? GroundAt(Vector2 windowPoint, float height = 0)
    {
        var ray = RayThrough(windowPoint);
        var distance = (height - ray.Origin.Y) / ray.Direction.Y;
        return float.IsFinite(distance) && distance > 0 ? ray.At(distance) : null;
    }

    /// <summary>How far from the target the window shows ground, within reason.</summary>
    public float GroundReach
    {
        get
        {
            float reach = 0, most = Distance * 1.5f;
            foreach (var corner in (ReadOnlySpan<Vector2>)[new(0, 0), new(1, 0), new(0, 1), new(1, 1)])
                reach = GroundAt(corner * WindowSize) is { } seen
                    ? Math.Max(reach, Vector3.Distance(seen, Target))
                    : most;
            return Math.Min(reach, most);
        }
    }

    /// <summary>Where the window shows a point of the world, and whether it lies behind the camera instead.</summary>
    public (Vector2 Point, bool IsBehind) ToWindow(Vector3 worldPoint)
    {
        var seen = Vector4.Transform(new Vector4(worldPoint, 1), ViewProjection);
        var depth = Math.Max(MathF.Abs(seen.W), 1e-6f);
        return (new Vector2(1 + seen.X / depth, 1 - seen.Y / depth) / 2 * WindowSize, seen.W <= 0);
    }

    /// <summary>How many world units one pixel of the window covers at a point.</summary>
    public float PixelSizeAt(Vector3 point)
    {
        if (isStale) Refresh();
        return Vector4.Transform(new Vector4(point, 1), viewProjection).W * pixelAngle;
    }

    /// <summary>A point exactly on the window's edge is not seen.</summary>
    public bool SeesPoint(Vector3 point)
    {
        var seen = Vector4.Transform(new Vector4(point, 1), ViewProjection);
        return MathF.Abs(seen.X) < seen.W && MathF.Abs(seen.Y) < seen.W;
    }

    public bool SeesAllOf(Bounds bounds)
    {
        var (min, max) = bounds;
        for (var i = 0; i < 8; i++)
            if (!SeesPoint(new(i % 2 == 0 ? min.X : max.X, i % 4 < 2 ? min.Y : max.Y, i < 4 ? min.Z : max.Z)))
                return false;
        return true;
    }

    /// <summary>False only for what is surely out of sight.</summary>
    public bool Sees(Bounds bounds)
    {
        if (bounds.IsEmpty) return false;
        if (isStale) Refresh();
        var (center, half) = (bounds.Center, bounds.Size / 2);
        foreach (var plane in frustum)
            if (Plane.DotCoordinate(plane, center) < -Vector3.Dot(Vector3.Abs(plane.Normal), half)) return false;
        return true;
    }

    Vector3 Unproject(Vector2 point, float depth)
    {
        if (isStale) Refresh();
        var result = Vector4.Transform(new Vector4(point, depth, 1), inverse);
        return new Vector3(result.X, result.Y, result.Z) / result.W;
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        isStale = true;
    }

    void Refresh()
    {
        isStale = false;
        pixelAngle = 2 * MathF.Tan(FieldOfView / 2) / WindowSize.Y;
        sideSine = MathF.Sin(MathF.Atan(pixelAngle * Math.Max(WindowSize.X, WindowSize.Y) / 2));
        var m = viewProjection = View * Projection;
        Matrix4x4.Invert(m, out inverse);
        Vector4 x = new(m.M11, m.M21, m.M31, m.M41), y = new(m.M12, m.M22, m.M32, m.M42);
        Vector4 z = new(m.M13, m.M23, m.M33, m.M43), w = new(m.M14, m.M24, m.M34, m.M44);
        ReadOnlySpan<Vector4> sides = [w + x, w - x, w + y, w - y, w + z, w - z];
        for (var i = 0; i < 6; i++) frustum[i] = new(sides[i]);
    }
}
