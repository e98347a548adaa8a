using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>How a model was last seen by the <see cref="Scenery"/>.</summary>
sealed class Placement
{
    const int RestsAfter = 12;

    Model? shape;
    Matrix4x4 place;
    int movedAt = -RestsAfter;

    public bool IsShown => shape is not null;

    /// <summary>None for what moves or fades.</summary>
    public Region? Region { get; private set; }

    public Bounds Bounds { get; private set; }

    /// <summary>Where it was when it last asked for its shadow to be drawn.</summary>
    public Bounds ShadowBounds { get; set; }

    public Appearance Appearance { get; set; }

    /// <summary>Seconds that this one is ahead of others, so that equal models don't move alike.</summary>
    public float Phase { get; set; }

    /// <summary>Whether it moves or has just done so. A region is merged again without it, and once it rests.</summary>
    public bool IsRestless(Matrix4x4 newPlace, int update)
    {
        if (newPlace != place && shape is not null) movedAt = update;
        return update - movedAt < RestsAfter;
    }

    /// <summary>Returns whether a region has changed. A region is only notified of real differences.</summary>
    public bool Stand(ModelObject model, Model? newShape, Region? newRegion)
    {
        var newPlace = model.WorldMatrix;
        var oldRegion = Region;
        if (newRegion == Region && newShape == shape && newPlace == place) return false;
        Region?.Remove(model);
        shape = newShape;
        place = newPlace;
        Region = newRegion;
        Bounds = newShape?.Bounds.Transformed(newPlace) ?? Bounds.Nothing;
        Region?.Add(model);
        return oldRegion is not null || newRegion is not null;
    }
}
