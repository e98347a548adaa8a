/*
 * Sets up the boatyard's room and boat and moves the game camera to one area at a time.
 * FocusBoatyardArea asks TryGetCameraByFocusType for a view worked out from the position of the
 * boat's part, and falls back to the whole room if there is none. BoatSkinHandler owns the part
 * models, keyed by area, and both the camera and the animations find their part through it.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Fishing.Boatyard;

public enum BoatyardFocusType
{
    /// <summary>
    /// FullRoom is 0 and so the default, which makes it the FocusedArea until another is focused.
    /// </summary>
    FullRoom = 0, Engine = 1, Hull = 2, Reel = 3, Tip = 4, Bobber = 5, Lures = 6, Cooler = 7,
}

/// <summary>The boatyard's room in the world, with the camera on one area of the boat.</summary>
sealed class BoatyardBehaviour : SceneObject
{
    /// <summary>
    /// A smaller number is a closer view: the room takes the largest, a single part the smallest.
    /// </summary>
    const float RoomZoom = 24, HullZoom = 17, PartZoom = 10;

    readonly BoatSkinHandler boat = new();

    public BoatyardBehaviour() => Children = [new ModelObject { Key = BoatyardModels.Room }, boat];

    public BoatyardFocusType FocusedArea { get; private set; }

    /// <summary>
    /// An area without a part is logged and replaced by the whole room. The second call can't fall
    /// back again, since FullRoom is known even without a part, and FocusedArea never holds an area
    /// that couldn't be shown.
    /// </summary>
    public void FocusBoatyardArea(BoatyardFocusType area)
    {
        if (!TryGetCameraByFocusType(area, out var camera))
        {
            Log.Warning<BoatyardBehaviour>($"No camera object linked to focus type {area}! Focusing whole room.");
            FocusBoatyardArea(BoatyardFocusType.FullRoom);
            return;
        }
        FocusedArea = area;
        Get<IGameCamera>().Focus(camera);
    }

    /// <summary>
    /// The camera is filled in even when the result is false; it then looks at the boat as a whole
    /// with the zoom of a part.
    /// </summary>
    public bool TryGetCameraByFocusType(BoatyardFocusType area, out CameraJumpMode camera)
    {
        // The lookup stands first so that part is set in either case. It is null for an area
        // without a model, and the boat's own position is used below.
        var isKnown = boat.TryGetPart(area, out var part) || area == BoatyardFocusType.FullRoom;
        var zoom = area switch
        {
            BoatyardFocusType.FullRoom => RoomZoom,
            BoatyardFocusType.Hull => HullZoom,
            _ => PartZoom,
        };

        // The camera looks at the ground: what stands above it is seen further back. The panel takes the right side.
        var place = (part ?? (SceneObject)boat).WorldPosition;
        // Grows with height: a part at height 1.6 gives (1.6 + .4) * .9 = 1.8, one on the ground
        // .36.
        var back = (place.Y + .4f) * .9f;
        // Goes with the zoom, so the shift looks alike at each distance: .55 at zoom 10, 1.32 at
        // 24.
        var right = zoom * .055f;
        // Going back lowers both x and z; going right raises x and lowers z. A part at (5, 1.6, 3)
        // with zoom 10 gives x = 5 - 1.8 + .55 = 3.75 and z = 3 - 1.8 - .55 = .65.
        camera = new(new(place.X - back + right, 0, place.Z - back - right), ZoomTarget: zoom);
        return isKnown;
    }

    public void PlayTimeline(BoatyardFocusType area) => boat.PlayTimeline(area);
}

/// <summary>The boat in its parts. One that has been improved hops for joy.</summary>
sealed class BoatSkinHandler : SceneObject
{
    readonly Dictionary<BoatyardFocusType, ModelObject> parts = [];

    public BoatSkinHandler()
    {
        foreach (var (area, place, _) in BoatyardModels.BoatParts)
            parts[area] = Add(new ModelObject { Key = BoatyardModels.KeyOf(area), Position = place });
    }

    public bool TryGetPart(BoatyardFocusType area, [NotNullWhen(true)] out ModelObject? part) =>
        parts.TryGetValue(area, out part);

    /// <summary>
    /// An area without a part is logged and nothing moves.
    /// </summary>
    public void PlayTimeline(BoatyardFocusType area)
    {
        if (!TryGetPart(area, out var part))
        {
            Log.Warning<BoatSkinHandler>($"No timeline object linked to focus type {area}!");
            return;
        }
        // For the hull the whole boat hops, as the other parts would otherwise stay behind while
        // it moves. Both tweens last .7, so swelling and hop end together.
        Tween.PunchScale(area == BoatyardFocusType.Hull ? this : part, new(.3f), .7f);
        Tween.PunchPosition(area == BoatyardFocusType.Hull ? this : part, new(0, .3f, 0), .7f, elasticity: 0);
    }
}
