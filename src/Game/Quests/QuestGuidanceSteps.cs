using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>What a guidance or a lesson can do with quests.</summary>
public static class QuestGuidanceSteps
{
    extension(GuidanceController controller)
    {
        /// <summary>As if the player had chosen the quest. Answers whether that went well.</summary>
        public async Task<bool> InteractWithQuestAction(
            int questId, bool shouldOpenQuestDetails, Vector2 pelletDropPosition)
        {
            if (questId < 1)
            {
                Log.Error<GuidanceController>($"Tried interacting with invalid questId {questId}");
                return false;
            }
            try
            {
                await controller.Get<IQuestService>().DefaultQuests
                    .InteractWithQuestAsync(questId, shouldOpenQuestDetails, pelletDropPosition);
                return true;
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                Log.Exception(typeof(GuidanceController), failure);
                return false;
            }
        }

        /// <summary>Hides or shows all residents who stand somewhere, whether they give a quest or not.</summary>
        public void QuestGiverVisibilityNode(bool shouldBeVisible)
        {
            // Also those who are set aside during a visit.
            var figures = controller.Get<Engine.Entities.World>().Everything.With<Npc>().With<UsedWorldSlotId>();
            foreach (var figure in figures) figure.Hide(HideReasons.Guidance, !shouldBeVisible);
        }
    }
}
