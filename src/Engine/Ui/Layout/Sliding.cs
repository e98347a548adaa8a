using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>Lets the children of a line slide to their new places when one of them has come or gone.</summary>
sealed class Sliding
{
    const float Seconds = .25f;

    Dictionary<UiNode, Vector2> places = [];

    /// <summary>
    /// Call when all children have their places. If they are still the same ones, they just stay there.
    /// </summary>
    public void Follow(IEnumerable<UiNode> children)
    {
        var before = places;
        places = children.ToDictionary(child => child, child => child.Bounds.Position);
        if (before.Count == places.Count && places.Keys.All(before.ContainsKey)) return;
        foreach (var (child, place) in places)
        {
            if (!before.TryGetValue(child, out var old) || old == place) continue;
            child.Position += new Vector3(old - place, 0);
            Tween.Move(child, Vector3.Zero, Seconds, Ease.OutCubic);
        }
    }
}
