namespace Kestrel.Tidewood.Design.Quests;

/// <summary>One thing to do. What the ids mean depends on the kind of task.</summary>
public sealed record QuestTask
{
    public int TaskId { get; init; }
    public QuestTaskKind Kind { get; init; }

    /// <summary>The recipe, building group, ground … that counts; none = any.</summary>
    public Reference? BalancingId { get; init; }

    /// <summary>The item that counts; none = any.</summary>
    public InventoryItemData? Item { get; init; }

    public int? QuestTaskResourceGroupId { get; init; }
    public long Amount { get; init; } = 1;
}

public enum QuestTaskKind
{
    ReachPlayerLevel,
    HaveExpansions,
    StartProduction,
    CollectProductionFromBuildingGroup,
    FulfillOrder,
    CollectResource,
    EarnResource,
    SpendResource,
    HaveAnyBuilding,
    HaveBuildingOfGroup,
    ConstructBuildingOfGroup,
    HaveBuildingLevelOfGroup,
    GiveResource,
    JoinGuild,
    HaveHappiness,
    FulfillPlaneCrate,
    FulfillShipCrate,
    UnlockResearch,
    ChangePlayerName,
    ClaimGuildProjectReward,
    ChangeIslandName,
    BuyOffer,
    CompleteQuests,
    CompleteDailyQuests,
    CompleteDailyQuestId,
    HelpFulfillOrder,
    BuyDealsForResource,
    SendShips,
    SendPlanes,
    StartProductionInBuildingGroup,
    AutoComplete,
    ActivateRune,
    EarnPlayerTournamentPoints,
    FindItem,
    CatchFish,
    SellFishGroup,
    JoinSocial,
    ReachThreshold,
    GreetNpcs,
    FulfillCustomer,
    HaveBuildingGround,
    SendFullShips,
    CollectSpawnItemFromSystem,
    CollectSpawnItemFromSystemZone,
    TakeSurvey,
    CompleteEventStage,
}
