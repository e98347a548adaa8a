using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Game.Data.Pellets;

/// <summary>Makes its object a target for the pellets of an item, also while the object is hidden.</summary>
public sealed class FlyingRewardPelletRegisterer(InventoryItemData? item = null) : Component
{
    InventoryItemData? item = item;
    IFlyingRewardPelletService? service;

    /// <summary>Of several targets the highest gets the pellet; of equal ones, the first.</summary>
    public int OnScreenPriority { get; init; } = 1;

    public int OffScreenPriority { get; init; } = -1;

    /// <summary>In layout units, like all offsets: the side from which pellets come in.</summary>
    public Vector2 OnScreenControlPointOffset { get; init; } = new(0, 180);

    /// <summary>Where pellets go while the object is hidden, as seen from its place.</summary>
    public Vector2 OffScreenPositionOffset { get; init; } = new(0, -240);

    public Vector2 OffScreenControlPointOffset { get; init; } = new(0, 360);

    public int Priority => IsInSight ? OnScreenPriority : OffScreenPriority;

    public BezierPoint BezierPoint
    {
        get
        {
            var unit = Get<UiRoot>().Unit;
            var position = ((UiNode)Object).WindowBounds.Center;
            if (!IsInSight) position += OffScreenPositionOffset * unit;
            var control = IsInSight ? OnScreenControlPointOffset : OffScreenControlPointOffset;
            return new(position, position + control * unit);
        }
    }

    /// <summary>Makes it the target of another item.</summary>
    public void UpdateInventoryItem(InventoryItemData? other)
    {
        if (item is { } old) service?.UnregisterPellet(old, this);
        item = other;
        if (item is { } wanted) service?.RegisterPellet(wanted, this);
    }

    protected override void OnCreated()
    {
        service = Get<IFlyingRewardPelletService>();
        UpdateInventoryItem(item);
    }

    protected override void OnDestroyed() => UpdateInventoryItem(null);
}
