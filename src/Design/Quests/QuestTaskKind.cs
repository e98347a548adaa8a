/*
 * Sorts quest tasks by what they ask for and tells, for a kind, where its subject is found,
 * whether it must have one and whether earlier deeds count. The answers come from the kind alone,
 * which tasks carry in QuestGoal.Kind, without design data or player state. The sets overlap but
 * differ: CollectResource has a list yet may go without a subject, while GiveResource may not.
 */
using static Kestrel.Tidewood.Design.Quests.QuestTaskKind;

namespace Kestrel.Tidewood.Design.Quests;

/// <summary>
/// Numbers follow the order, so a member put in the middle shifts all after it. The first is the
/// default: a QuestTask whose Goal isn't set has kind ReachPlayerLevel and amount 0.
/// </summary>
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
    /// <summary>
    /// Progress is a set of bits, not a count. The visuals of the QuestTaskConfig it names set the
    /// target: 3 things give (1 &lt;&lt; 3) - 1 = 7, and a value of 5 still lacks the middle bit.
    /// </summary>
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
    CompleteCruiseMissions,
}

public static class QuestTaskKinds
{
    /// <summary>Stands for all lists whose records are items.</summary>
    public const string Items = "items";

    /// <summary>
    /// A new kind gets null, false and false here without a compile error, so add it wherever it
    /// belongs. What NeedsSubject names must have a list in SubjectList too.
    /// </summary>
    extension(QuestTaskKind kind)
    {
        /// <summary>The list in which the subject of such a task is found; null if it takes none.</summary>
        public string? SubjectList => kind switch
        {
            CollectResource or EarnResource or SpendResource or GiveResource or HaveHappiness
                or BuyDealsForResource => Items,
            HaveExpansions or HaveAnyBuilding or HaveBuildingGround => "buildingGrounds",
            CollectProductionFromBuildingGroup or StartProductionInBuildingGroup or HaveBuildingOfGroup
                or HaveBuildingLevelOfGroup or ConstructBuildingOfGroup => "buildingGroups",
            StartProduction => "recipes",
            FulfillOrder or FulfillCustomer => "orderboardSlots",
            UnlockResearch => "researches",
            ActivateRune => "runes",
            BuyOffer => "offers",
            CompleteQuests => "quests",
            CompleteDailyQuestId => "dailyQuests",
            FindItem => "questTaskConfigs",
            CatchFish => "fishables",
            SellFishGroup => "fishableGroups",
            ReachThreshold => "thresholdEvents",
            GreetNpcs => "npcs",
            CollectSpawnItemFromSystem or CollectSpawnItemFromSystemZone => "spawnSystemDefinitions",
            _ => null,
        };

        /// <summary>Whether it makes no sense for just anything.</summary>
        public bool NeedsSubject => kind is GiveResource or HaveHappiness or HaveExpansions or HaveAnyBuilding
            or HaveBuildingGround or HaveBuildingOfGroup or HaveBuildingLevelOfGroup or ConstructBuildingOfGroup
            or CollectProductionFromBuildingGroup or StartProductionInBuildingGroup or CompleteDailyQuestId
            or FindItem or CollectSpawnItemFromSystemZone;

        /// <summary>Old deeds count for these. The others count from the start of their quest.</summary>
        public bool IsReadFromState => kind is ReachPlayerLevel or HaveExpansions or HaveAnyBuilding
            or HaveBuildingOfGroup or HaveBuildingLevelOfGroup or JoinGuild or HaveHappiness or CompleteQuests
            or AutoComplete or ReachThreshold or HaveBuildingGround or ChangePlayerName or ChangeIslandName
            or TakeSurvey;
    }
}
