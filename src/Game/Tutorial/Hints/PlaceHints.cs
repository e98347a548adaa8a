/*
 * Ties quest hint names to code that leads the player to something on the islands: land for sale,
 * a closed island, a tagged building, an order board or an item lying about. `AddTo` registers the
 * lambdas, and a hint takes its goal from `TargetId` or from the `QuestGuidanceInput` component
 * when it runs. The methods search the world's entities first, then show what they found or fall
 * back to a text or a bare position. `ResourceHints` also calls `ShowOrderBoardAsync`,
 * `ShowIslandAsync` and `FindCollectible`, so a change to them reaches further than the hints
 * registered here.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.LuckyTreats;
using Kestrel.Tidewood.Game.Events.SpawnPoints;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Progression.Runes;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Daily;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.Scenery;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Lessons;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

/// <summary>Fly to what stands or lies on the islands.</summary>
static class PlaceHints
{
    /// <summary>
    /// Finding one of these on the screen is enough for `ShowOrderBoardAsync` to take the orders as
    /// seen. A board whose orders show in another element needs an entry here, or the way to it
    /// doesn't end.
    /// </summary>
    static readonly UiElementType[] OrdersInView =
    [
        UiElementType.OrderSelectionEntryItem, UiElementType.PlaneOrderBoardItem, UiElementType.ShipOrderBoardTimer,
        UiElementType.CustomerOrderItem,
    ];

    public static void AddTo(GameSetup game)
    {
        game.QuestGuidance(Hint.Called("expand", hint => hint.ShowLandForSaleAsync()));
        game.QuestGuidance(Hint.Called("island", hint => hint.ShowIslandAsync(new(hint.TargetId))));
        game.QuestGuidance(Hint.Called("islandName", hint => hint.FindIslandSign(BuildingGroundType.Home) is { } sign
            && hint.IsFeatureUnlockedCondition(FeatureUnlockType.IslandNames)
                ? hint.ShowThingAsync(sign)
                : hint.TellLevelAsync(FeatureUnlockType.IslandNames)));
        game.QuestGuidance(Hint.Called("shrine", hint =>
            hint.ShowPlaceAsync(FeatureUnlockType.Shrine, hint.World.With<ShrineBuildingTag>())));
        game.QuestGuidance(Hint.Called("dailyQuests", hint =>
            hint.ShowPlaceAsync(FeatureUnlockType.DailyQuests, hint.World.With<DailyQuestEntityTag>())));
        // The unlock id comes from the treat service when the hint runs, not at registration.
        game.QuestGuidance(Hint.Called("doghouse", hint => hint.ShowPlaceAsync(
            hint.Get<ILuckyTreatService>().DoghouseUnlockAsset.Id, hint.World.With<DoghouseTag>())));
        game.QuestGuidance(Hint.Called("collectibles", hint => hint.ShowCollectibleAsync()));
        game.QuestGuidance(Hint.Called("find", ShowLostThingAsync));
        // One hint per board, under the board's own name. `board` is a fresh variable in each
        // round, so each lambda keeps its own.
        foreach (var board in game.Options.Design.OrderboardSlots)
            game.QuestGuidance(Hint.Called(board.Name, hint => hint.ShowOrderBoardAsync(board)));
    }

    extension(GuidanceController hint)
    {
        /// <summary>Points at a stall or a harbour until the player looks at the orders there.</summary>
        public async Task<bool> ShowOrderBoardAsync(OrderboardSlotType board)
        {
            // A board without a `FeatureUnlockId` skips this check and counts as open.
            if (board.FeatureUnlockId is { } feature && !hint.IsFeatureUnlockedCondition(feature))
                return await hint.TellLevelAsync(feature);
            var site = hint.FindOrderBoard(board.Id);
            // The way ends once orders are in view and the wish button is gone. While that button
            // is there, seeing the orders is not enough.
            if (site.Exists)
                return await hint.ShowWayAsync(
                    until: () => OrdersInView.Any(type => hint.Control(type).IsThere) && !FindWish().IsThere,
                    FindWish, () => site);
            // No entity stands for this board, so its place comes from the design: the slot of its
            // first table gives a position to fly to. A board without a table has no place to
            // show, and the answer is false.
            if (board.PlaceOf(0) is not { } table) return false;
            var place = hint.Design.WorldSlots[table.SlotId].Position.ToVector3();
            // The arrow waits for the camera. If the flight doesn't succeed, no arrow is set.
            if (!await hint.Get<IGameCamera>().FocusAsync(place)) return false;
            await hint.Get<IGuidanceService>().ShowGuidanceArrowAtPositionAsync(place);
            return true;

            // What customers want is asked for in gems right beside the way to it. Nobody needs that who can serve one.
            Signpost FindWish() => board.Id == OrderboardSlotType.Customers
                && !hint.Get<IOrderBoardService>().CanBeAnyOrderFulfilled(board.Id.Value)
                    ? hint.Control(UiElementType.CustomerGuidanceButton)
                    : default;
        }

        /// <summary>The lock of a closed island says what opens it.</summary>
        public async Task<bool> ShowIslandAsync(Id<BuildingGroundType> island)
        {
            // The padlock comes before the sign, because its text says what opens the island. An
            // island with neither gets the event text.
            var padlock = hint.World.With<IslandLocked>().With<WorldPosition>()
                .FirstOrDefault(each => each.Get<IslandLocked>().BuildingGroundId == island);
            if (padlock.Exists) return await hint.ShowThingAsync(padlock);
            if (hint.FindIslandSign(island) is { } sign) return await hint.ShowThingAsync(sign);
            return hint.Tell("locks.event");
        }

        /// <summary>Something that lies on the islands. It doesn't exist if there is none such.</summary>
        public Entity FindCollectible(Func<SpawnSystemPointEntityIdentifier, SpawnSystemContainerType, bool> isWanted)
        {
            // Joins three sources: the lying entity gives the ids of its system, zone and spawn
            // point, the spawn definitions give the slot for them, and the slot names the
            // container that `isWanted` judges.
            var systems = hint.Get<ISpawnSystemDefinitionService>();
            return hint.World.With<SpawnSystemInteractableItemTag>().With<WorldPosition>().FirstOrDefault(lying =>
            {
                var id = SpawnSystemPointEntityIdentifier.Of(lying);
                systems.TryGetSpawnZones(new(id.SpawnSystemId), out var zones);
                // `?.` skips the rest of the chain when the zone is unknown, so `slot` is null
                // both for a missing zone and for a missing point.
                var slot = zones.FirstOrDefault(zone => zone.ZoneId == id.ZoneId)?.Slot
                    .FirstOrDefault(slot => slot.SpawnPointId == id.SpawnPointId);
                // Without a slot, id 0 is looked up. `isWanted` runs only for a container that the
                // design knows, so callers needn't check it for null.
                return hint.Design.SpawnSystemContainers.Find(new(slot?.ContainerId ?? 0)) is { } holder
                    && isWanted(id, holder);
            });
        }

        async Task<bool> ShowLandForSaleAsync()
        {
            // 0 means that the quest names no island, and the home island stands in.
            var island = hint.TargetId == 0 ? BuildingGroundType.Home : new Id<BuildingGroundType>(hint.TargetId);
            // Asked first, because the sign's position below is that of the next expansion, which
            // needs one to be left.
            if (!hint.Get<IBuildingGroundService>().TryGetNextExpansionRecommendation(island, out _, out _))
                return hint.Tell("hints.noLand");
            return await hint.ShowThingAsync(hint.GetNextExpansionUnlockPositionAction(island).Sign);
        }

        /// <summary>Of the quest's own zone, if it names one.</summary>
        async Task<bool> ShowCollectibleAsync()
        {
            var quest = hint.GetOrAddComponent<QuestGuidanceInput>().QuestId;
            // The zone comes from the quest's task that has the same target. An unknown quest, no
            // such task or a task without a zone gives 0, which means anywhere.
            var zone = hint.Design.Quests.Find(new(quest))?.Task
                .FirstOrDefault(task => task.BalancingId?.Id == hint.TargetId)?.Zone ?? 0;
            // Target and zone each narrow the search unless they are 0. Target 7 with zone 3 takes
            // items of spawn system 7 in zone 3; target 7 with zone 0 takes those of system 7 in
            // whatever zone.
            var lying = hint.FindCollectible((id, _) =>
                (hint.TargetId == 0 || id.SpawnSystemId == hint.TargetId) && (zone == 0 || id.ZoneId == zone));
            return lying.Exists ? await hint.ShowThingAsync(lying) : hint.Tell("hints.notNow");
        }
    }

    static async Task<bool> ShowLostThingAsync(GuidanceController hint)
    {
        var quest = hint.GetOrAddComponent<QuestGuidanceInput>().QuestId;
        // Matches by quest alone, so `TargetId` has no say here. Of several things for one quest,
        // the first is shown.
        var lying = hint.World.With<QuestTaskVisual>().With<WorldPosition>()
            .FirstOrDefault(each => each.Get<QuestTaskVisual>().QuestId.QuestId == quest);
        return lying.Exists ? await hint.ShowThingAsync(lying) : hint.Tell("hints.notNow");
    }
}
