/*
 * Holds all the design records as catalogues that refer to one another by typed ids. Load is the
 * way in: a ContentLoader reads the folder for one group and reports mistakes into a list, the
 * offer overrides of that group rewrite the offers, and the result is returned only if the list
 * stayed empty. Items, Levels, ResearchCategories and Guild are derived from the catalogues when
 * first read and then kept. The With methods make shallow copies that differ in the start or the
 * quests, and leave the object they are called on as it was.
 */
using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Neighbours;
using Kestrel.Tidewood.Design.Profile;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Design.Shop;

namespace Kestrel.Tidewood.Design;

/// <summary>
/// Everything a designer decides. Each list is read from the file of its name: Recipes from recipes.json and from
/// all files in the folder recipes. Lists without a file are empty.
/// </summary>
public sealed class DesignData
{
    /// <summary>
    /// Must stay a constant, because Load uses it as the default value of a parameter.
    /// </summary>
    public const string DefaultGroup = "default";

    /// <summary>Names of groups count in any letter case.</summary>
    public static bool IsDefault(string group) => group.Equals(DefaultGroup, StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// These three have fields of their own because they are replaced after construction, by Load
    /// and by With, when init accessors can no longer be called. The initial values stand if the
    /// content sets nothing.
    /// </summary>
    StartState start = new();
    Catalogue<StoryQuestType> quests = [];
    Catalogue<OfferType> offers = [];

    /// <param name="folder">The content folder.</param>
    /// <param name="group">The test group of the player; it may have records of its own in "groups/NAME".</param>
    /// <exception cref="DirectoryNotFoundException">There is no such folder.</exception>
    /// <exception cref="ContentException">The content has mistakes.</exception>
    public static DesignData Load(string folder, string group = DefaultGroup)
    {
        // The loader gets the list's Add as its callback, so reading goes on past the first
        // mistake and the exception can name them all at once.
        var problems = new List<ContentProblem>();
        var design = new ContentLoader(folder, group, problems.Add).Load();
        // Each matching override passes over the whole list of offers and takes the result of the
        // one before, so the order of OfferOverrides decides which wins where two change the same
        // thing. With 2 matching overrides and 10 offers there are 20 calls. Without a match the
        // offers stay as they were read.
        foreach (var look in design.OfferOverrides.Where(each => each.IsFor(group)))
            design.offers = [.. design.offers.Select(look.ApplyClientDataOverride)];
        // A design with even one reported problem never leaves this method.
        return problems.Count == 0 ? design : throw new ContentException(problems);
    }

    /// <summary>The same for all who have the same content. Empty if it isn't from files.</summary>
    public string Fingerprint { get; init; } = "";

    public Constants Constants { get; init; } = new();
    /// <summary>
    /// Reads and writes the field, so that a copy made by With shows its own start here.
    /// </summary>
    public StartState Start { get => start; init => start = value; }
    public ArchipelagoImmutableData Archipelago { get; init; } = new();

    /// <summary>Everything that an inventory can hold.</summary>
    public ItemCatalogue Items => field ??= new(this);

    /// <summary>How buildings grow, and what each level makes.</summary>
    public BuildingLevels Levels => field ??= new(this);

    /// <summary>The researches by category, shelf and subject.</summary>
    public ResearchCategoriesHolder ResearchCategories => field ??= new(Researches);

    /// <summary>The resources of a group, in the order of their files.</summary>
    public IEnumerable<InventoryItemData> InventoryItems(Id<InventoryGroupType> group) =>
        Resources.Where(resource => resource.InventoryGroup == group).Select(resource => resource.Item);

    public Catalogue<InventoryGroupType> InventoryGroups { get; init; } = [];
    /// <summary>
    /// InventoryItems filters this list without sorting it, so the order of the records is the
    /// order in which callers see the items of a group.
    /// </summary>
    public Catalogue<ResourceType> Resources { get; init; } = [];
    public Catalogue<ResourceGroupAsset> ResourceGroups { get; init; } = [];
    public Catalogue<StorageCategoryType> StorageCategories { get; init; } = [];
    public Catalogue<ResourceExchangeContainerType> ResourceExchangeContainers { get; init; } = [];
    /// <summary>
    /// LuckyTreatConstants.RewardsOf looks for a treat's container under the same id value as the
    /// treat's resource, so the two ids have to change together.
    /// </summary>
    public Catalogue<RandomResourceContainerType> RandomResourceContainers { get; init; } = [];

    public Catalogue<BuildingType> Buildings { get; init; } = [];
    public Catalogue<BuildingGroupType> BuildingGroups { get; init; } = [];
    public Catalogue<BuildingGroundType> BuildingGrounds { get; init; } = [];
    public Catalogue<IslandLevelType> IslandLevels { get; init; } = [];
    public Catalogue<WorldSlotType> WorldSlots { get; init; } = [];
    public Catalogue<RecipeType> Recipes { get; init; } = [];
    public Catalogue<RecipeGroupType> RecipeGroups { get; init; } = [];
    public Catalogue<SkinType> Skins { get; init; } = [];

    public Catalogue<PlayerLevelType> PlayerLevels { get; init; } = [];
    public Catalogue<EnergyType> Energies { get; init; } = [];
    public Catalogue<CountryType> Countries { get; init; } = [];
    public Catalogue<ProfilePictureResource> ProfilePictureResources { get; init; } = [];
    public Catalogue<NeighbourType> Neighbours { get; init; } = [];
    public Catalogue<NeighbourGuildType> NeighbourGuilds { get; init; } = [];
    public Catalogue<NeighbourLinesType> NeighbourLines { get; init; } = [];
    public Catalogue<PlayerActionCounterType> PlayerActionCounters { get; init; } = [];
    public Catalogue<ResetTimerType> ResetTimers { get; init; } = [];
    public Catalogue<AdvertisementPlacement> AdvertisementPlacements { get; init; } = [];
    public Catalogue<FeatureUnlockType> FeatureUnlocks { get; init; } = [];
    public Catalogue<AchievementType> Achievements { get; init; } = [];
    public Catalogue<BuffType> Buffs { get; init; } = [];
    public Catalogue<RuneType> Runes { get; init; } = [];
    /// <summary>
    /// ResearchCategories is built from this list once, when first read.
    /// </summary>
    public Catalogue<ResearchType> Researches { get; init; } = [];

    public Catalogue<StoryQuestType> Quests { get => quests; init => quests = value; }
    public Catalogue<DailyQuestType> DailyQuests { get; init; } = [];
    public Catalogue<QuestTaskConfig> QuestTaskConfigs { get; init; } = [];
    public Catalogue<OrderboardSlotType> OrderboardSlots { get; init; } = [];
    public Catalogue<OrderboardEventResourceDefinitionType> OrderboardEventResourceDefinitions { get; init; } = [];
    public Catalogue<NpcType> Npcs { get; init; } = [];
    public Catalogue<NpcPresentType> NpcPresents { get; init; } = [];
    public Catalogue<NpcOccupationDefinition> NpcOccupations { get; init; } = [];
    public Catalogue<Character> Characters { get; init; } = [];
    public Catalogue<ConversationType> Conversations { get; init; } = [];

    /// <summary>
    /// A record says what runs, and the calendar says when. EventTypeId leads on to the record for
    /// its kind: for a SeasonFestival, Seasons.SeasonOf looks it up in SeasonFestivals.
    /// </summary>
    public Catalogue<EventType> Events { get; init; } = [];
    /// <summary>
    /// Entries may wrap round the end of the 28 days. With Day 27 and Days 4, Covers holds for 27,
    /// 28, 1 and 2: for day 2, (2 - 27 + 28) % 28 is 3, which is below 4, while day 3 gives 4 and
    /// is out.
    /// </summary>
    public Catalogue<CalendarEntry> Calendar { get; init; } = [];
    public Catalogue<EventLifecycleData> EventLifecycles { get; init; } = [];
    public Catalogue<BuffEventType> BuffEvents { get; init; } = [];
    public Catalogue<ThresholdEventType> ThresholdEvents { get; init; } = [];
    public Catalogue<TournamentType> Tournaments { get; init; } = [];
    public Catalogue<SeasonFestivalType> SeasonFestivals { get; init; } = [];
    public Catalogue<SeasonFestivalQuestType> SeasonFestivalQuests { get; init; } = [];
    /// <summary>
    /// Zones name their points and containers by id, from the two lists below. A point without
    /// containers of its own takes those of its zone.
    /// </summary>
    public Catalogue<SpawnSystemDefinitionType> SpawnSystemDefinitions { get; init; } = [];
    public Catalogue<SpawnSystemPointType> SpawnSystemPoints { get; init; } = [];
    public Catalogue<SpawnSystemContainerType> SpawnSystemContainers { get; init; } = [];
    public Catalogue<FoodTruckDefinitionType> FoodTruckDefinitions { get; init; } = [];
    public Catalogue<FoodTruckUpgradeType> FoodTruckUpgrades { get; init; } = [];

    /// <summary>
    /// After Load these already carry the overrides of the player's group, so readers needn't look
    /// at OfferOverrides.
    /// </summary>
    public Catalogue<OfferType> Offers { get => offers; init => offers = value; }
    public Catalogue<PaymentOfferOverrideType> OfferOverrides { get; init; } = [];
    public Catalogue<StoreProductType> StoreProducts { get; init; } = [];
    public Catalogue<ChainOfferType> ChainOffers { get; init; } = [];
    public Catalogue<GrowthFundData> GrowthFunds { get; init; } = [];
    public Catalogue<PiggyBankType> PiggyBanks { get; init; } = [];
    public Catalogue<DailyDealType> DailyDeals { get; init; } = [];
    public Catalogue<HotDealType> HotDeals { get; init; } = [];
    public Catalogue<VoucherType> Vouchers { get; init; } = [];
    public Catalogue<DealSlotAmountType> DealSlotAmounts { get; init; } = [];

    public Catalogue<FishableType> Fishables { get; init; } = [];
    public Catalogue<FishableGroupType> FishableGroups { get; init; } = [];
    public Catalogue<FishableContainerType> FishableContainers { get; init; } = [];
    public Catalogue<FishingLureType> FishingLures { get; init; } = [];
    public Catalogue<FishingMissionType> FishingMissions { get; init; } = [];
    public Catalogue<FishingMissionBoatType> FishingMissionBoats { get; init; } = [];
    public Catalogue<FishingSpawnPointType> FishingSpawnPoints { get; init; } = [];
    public Catalogue<FishingTerritoryDefinition> FishingTerritories { get; init; } = [];

    /// <summary>What holds for every guild: the one record of <see cref="Guilds"/>.</summary>
    public GuildType Guild => field ??= Guilds.FirstOrDefault() ?? new();

    /// <summary>
    /// Guild takes the first record and ignores any others; if the list is empty, it falls back to
    /// a GuildType with default values.
    /// </summary>
    public Catalogue<GuildType> Guilds { get; init; } = [];
    public Catalogue<GuildLevelType> GuildLevels { get; init; } = [];
    public Catalogue<GuildProjectType> GuildProjects { get; init; } = [];
    public Catalogue<GuildActionCounterType> GuildActionCounters { get; init; } = [];
    public Catalogue<EmblemColorData> EmblemColors { get; init; } = [];
    public Catalogue<CruiseShipMissionType> CruiseShipMissions { get; init; } = [];

    /// <summary>The same records, with another beginning for new players.</summary>
    public DesignData With(StartState otherStart)
    {
        // This is a class and not a record, so there is no "with" expression for it.
        // MemberwiseClone copies references: the catalogues are shared with the original, and so
        // are the derived objects that were already built.
        var copy = (DesignData)MemberwiseClone();
        copy.start = otherStart;
        return copy;
    }

    /// <summary>The same records, with another story.</summary>
    public DesignData With(Catalogue<StoryQuestType> otherQuests)
    {
        var copy = (DesignData)MemberwiseClone();
        // Set on the copy's field, so the original keeps its story. WithoutAutomaticQuests relies
        // on this and also copies each quest before it changes the three flags.
        copy.quests = otherQuests;
        return copy;
    }

    /// <summary>
    /// For tests and measurements: all quests are there, but each waits until the player turns to it.
    /// </summary>
    public DesignData WithoutAutomaticQuests() => With([.. quests.Select(quest => quest with
    {
        AutoTriggerIntroConversation = false,
        AutoTriggerOutroConversation = false,
        AutoCompleteQuestIfAllTasksAreFinished = false,
    })]);
}
