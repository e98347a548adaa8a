using System.Numerics;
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
            float arrowRotation = 0, TutorialPointerType tutorialPointerType = TutorialPointerType.Arrow)
        {
            var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(arrowRotation));
            var pointer = guidance.Get<ITutorialService>().ShowTutorialPointer(
                targetWorldPosition + worldPositionOffset, arrowWorldScale, turn, tutorialPointerType);
            guidance.UndoAtEnd(() => pointer.Destroy());
        }

        public void ShowArrowOnBuildingAction(
            Entity building, Vector3 positionOffset = default, float rotation = 0, float arrowWorldScale = 1,
            TutorialPointerType tutorialPointerType = TutorialPointerType.Arrow)
        {
            if (!building.TryGet<WorldPosition>(out var place))
                throw guidance.Failure($"Could not find building entity {building}!");
            guidance.ShowArrowOnWorldPositionAction(
                place.Value, positionOffset, arrowWorldScale, rotation, tutorialPointerType);
        }

        /// <summary>Points at where a resident stands now, or will stand in a moment.</summary>
        public void ShowArrowOnNpcAction(
            Id<NpcType> targetNpcId, Vector3 worldPositionOffset = default, float arrowWorldScale = 1,
            float arrowRotation = 0, TutorialPointerType tutorialPointerType = TutorialPointerType.Arrow)
        {
            if (guidance.FindOccupiedWorldSlot(targetNpcId) is not { } slotId)
                throw guidance.Failure($"Could not find world slot for npc with id {targetNpcId.Value}");
            if (!WorldSlot.TryFindWorldSlot(guidance.World, slotId, out var slot))
                throw guidance.Failure($"Could not find world slot with id {slotId}");
            guidance.ShowArrowOnWorldPositionAction(
                slot.Position, worldPositionOffset, arrowWorldScale, arrowRotation, tutorialPointerType);
        }

        /// <summary>Nothing is shown for an island that has no sign.</summary>
        public void ShowTutorialPointerOnIslandSignAction(
            Id<BuildingGroundType> islandId, Vector3 positionOffset = default, float rotation = 0,
            float arrowWorldScale = 1, TutorialPointerType tutorialPointerType = TutorialPointerType.Arrow)
        {
            if (guidance.FindIslandSign(islandId) is { } place)
                guidance.ShowArrowOnWorldPositionAction(
                    place, positionOffset, arrowWorldScale, rotation, tutorialPointerType);
        }

        public void RemoveTutorialArrowsAction() => guidance.Get<ITutorialService>().RemoveAllTutorialPointers();

        /// <summary>Null if the resident has nothing to do.</summary>
        int? FindOccupiedWorldSlot(Id<NpcType> npcId)
        {
            foreach (var npc in guidance.World.With<Npc>().With<NpcActiveOccupation>())
                if (npc.Get<Npc>().Id == npcId && npc.Get<NpcActiveOccupation>().ActiveOccupation is
                    { OccupationTicket: not 0 } occupation) return occupation.WorldSlotId;
            return null;
        }
    }
}
