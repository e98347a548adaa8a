using System.Numerics;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>The ground that the camera may look at: in general, and in single modes.</summary>
sealed class CameraLimits
{
    static readonly Area Everywhere = new(TidewoodFlag.None, new(float.NegativeInfinity), new(float.PositiveInfinity));

    readonly List<Area> ofModes = [];
    Area general = Everywhere;

    public TidewoodFlag Modes { get; set; }

    public void Set(Vector2 min, Vector2 max, TidewoodFlag activeWhen)
    {
        ofModes.RemoveAll(area => area.ActiveWhen == activeWhen);
        if (activeWhen == TidewoodFlag.None) general = new(activeWhen, min, max);
        else ofModes.Add(new(activeWhen, min, max));
    }

    public Vector2 Clamp(Vector2 point)
    {
        var active = general;
        foreach (var area in ofModes)
            if ((area.ActiveWhen & Modes) != 0) active = area;
        return Vector2.Clamp(point, active.Min, active.Max);
    }

    readonly record struct Area(TidewoodFlag ActiveWhen, Vector2 Min, Vector2 Max);
}
