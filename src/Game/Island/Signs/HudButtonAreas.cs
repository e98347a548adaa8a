using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>Where the HUD's buttons lie, in layout units. A click on a sign below one would press the button.</summary>
/// <param name="top">No sign reaches above this, so panels that end there are never in its way.</param>
sealed class HudButtonAreas(IReadOnlyList<UiNode> panels, float top)
{
    Rect[] areas = [];

    /// <returns>Whether buttons have come, gone or moved since the last call.</returns>
    public bool Refresh(float unit)
    {
        var hasChanged = areas.Length != panels.Count;
        if (hasChanged) areas = new Rect[panels.Count];
        for (var i = 0; i < areas.Length; i++)
        {
            var area = panels[i].IsEnabled ? panels[i].WindowBounds * (1 / unit) : default;
            if (area.Bottom <= top) area = default;
            hasChanged |= area != areas[i];
            areas[i] = area;
        }
        return hasChanged;
    }

    public bool Overlaps(Rect sign)
    {
        foreach (var area in areas)
            if (!area.IsEmpty && area.Overlaps(sign)) return true;
        return false;
    }

    /// <summary>The shortest move towards the middle of the window that takes a sign clear of the buttons.</summary>
    /// <returns>Null if that is farther than the sign is large: what it stands for is out of sight as well.</returns>
    public Vector2? WayOut(Rect sign, Vector2 window)
    {
        foreach (var area in areas)
        {
            if (area.IsEmpty || !area.Overlaps(sign)) continue;
            var x = area.Center.X < window.X / 2 ? area.Right - sign.X : area.X - sign.Right;
            var y = area.Center.Y < window.Y / 2 ? area.Bottom - sign.Y : area.Y - sign.Bottom;
            var way = MathF.Abs(x) < MathF.Abs(y) ? new Vector2(x, 0) : new Vector2(0, y);
            return MathF.Abs(way.X) <= sign.Width && MathF.Abs(way.Y) <= sign.Height ? way : null;
        }
        return Vector2.Zero;
    }
}
