using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Scenery;

/// <summary>Leads the camera out to the ship.</summary>
static class CruiseShipGuidance
{
    const float Zoom = 64;

    /// <summary>"Show me" for quests that ask for missions. Between two cruises it points at the kiosk.</summary>
    public static readonly Guidance ShowShip = new("cruiseShip", async guidance =>
    {
        var isHere = guidance.Get<ICruiseShipService>().IsCruiseShipEventActive;
        var place = PlaceOf(guidance, isHere ? WorldSlotType.CruiseShip : WorldSlotType.CruiseTournament);
        if (!await guidance.Get<IGameCamera>().FocusAsync(place, ZoomMode.ZoomInAndOut, Zoom)) return false;
        await guidance.Get<IGuidanceService>().ShowGuidanceArrowAtPositionAsync(
            place, rotation: 0, offset: new(0, 4, 0));
        return true;
    });

    /// <summary>For the intro. Most cruises begin while nobody looks, so the ship comes in once more.</summary>
    public static readonly Guidance ShowArrival = new("cruise ship arrival", guidance =>
    {
        var world = guidance.Get<Engine.Entities.World>();
        foreach (var ship in world.With<CruiseShipTag>().With<SpawnedView>().Without<IgnoreInteractionTag>())
            CruiseShipView.Of(ship).Sail(isArriving: true, isAnimated: true);
        return guidance.Get<IGameCamera>()
            .FocusAsync(PlaceOf(guidance, WorldSlotType.CruiseShip), ZoomMode.ZoomInAndOut, Zoom);
    });

    static Vector3 PlaceOf(GuidanceController guidance, Id<WorldSlotType> slot) =>
        guidance.Get<IBalancingDataService>().Current.WorldSlots[slot].Position.ToVector3();
}
