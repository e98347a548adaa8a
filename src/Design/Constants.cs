using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Profile;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design;

/// <summary>Numbers that hold everywhere. Times are seconds.</summary>
public sealed record Constants
{
    public int IslandNameLengthMin { get; init; } = 3;
    public int IslandNameLengthMax { get; init; } = 20;
    public int PlayerNameLengthMin { get; init; } = 3;
    public int PlayerNameLengthMax { get; init; } = 16;
    public string RegExPlayerNameFull { get; init; } = "";
    public string RegExIslandNameFull { get; init; } = "";
    public DefaultProfileConfig DefaultProfile { get; init; } = new();
    public GameDesignGameplaySettings Gameplay { get; init; } = new();

    /// <summary>What a skipped minute costs.</summary>
    public double TimeSkipFactor { get; init; }

    /// <summary>Its info dialog describes a research instead of itself.</summary>
    public Id<BuildingType>? ResearchBuilding { get; init; }

    public int MaxFreeSkipPlayerLevel { get; init; }

    /// <summary>How often a player may end a wait for free, ever.</summary>
    public int MaxFreeSkips { get; init; }

    /// <summary>After midnight.</summary>
    public int DailyQuestUTCResetTimeOffset { get; init; }

    public int RuneSlotLimit { get; init; }

    /// <summary>Attached to the first letter.</summary>
    public IReadOnlyList<ItemTransaction> WelcomeGift { get; init; } = [];

    /// <summary>Attached to the letters at Christmas and New Year.</summary>
    public IReadOnlyList<ItemTransaction> HolidayGift { get; init; } = [];
    public int GuildLeaderInactivityWithCoLeader { get; init; }
    public int GuildLeaderInactivityWithoutCoLeader { get; init; }
    public int GuildLeaderCandidateActivity { get; init; }
    public int InvitationLive { get; init; }
    public int MaxGuildInvitations { get; init; }
    public int FishingMaxSlotAmount { get; init; }
    public FishingConstants Fishing { get; init; } = new();
    public int FriendshipPeriodDuration { get; init; }
    public int MaxSpawnNPCperPeriod { get; init; }
    public int CruiseShipFilterByLastLoginTimer { get; init; }
    public int CruiseShipMissionCooldown { get; init; }
    public int CruiseShipMissionRollOutLimitPerPlayer { get; init; }
    public int CruiseTournamentExtraMissionCost { get; init; }
    public int CruiseTournamentMissionDiscardTimer { get; init; }
    public int CruiseTournamentMissionDiscardTimerMax { get; init; }
    public int CruiseTournamentExtraMission { get; init; }
    public LuckyTreatConstants LuckyTreats { get; init; } = new();
    public double LuckyTreatDoubleRewardChance { get; init; }
    public int LuckyTreatDogNameLengthMin { get; init; } = 2;
    public int LuckyTreatDogNameLengthMax { get; init; } = 16;
    public bool SkipQuestStateNewWhenCompleted { get; init; }
    public int MaxParallelScheduledOffers { get; init; }

    /// <summary>What a player must have spent in all for each shift level above the first.</summary>
    public IReadOnlyList<int> ShiftLevelCents { get; init; } = [];

    public InventoryItemData SoftCurrency { get; init; }
    public InventoryItemData HardCurrency { get; init; }
    public InventoryItemData Experience { get; init; }

    /// <summary>What orders bring while a piggy bank is open, until they are put into it.</summary>
    public InventoryItemData? PiggyBankGems { get; init; }

    /// <summary>What members donate, and guild buildings cost.</summary>
    public InventoryItemData? GuildFunds { get; init; }

    public Id<BuildingGroupType>? StorageBuildingGroup { get; init; }

    /// <summary>Limits how often a player changes their country.</summary>
    public Id<PlayerActionCounterType>? CountryChangeCounter { get; init; }
}
