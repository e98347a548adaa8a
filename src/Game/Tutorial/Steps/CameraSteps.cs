/*
 * Points the game camera at a target, as a step of a guidance. Each step that has a target finds
 * it first and then calls IGameCamera: fixed places go to Focus, mostly through
 * CameraFocusPositionAction, while buildings and residents go to Follow, which is told to stop
 * once the target is reached. When a target is missing, most steps throw the guidance's failure,
 * but for a resident or an island sign the camera just stays as it is.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Guilds.Buildings;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>
/// Sends the camera somewhere, and doesn't wait until it is there. Without lerp values it flies at its usual pace.
/// </summary>
public static class CameraSteps
{
    extension(GuidanceController guidance)
    {
        // Hands zoomLevel on as it is, 0 included, whereas FocusNpcAction turns 0 into null. The
        // steps for island signs, guild projects and world slots end here.
        public void CameraFocusPositionAction(
            Vector3 position, float zoomLevel = 0, ZoomMode zoomMode = ZoomMode.ZoomInAndOut,
            float? movementLerpValue = null, float? zoomLerpValue = null) =>
            guidance.Get<IGameCamera>().Focus(new CameraJumpMode(position, zoomMode, zoomLevel)
            {
                OverwrittenMovementLerpValue = movementLerpValue, OverwrittenZoomLerpValue = zoomLerpValue,
            });

        /// <param name="positionOffsetOverwrite">On the ground (x, z), instead of the building's own.</param>
        /// <param name="zoomLevel">Null = the building's own, or the usual one.</param>
        public void FocusOnBuildingAction(
            Entity building, Vector2? positionOffsetOverwrite = null, float? zoomLevel = null,
            ZoomMode zoomMode = ZoomMode.ZoomInAndOut, float? movementLerpValue = null, float? zoomLerpValue = null)
        {
            var camera = guidance.Get<IGameCamera>();
            // Checked before the camera is told anything, so a building that has gone fails the
            // step and the view doesn't move.
            if (!building.Exists) throw guidance.Failure($"Could not find building entity {building}! {guidance.Name}");
            // The offset lies on the ground: an overwrite of (2, 3) becomes (2, 0, 3), so its Y is
            // the world's z and the height stays 0.
            camera.Follow(new CameraFollowMode(building, zoomMode)
            {
                ShouldStopWhenTargetReached = true,
                CameraFocusPositionOffset = positionOffsetOverwrite is { } offset
                    ? new(offset.X, 0, offset.Y)
                    : FocusSettings.OffsetOf(building),
                OverwrittenTargetZoomLevel = zoomLevel,
                OverwrittenMovementLerpValue = movementLerpValue,
                OverwrittenZoomLerpValue = zoomLerpValue,
            });
        }

        /// <summary>Looks at a resident who stands on the island, and can be befriended.</summary>
        /// <param name="zoomTarget">0 = the resident's own.</param>
        public void FocusNpcAction(Id<NpcType> targetNpcId, float zoomTarget = 0)
        {
            // The filters pass over residents who lack one of the three components, which also
            // makes the Gets below possible.
            var npc = guidance.World.With<Npc>().With<NpcSpawnedWorldCharacter>().With<Friendship>()
                .FirstOrDefault(npc => npc.Get<Npc>().Id == targetNpcId);
            // Neither a missing resident nor one without a figure is a failure: the step does
            // nothing and the guidance goes on.
            if (!npc.Exists || npc.Get<NpcSpawnedWorldCharacter>().SpawnedWorldEntity is not { } figure) return;
            // A negative zoomTarget becomes null just as 0 does.
            guidance.Get<IGameCamera>().Follow(
                figure, ZoomMode.ZoomInAndOut, zoomTarget > 0 ? zoomTarget : null, stopWhenReached: true);
        }

        public void FocusOnIslandSignAction(
            Id<BuildingGroundType> islandId, float zoomLevel = 0, ZoomMode zoomMode = ZoomMode.ZoomInAndOut,
            float? movementLerpValue = null, float? zoomLerpValue = null)
        {
            // Without a sign nothing happens, and no failure is raised.
            if (guidance.FindIslandSign(islandId) is { } sign)
                guidance.CameraFocusPositionAction(
                    sign.Get<WorldPosition>().Value, zoomLevel, zoomMode, movementLerpValue, zoomLerpValue);
        }

        public void FocusOnGuildProjectBuildingAndShowArrowAction(
            float zoomLevel = 0, ZoomMode zoomMode = ZoomMode.ZoomInAndOut, float arrowWorldScale = 1,
            float arrowRotation = 0, Vector3 positionOffset = default)
        {
            // Looked up once for both the camera and the arrow, so both mean the same place. The
            // positionOffset moves the arrow alone.
            var place = guidance.FindOnlyPlace<GuildProjectBuildingTag>()
                ?? throw guidance.Failure("Could not find WorldPosition for GuildProjectBuildingTag!");
            guidance.CameraFocusPositionAction(place, zoomLevel, zoomMode);
            guidance.ShowArrowOnWorldPositionAction(place, positionOffset, arrowWorldScale, arrowRotation);
        }

        /// <summary>Looks at the first ship, with the usual zoom.</summary>
        public void FindFishingBoatAction()
        {
            // A ship without a WorldPosition is passed over, since the next statement reads it by
            // Get. If no ship is left, the step fails.
            var ship = guidance.World.With<FishingShipTag>().With<WorldPosition>().First ?? throw guidance.Failure();
            guidance.Get<IGameCamera>().Focus(ship.Get<WorldPosition>().Value, ZoomMode.ZoomInOnly);
        }

        public void FocusCameraOnWorldSlot(
            Id<WorldSlotType> worldSlotId, float zoomLevel = 35, ZoomMode zoomMode = ZoomMode.ZoomInAndOut,
            float? movementLerpValue = null, float? zoomLerpValue = null)
        {
            // An unknown slot id ends the step here, before the slot's position is read.
            if (!WorldSlot.TryFindWorldSlot(guidance.World, worldSlotId.Value, out var slot))
                throw guidance.Failure($"Could not find world slot with id {worldSlotId.Value}");
            guidance.CameraFocusPositionAction(slot.Position, zoomLevel, zoomMode, movementLerpValue, zoomLerpValue);
        }

        /// <summary>Leaves the map, if the camera is that far out.</summary>
        public void EnsureSeamlessZoomIsNotActiveAction()
        {
            // Without the flag the player's current zoom is left alone.
            if (guidance.Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.SeamlessZoomMode))
                guidance.Get<IGameCamera>().SetZoomToDefault(ZoomMode.ZoomInOnly);
        }
    }
}
