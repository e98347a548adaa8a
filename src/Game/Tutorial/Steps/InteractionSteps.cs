using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Events.LuckyTreats;
using Kestrel.Tidewood.Game.Guilds.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.NameSigns;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Quests.Givers;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Presentation;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>
/// Keeps taps from things of the world, until the guidance ends or frees them. What appears later isn't blocked: a step
/// that shall cover it runs again. What a step exempts is free after it.
/// </summary>
public static class InteractionSteps
{
    extension(GuidanceController guidance)
    {
        /// <summary>Also blocks every sign that stands for something else.</summary>
        public void BlockBuildingInteractions(Entity exemptedBuilding = default)
        {
            foreach (var building in guidance.PrepareInteractions().With<Building>())
                building.Block(building != exemptedBuilding);
            guidance.BlockIndicators();
        }

        public void BlockExpansionInteractions(Entity exemptedExpansionSign = default)
        {
            foreach (var sign in guidance.PrepareInteractions().With<BuyableExpansionSignTag>())
                sign.Block(sign != exemptedExpansionSign);
        }

        /// <param name="exemptedIslandId">The feature that opens the island.</param>
        public void BlockLockedIslandInteractions(Id<FeatureUnlockType> exemptedIslandId = default)
        {
            foreach (var island in guidance.PrepareInteractions().With<IslandLocked>())
                island.Block(island.Get<IslandLocked>().FeatureId != exemptedIslandId);
        }

        /// <summary>Blocks all residents who do something, but for those who give this quest, and every sign.</summary>
        public void BlockQuestGiverInteractions(Id<StoryQuestType> exemptedQuestId = default)
        {
            var things = guidance.PrepareInteractions();
            var exempted = things.With<QuestGiver>().With<QuestGiverOccupationTicket>()
                .Where(giver => giver.Get<QuestGiver>().QuestId == exemptedQuestId.Value)
                .Select(giver => giver.Get<QuestGiverOccupationTicket>().Value).ToHashSet();
            foreach (var npc in things.With<NpcActiveOccupation>().With<NpcSpawnedWorldCharacter>())
            {
                var occupation = npc.Get<NpcActiveOccupation>().ActiveOccupation;
                npc.Block(occupation.OccupationType != NpcOccupationType.QuestGiver
                    || !exempted.Contains(occupation.OccupationTicket));
            }
            guidance.BlockIndicators();
        }

        /// <summary>Blocks the figures of all residents.</summary>
        public void BlockNpcInteractions() =>
            guidance.PrepareInteractions().With<Npc>().With<UsedWorldSlotId>().Block();

        public void BlockDoghouseInteraction() => guidance.PrepareInteractions().With<DoghouseTag>().Block();

        public void BlockTutorialPointerInteractions() =>
            guidance.PrepareInteractions().With<TutorialArrowTag>().Block();

        public void BlockGuildLighthouseInteractions(bool block = true) =>
            guidance.PrepareInteractions().With<GuildLighthouseTag>().Block(block);

        public void BlockUnblockIslandSignInteractions(Id<BuildingGroundType> islandId, bool block = false)
        {
            foreach (var sign in guidance.PrepareInteractions().With<IslandNameSignTag>())
                if (sign.Get<IslandNameSignTag>().Ground == islandId) sign.Block(block);
        }

        /// <summary>Blocks all order boards but one. The planes and all crates are blocked in any case.</summary>
        public void BlockOrUnblockAirportBuildingInteractionsAction(
            OrderboardSlotType planeOrderBoard, bool block = false, OrderboardSlotType? exemptOrderBoard = null)
        {
            var things = guidance.PrepareInteractions();
            foreach (var board in things.With<OrderBoardBuildingTag>())
                board.Block(block && board.Get<OrderBoardBuildingTag>().Board != exemptOrderBoard?.Id);
            // The airfield itself stands for no single order.
            foreach (var thing in things.With<OrderBoardIdentifiers>())
                if (thing.Get<OrderBoardIdentifiers>() is { OrderId: not 0, OrderPositionId: 0 } plane
                    && plane.OrderBoardId == planeOrderBoard.Id.Value) thing.Block(block);
            things.With<OrderBoardPositionVisualizerTag>().Block(block);
        }

        public void UnblockInteractions() => guidance.Get<Engine.Entities.World>().UnblockInteractions();

        /// <summary>The signs over residents belong to their figures, which go by the resident.</summary>
        void BlockIndicators() => guidance.PrepareInteractions().With<InteractionForward>().Without<Npc>().Block();

        /// <summary>Also what is hidden right now: it may come back before the guidance ends.</summary>
        Query PrepareInteractions()
        {
            var world = guidance.Get<Engine.Entities.World>();
            guidance.UndoAtEnd(world.UnblockInteractions);
            return world.Everything;
        }
    }

    internal static void UnblockInteractions(this Engine.Entities.World world) =>
        world.Everything.With<IgnoreInteractionBecauseOfTutorialTag>().Block(false);

    static void Block(this Query things, bool isBlocked = true)
    {
        foreach (var thing in things) thing.Block(isBlocked);
    }

    static void Block(this Entity thing, bool isBlocked)
    {
        if (isBlocked) thing.Set<IgnoreInteractionBecauseOfTutorialTag>();
        else thing.Remove<IgnoreInteractionBecauseOfTutorialTag>();
    }
}
