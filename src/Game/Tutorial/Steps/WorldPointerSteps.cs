using System.Numerics;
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

        public void RemoveTutorialArrowsAction() => guidance.Get<ITutorialService>().RemoveAllTutorialPointers();
    }
}
