using System.Numerics;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>The ground that the camera may look at: in general, and in single modes.</summary>
sealed class CameraLimits
{
    /// <summary>What is left of the limits at the map's zoom, and the share of that at which they narrow.</summary>
    const float Narrowest = .02f, NarrowsFrom = .4f;

    readonly List<Area> ofModes = [];
    Area? general;

    public TidewoodFlag Modes { get; set; }

    /// <summary>The zoom as a share of the map's. Far out the limits close in, which centres the map.</summary>
    public float ShareOfMapZoom { get; set; }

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
        if (active is not var (_, min, max)) return point;
        var narrowing = Math.Clamp((ShareOfMapZoom - NarrowsFrom) / (1 - NarrowsFrom), 0, 1);
        var inset = (max - min) / 2 * (1 - Narrowest) * narrowing;
        return Vector2.Clamp(point, min + inset, max - inset);
    }

    readonly record struct Area(TidewoodFlag ActiveWhen, Vector2 Min, Vector2 Max);
}
