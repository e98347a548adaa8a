/*
 * Works out a first level by a switch on the kind of task, which hands on to overloads of Of for
 * features, grounds, groups, recipes and order boards, down to the MinPlayerLevel of their
 * requirements. Where several things must hold together, the highest of their levels counts; where
 * one of several will do, Lowest takes the least. A result of 1 means that no limit is known here,
 * and Never that no way was found.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using static Kestrel.Tidewood.Design.Quests.QuestTaskKind;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Tells the first player level at which a task can be done.</summary>
sealed class QuestTaskLevels(DesignData design)
{
    /// <summary>
    /// As the largest int it needs no special care when levels are combined: the maximum of 5 and
    /// Never is Never, as one need can't be met, while the minimum is 5, as another way is open.
    /// </summary>
    public const int Never = int.MaxValue;

    int TopLevel => design.PlayerLevels.Max(level => level.Level);

    /// <summary>
    /// A kind without an arm of its own counts as possible from level 1. Where a task names no
    /// subject, several arms compare each candidate's id with itself, so that all of them pass and
    /// the easiest decides. ReachPlayerLevel gives 1 because the level is the goal and not a
    /// condition, as long as such a level exists. The amount is a number of buildings for
    /// HaveBuildingOfGroup, but a building level for HaveBuildingLevelOfGroup.
    /// </summary>
    public int Of(QuestTask task) => task.Kind switch
    {
        ReachPlayerLevel => task.Amount <= TopLevel ? 1 : Never,
        HaveExpansions => Of(task.Subject(design.BuildingGrounds)!, task.Amount),
        HaveAnyBuilding or HaveBuildingGround => Of(task.Subject(design.BuildingGrounds)),
        HaveHappiness => Lowest(design.BuildingGrounds.Where(ground => ground.Happiness == task.Item)
            .Select(ground => Of(ground))),
        StartProduction => task.Subject(design.Recipes) is { } recipe ? Of(recipe) : 1,
        CollectProductionFromBuildingGroup or StartProductionInBuildingGroup =>
            Lowest(design.Recipes.Where(recipe => recipe.BuildingGroupId.Value == task.BalancingId?.Id
                && !(recipe.HasConstantProduction && task.Kind == StartProductionInBuildingGroup)).Select(Of)),
        HaveBuildingOfGroup or ConstructBuildingOfGroup => Of(task.Subject(design.BuildingGroups)!, 1, task.Amount),
        HaveBuildingLevelOfGroup => Of(task.Subject(design.BuildingGroups)!, task.Amount, 1),
        CollectResource => task.Item is { } product ? ToMake(product) : 1,
        EarnResource or SpendResource or GiveResource => task.Item is { } item ? ToGet(item) : 1,
        FulfillOrder => task.Subject(design.OrderboardSlots) is { } board ? Of(board) : Of(OrderBoardKind.Market),
        FulfillShipCrate or SendShips or SendFullShips => Of(OrderBoardKind.Ship),
        FulfillPlaneCrate or SendPlanes => Of(OrderBoardKind.Plane),
        FulfillCustomer => Of(OrderBoardKind.TouristIsland),
        UnlockResearch => Math.Max(Of(FeatureUnlockType.Research), Of(task.Subject(design.Researches)?.Requirements)),
        ActivateRune => Of(FeatureUnlockType.Shrine),
        ChangeIslandName => Of(FeatureUnlockType.IslandNames),
        JoinGuild or HelpFulfillOrder => Of(FeatureUnlockType.Guild),
        ClaimGuildProjectReward => Of(FeatureUnlockType.GuildProjects),
        CompleteQuests when task.BalancingId is not { List: QuestLists.Daily } =>
            task.BalancingId is not { } named ? 1 : design.FindQuest(named) switch
            {
                null => Never,
                StoryQuestType quest => quest.MinPlayerLevel,
                _ => 1,
            },
        CompleteQuests or CompleteDailyQuests or CompleteDailyQuestId =>
            Math.Max(Of(FeatureUnlockType.DailyQuests), Of(task.Subject(design.DailyQuests)?.Requirements)),
        CatchFish => ToCatch(fish => fish.Id.Value == (task.BalancingId?.Id ?? fish.Id.Value)),
        SellFishGroup => ToCatch(fish => task.BalancingId is not { } group || fish.FishGroupId?.Value == group.Id),
        GreetNpcs => Lowest(design.Npcs
            .Where(npc => npc.HasFriendshipLevels && npc.Id.Value == (task.BalancingId?.Id ?? npc.Id.Value))
            .Select(npc => Math.Max(Of(npc), Of(design.FeatureUnlocks.FirstOrDefault(IsFriendship)?.Requirements)))),
        ReachThreshold => Lowest(design.Events
            .Where(type =>
                type.ThresholdEventId is { } ladder && ladder.Value == (task.BalancingId?.Id ?? ladder.Value))
            .Select(type => Of(type.Requirements))),
        CollectSpawnItemFromSystem or CollectSpawnItemFromSystemZone => Lowest(design.SpawnSystemDefinitions
            .Where(system => system.Id.Value == (task.BalancingId?.Id ?? system.Id.Value))
            .Where(system => task.Kind == CollectSpawnItemFromSystem
                || system.SpawnerZones.Any(zone => zone.ZoneId == task.Zone))
            .Select(system => Math.Max(Of(system.Requirements), Of(design.Events.Find(system.EventId)?.Requirements)))),
        EarnPlayerTournamentPoints => Lowest(design.Events
            .Where(type => design.TournamentOf(type)?.Kind == TournamentKind.Player)
            .Select(type => Of(type.Requirements))),
        CompleteCruiseMissions => Lowest(design.CruiseShipMissions.Select(mission => Of(mission.Requirements))),
        CompleteEventStage => Never,
        _ => 1,
    };

    /// <summary>
    /// No feature means that nothing has to be unlocked, so 1. A feature that is named but not
    /// found can't be unlocked, so Never.
    /// </summary>
    public int Of(Id<FeatureUnlockType>? feature) =>
        feature is null ? 1 : design.FeatureUnlocks.Find(feature) is { } known ? Of(known.Requirements) : Never;

    /// <summary>
    /// All requirements must be met, so the highest level counts; an empty list gives 1.
    /// </summary>
    public static int Of(NpcType npc) => npc.Requirements.Select(Of).DefaultIfEmpty(1).Max();

    public static int Of(Requirements? requirements) => requirements?.MinPlayerLevel ?? 1;

    /// <summary>
    /// The feature is known by its name alone. If none bears it, its requirements read as null and
    /// set no limit.
    /// </summary>
    static bool IsFriendship(FeatureUnlockType feature) => feature.Name == "friendship";

    /// <summary>
    /// Min would throw on an empty sequence, so having no way at all becomes Never.
    /// </summary>
    static int Lowest(IEnumerable<int> levels) => levels.DefaultIfEmpty(Never).Min();

    int Of(BuildingGroundType? ground) => Of(ground?.UnlockFeatureId);

    /// <summary>
    /// Expansions come in their listed order, so those before the last one wanted count too. With a
    /// ground open at level 6 and expansions that need 4 and 9, one expansion gives 6 and two give
    /// 9. Appending the ground also keeps Max from an empty sequence.
    /// </summary>
    int Of(BuildingGroundType ground, int expansions) => expansions > ground.Expansion.Count
        ? Never
        : ground.Expansion.Take(expansions).SelectMany(each => each.Requirements).Select(Of).Append(Of(ground)).Max();

    int Of(OrderBoardKind kind) =>
        Lowest(design.OrderboardSlots.Where(board => board.OrderBoardType == kind).Select(Of));

    /// <summary>
    /// A board that belongs to an event also waits for that event; for one without an event, the
    /// missing requirements give 1.
    /// </summary>
    int Of(OrderboardSlotType board) => Math.Max(Of(board.FeatureUnlockId), Of(design.Events
        .FirstOrDefault(host => host.EventOrderboardsMetaData?.OrderboardId == board.Id)?.Requirements));

    int Of(RecipeType recipe) =>
        Math.Max(
            Of(recipe.Requirements), Of(design.BuildingGroups[recipe.BuildingGroupId], recipe.MinBuildingLevel, 1));

    /// <summary>When the player may have so many buildings of a group, and one of that level.</summary>
    int Of(BuildingGroupType group, int buildingLevel, int count)
    {
        var levels = design.Levels.Of(group.Id).Take(buildingLevel).ToList();
        // The group has no such level, or its very first building is premium, which is not counted
        // as a way to do a task.
        if (levels.Count < buildingLevel || levels[0].IsPremium) return Never;
        // Lower levels are built first, so each one counts and not just the last: building levels
        // that need 3, 7 and 5 give 7.
        var first = levels.Max(building => Math.Max(
            Of(building.ConstructionStates.Requirements), Of(design.BuildingGrounds.Find(building.IslandTypeId))));
        // The number of buildings allowed depends on the player level, so each level is tried in
        // turn. If first is 5 and a second building is allowed from level 8, a count of 2 gives 8.
        // When first lies above TopLevel, no level is left and the result is Never.
        return Lowest(
            Enumerable.Range(1, TopLevel).Where(level => level >= first && !(group.GetMaxAmount(level) < count)));
    }

    int ToMake(InventoryItemData item) =>
        Lowest(design.Recipes.Where(recipe => recipe.Reward.Any(product => product.Item == item)).Select(Of));

    /// <summary>
    /// Goods are traced to the recipes that make them and silver to fishing; any other item is
    /// taken as within reach from level 1.
    /// </summary>
    int ToGet(InventoryItemData item) =>
        item.Group == InventoryGroupType.Goods ? ToMake(item)
        : item == design.Constants.Fishing.Silver ? Of(FeatureUnlockType.Fishing)
        : 1;

    /// <summary>Further waters are opened in the boatyard.</summary>
    int ToCatch(Func<FishableType, bool> isWanted) => Lowest(
        from fish in design.Fishables.Where(isWanted)
        from point in design.FishingSpawnPoints
        where design.LivesAt(fish.Id, point)
        select Of(point.IsDefault ? FeatureUnlockType.Fishing : FeatureUnlockType.Boatyard));
}
