/*
 * Sets pointers at places in the world for a guidance. Each step that shows one works out a
 * position, from a vector, a building, a world slot or an island sign, adds the offset and passes
 * it to Point, which creates the pointer entity and registers its destruction. Where there is
 * something to click, the step then puts a TutorialPointerTarget on the returned entity. Positions
 * and users of slots are read once, at the call. A missing building, resident or slot throws a
 * failure, while a missing sign only means no pointer.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Presentation;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Arrows and hands that point at places of the world. They end with the guidance at the latest.</summary>
public static class WorldPointerSteps
{
    extension(GuidanceController guidance)
    {
        /// <param name="arrowRotation">In degrees; at 0 the arrow points down.</param>
        public void ShowArrowOnWorldPositionAction(
            Vector3 targetWorldPosition, Vector3 worldPositionOffset = default, float arrowWorldScale = 1,
            float arrowRotation = 0, TutorialPointerType tutorialPointerType = TutorialPointerType.Arrow) =>
            guidance.Point(
                targetWorldPosition + worldPositionOffset, arrowWorldScale, arrowRotation, tutorialPointerType);

        public void ShowArrowOnBuildingAction(
            Entity building, Vector3 positionOffset = default, float rotation = 0, float arrowWorldScale = 1,
            TutorialPointerType tutorialPointerType = TutorialPointerType.Arrow)
        {
            // Asks for a position and not for the building as such, so an entity that exists but
            // has no WorldPosition fails here too.
            if (!building.TryGet<WorldPosition>(out var place))
                throw guidance.Failure($"Could not find building entity {building}!");
            guidance.Point(place.Value + positionOffset, arrowWorldScale, rotation, tutorialPointerType)
                .Set(new TutorialPointerTarget(building));
        }

        /// <summary>Points at where a resident stands now, or will stand in a moment.</summary>
        public void ShowArrowOnNpcAction(
            Id<NpcType> targetNpcId, Vector3 worldPositionOffset = default, float arrowWorldScale = 1,
            float arrowRotation = 0, TutorialPointerType tutorialPointerType = TutorialPointerType.Arrow)
        {
            if (guidance.FindOccupiedNpc(targetNpcId) is not { } npc)
                throw guidance.Failure($"Could not find world slot for npc with id {targetNpcId.Value}");
            // The place is that of the slot the occupation names, not of the resident, who may
            // still be on the way. The click target below is the resident all the same.
            var slot = guidance.FindWorldSlot(npc.Get<NpcActiveOccupation>().ActiveOccupation.WorldSlotId);
            guidance.Point(slot.Get<WorldSlot>().Position + worldPositionOffset, arrowWorldScale, arrowRotation,
                tutorialPointerType).Set(new TutorialPointerTarget(npc));
        }

        /// <summary>A click on the pointer counts for whatever stands there.</summary>
        public void ShowArrowOnWorldSlot(
            Id<WorldSlotType> worldSlotId, Vector3 worldPositionOffset = default, float arrowWorldScale = 1,
            float arrowRotation = 0, TutorialPointerType tutorialPointerType = TutorialPointerType.Arrow)
        {
            var slot = guidance.FindWorldSlot(worldSlotId.Value);
            var pointer = guidance.Point(slot.Get<WorldSlot>().Position + worldPositionOffset, arrowWorldScale,
                arrowRotation, tutorialPointerType);
            // An empty slot gets a pointer without a target. The user is read only now, so
            // somebody who takes the slot later isn't made the target here.
            if (slot.Get<WorldSlotUsage>().Usage is { } user) pointer.Set(new TutorialPointerTarget(user));
        }

        /// <summary>Nothing is shown for an island that has no sign.</summary>
        public void ShowTutorialPointerOnIslandSignAction(
            Id<BuildingGroundType> islandId, Vector3 positionOffset = default, float rotation = 0,
            float arrowWorldScale = 1, TutorialPointerType tutorialPointerType = TutorialPointerType.Arrow)
        {
            if (guidance.FindIslandSign(islandId) is not { } sign) return;
            var place = sign.Get<WorldPosition>().Value + positionOffset;
            guidance.Point(place, arrowWorldScale, rotation, tutorialPointerType).Set(new TutorialPointerTarget(sign));
        }

        // Not limited to the pointers of this guidance. The undo of each one from Point still runs
        // at the end, so Destroy has to bear a pointer that is already gone.
        public void RemoveTutorialArrowsAction() => guidance.Get<ITutorialService>().RemoveAllTutorialPointers();

        /// <summary>With a target, a click on the pointer counts for that.</summary>
        Entity Point(Vector3 place, float scale, float rotation, TutorialPointerType type)
        {
            // Turns about the Z axis. An arrowRotation of 90 becomes about 1.571 radians and the
            // quaternion (0, 0, 0.707, 0.707); 0 gives the identity.
            var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(rotation));
            var pointer = guidance.Get<ITutorialService>().ShowTutorialPointer(place, scale, turn, type);
            // Each pointer has an undo of its own, so several from one guidance are all destroyed
            // at its end.
            guidance.UndoAtEnd(() => pointer.Destroy());
            return pointer;
        }

        // The compiler fills in step with the name of the calling method, so a failure names
        // ShowArrowOnWorldSlot, for example, and not this helper.
        Entity FindWorldSlot(int id, [CallerMemberName] string step = "")
        {
            // Slots without a WorldSlotUsage are passed over, which is why ShowArrowOnWorldSlot
            // can read the usage without asking first. The first slot with the id wins.
            foreach (var slot in guidance.World.With<WorldSlot>().With<WorldSlotUsage>())
                if (slot.Get<WorldSlot>().Id == id) return slot;
            throw guidance.Failure($"Could not find world slot with id {id}", step);
        }

        /// <summary>Null if the resident has nothing to do.</summary>
        Entity? FindOccupiedNpc(Id<NpcType> npcId)
        {
            // An OccupationTicket of 0 counts as having nothing to do, and the search goes on.
            // Whoever is returned has an NpcActiveOccupation, which ShowArrowOnNpcAction reads
            // unasked.
            foreach (var npc in guidance.World.With<Npc>().With<NpcActiveOccupation>())
                if (npc.Get<Npc>().Id == npcId && npc.Get<NpcActiveOccupation>().ActiveOccupation.OccupationTicket != 0)
                    return npc;
            return null;
        }
    }
}
