using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>How a model was last seen by the <see cref="Scenery"/>.</summary>
sealed class Placement
{
    Model? shape;
    Matrix4x4 place;

    /// <summary>None for what moves or fades.</summary>
    public Region? Region { get; private set; }

    public Bounds Bounds { get; private set; }

    public Appearance Appearance { get; set; }

    /// <summary>Seconds that this one is ahead of others, so that equal models don't move alike.</summary>
    public float Phase { get; set; }

    /// <summary>The regions hear of it only if something about them differs.</summary>
    public void Stand(ModelObject model, Model? newShape, Region? newRegion)
    {
        var newPlace = model.WorldMatrix;
        if (newRegion == Region && newShape == shape && newPlace == place) return;
        Region?.Remove(model);
        (shape, place, Region) = (newShape, newPlace, newRegion);
        Bounds = newShape?.Bounds.Transformed(newPlace) ?? Bounds.Nothing;
        Region?.Add(model);
    }
}
