using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>Slides the children of a line to their new positions when one was added or removed.</summary>
sealed class SlideAnimation
{
    const float Seconds = .25f;

    Dictionary<UiNode, Vector2> places = [];

    /// <summary>Call after layout. Does nothing if the children are the same as before.</summary>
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
