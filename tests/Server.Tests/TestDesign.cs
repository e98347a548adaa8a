/*
 * Supplies one small, fixed set of design data that tests start a server on, with short builders
 * for the requests they send to it. Static initialisers run from top to bottom, so the items must
 * stay above Game, whose initialiser reads them. Game is built once and shared by the tests. A
 * test that needs other records calls With, which fills a new DesignData from Game and the test's
 * own records and leaves the catalogues of Game as they are.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>A small game whose numbers no designer changes: huts bring people and rent, bakers make bread.</summary>
static class TestDesign
{
    /// <summary>
    /// These are ids within separate catalogues, so equal numbers don't clash: Home, Rent, Market
    /// and Red are all 1 and mean a ground, a recipe, an unlock and a skin. Hut and LargeHut share
    /// a catalogue and must differ.
    /// </summary>
    public const int Home = 1, Hut = 100, LargeHut = 101, Bakery = 110, Rent = 1, Bread = 2, Market = 1, Red = 1;

    /// <summary>What a new player has.</summary>
    public const int StartCoins = 100, FirstHut = 1, FirstBakery = 2;

    /// <summary>
    /// The first number is the inventory group, the second the id within the resources. Item hands
    /// both on to the protocol.
    /// </summary>
    public static readonly InventoryItemData Coins = new(6, 1), Gems = new(6, 2), Experience = new(6, 3);
    /// <summary>
    /// The ground at Home names these three as its building slots, workers and happiness, so the
    /// effects of buildings on People change what its bakeries can draw on.
    /// </summary>
    public static readonly InventoryItemData Slots = new(7, 4), People = new(7, 5), Joy = new(7, 6);
    /// <summary>
    /// Wheat and Loaf have resource records of their own further down, because Wheat needs exchange
    /// rates. Crate's id appears twice, as a resource and as the random container that is drawn
    /// from when it is opened.
    /// </summary>
    public static readonly InventoryItemData Wheat = new(1, 10), Loaf = new(1, 11), Crate = new(8, 20);

    public static DesignData Game { get; } = new()
    {
        Constants = OneCoinEach(new()
        {
            HardCurrency = Gems,
            SoftCurrency = Coins,
            Experience = Experience,
            TimeSkipFactor = 1,
            MaxFreeSkipPlayerLevel = 1,
            MaxFreeSkips = 2,
            RegExPlayerNameFull = @"^\w+$",
        }),
        Start = new()
        {
            Items = [new(Coins, StartCoins), new(Gems, 10), new(Slots, 1), new(Wheat, 10)],
            Buffs = [new(1), new(2)],
            Grounds =
            [
                new()
                {
                    // The bakery stands at X = 2 because the hut at 0 is two wide: they touch but
                    // don't overlap. Keep the hut first and the bakery second, as FirstHut and
                    // FirstBakery count them in this order.
                    Ground = new(Home),
                    Expansions = [1],
                    Buildings = [new() { Building = new(Hut) }, new() { Building = new(Bakery), X = 2 }],
                },
            ],
        },
        InventoryGroups =
        [
            new()
            {
                // A limited group has no size of its own here. The size comes from the Room buffs:
                // the start state has buffs 1 and 2, which give 20 for goods and 1 for stored
                // buildings. Buff 3 comes with a finished large hut and adds 5, which makes 25 for
                // goods.
                Id = InventoryGroupType.Goods,
                IsLimited = true,
                InventoryLimitCheckType = InventoryLimitCheckType.Global,
            },
            new() { Id = InventoryGroupType.StoredBuildings, IsLimited = true },
        ],
        Resources =
        [
            .. new[] { Coins, Gems, Experience, Slots, People, Joy, Crate }
                .Select(item => new ResourceType { Id = new(item.Id), InventoryGroup = item.Group }),
            new()
            {
                Id = new(10),
                ResourceExchangeRate = [new(Gems, 1.5)],
                SoftCurrencyExchangeRate = [new(Coins, 1.5)],
            },
            new() { Id = new(11) },
        ],
        RandomResourceContainers =
        [
            new() { Id = new(Crate.Id), DrawCount = 2, Content = [new() { Item = Wheat }, new() { Item = Loaf }] },
        ],
        Buffs =
        [
            Room(1, InventoryGroupType.Goods, 20),
            Room(2, InventoryGroupType.StoredBuildings, 1),
            Room(3, InventoryGroupType.Goods, 5),
        ],
        BuildingGrounds =
        [
            new()
            {
                // The first expansion is free and the second costs 10 of the 100 coins that a
                // player starts with.
                Id = new(Home),
                BuildingSlots = Slots,
                Workers = People,
                Happiness = Joy,
                Expansion = [new(), new() { Cost = [new(Coins, 10)] }],
            },
        ],
        IslandLevels =
        [
            new()
            {
                // Reaching level 2 pays a single coin, which a test that counts coins exactly has
                // to include.
                Id = new(1),
                BuildingGroundId = new(Home),
                Levels = [new() { Level = 2, Rewards = [new(Coins, 1)] }],
            },
        ],
        BuildingGroups = [new() { Id = new(1), MaxAmount = [new() { Amount = 2 }] }, new() { Id = new(2) }],
        Buildings =
        [
            new()
            {
                // People are what limits bakeries. A finished hut gives 5 and a bakery takes 2,
                // from the start of its construction on, so the start state has 3 to spare: enough
                // for a second bakery, which leaves 1, but not for a third. A large hut gives 5
                // while it is being built, as much as the hut, and 8 when it is done, so an
                // upgrade doesn't take workers away in between.
                Id = new(Hut), BuildingGroupId = new(1), XExtend = 2, YExtend = 2, ConstructionTime = 60,
                ConstructionStates = new() { Costs = [new(Coins, 10)] },
                FinishStates = new() { Rewards = [new(Experience, 5)], Effects = Gives(People, 5) },
            },
            new()
            {
                Id = new(LargeHut), BuildingGroupId = new(1), XExtend = 2, YExtend = 2, ConstructionTime = 60,
                BuildingLevel = 2, IsDestructible = false,
                ConstructionStates = new() { Costs = [new(Coins, 20)], Effects = Gives(People, 5) },
                FinishStates = new() { Effects = Gives(People, 8) with { EffectBuffs = [new(3)] } },
            },
            new()
            {
                Id = new(Bakery), BuildingGroupId = new(2), XExtend = 2, YExtend = 2, ConstructionTime = 60,
                AvailableSkins = [new(Red)],
                ConstructionStates = new() { Costs = [new(Wheat, 5)], Effects = Gives(People, -2) },
                FinishStates = new() { Effects = Gives(People, -2) },
                DemolitionStates = new() { Rewards = [new(Coins, 3)] },
            },
        ],
        Countries =
        [
            new() { Id = new(1), Name = "GB", Region = CountryRegion.EUW },
            new() { Id = new(2), Name = "NZ", Region = CountryRegion.OCE },
        ],
        Skins = [new() { Id = new(Red) }],
        Recipes =
        [
            new()
            {
                // Rent costs nothing and is produced constantly, while Bread has to be started and
                // paid for. The 10 wheat of the start cover its cost of 2 five times.
                Id = new(Rent), BuildingGroupId = new(1), ProductionTime = 60, MaxStackSize = 3,
                HasConstantProduction = true,
                Reward = [new(Coins, 6)],
            },
            new()
            {
                Id = new(Bread), BuildingGroupId = new(2), ProductionTime = 30, MaxStackSize = 3,
                Cost = [new(Wheat, 2)],
                Reward = [new(Loaf, 1)],
            },
        ],
        PlayerLevels = [new() { Id = new(1), Level = 1 }, new() { Id = new(2), Level = 2, Rewards = [new(Gems, 1)] }],
        FeatureUnlocks = [new() { Id = new(Market), Rewards = [new(Coins, 5)] }],
    };

    /// <summary>
    /// The small game with a feature's own records, which replace those of the same id. A feature keeps this call in
    /// its own test file.
    /// </summary>
    public static DesignData With(DesignData records, Constants? constants = null, StartState? start = null)
    {
        // Constants and a start state are taken from the arguments or from Game, never from the
        // records: what a caller sets there in the records is ignored.
        var design = new DesignData { Constants = constants ?? Game.Constants, Start = start ?? Game.Start };
        var lists = typeof(DesignData).GetProperties()
            .Where(list => list.PropertyType.Name == typeof(Catalogue<>).Name);
        // The type argument of each list is known only at run time, so dynamic lets the call to
        // Merge find its T from the actual catalogue. The filter above compares names because a
        // closed generic type, whatever its argument, has the same Name as the open one.
        foreach (var list in lists)
            list.SetValue(design, Merge((dynamic)list.GetValue(Game)!, (dynamic)list.GetValue(records)!));
        return design;
    }

    /// <summary>What cost nothing here would hide that a command tells no total.</summary>
    static Constants OneCoinEach(Constants constants)
    {
        // Prices are found by the end of their name and by their type, so a new constant that fits
        // both is covered without a change here. This runs on the finished object and thus
        // replaces a price that the initialiser has set.
        foreach (var price in typeof(Constants).GetProperties().Where(constant =>
            constant.Name.EndsWith("Price", StringComparison.Ordinal)
            && constant.PropertyType == typeof(IReadOnlyList<ItemTransaction>)))
            price.SetValue(constants, new ItemTransaction[] { new(Coins, 1) });
        return constants;
    }

    public static ItemParam Item(InventoryItemData item, long amount) =>
        new() { InventoryGroupId = item.Group.Value, BalancingId = item.Id, Amount = amount };

    /// <summary>
    /// Goes through the server's cheat, so the items arrive by a command and not by a change of the
    /// design.
    /// </summary>
    public static AddItemsCheatRequest Add(InventoryItemData item, long amount) =>
        new() { Item = { Item(item, amount) } };

    public static GridParam At(int x, int y) => new() { PosX = x, PosY = y };

    public static ConstructBuildingRequest Build(int building, int x, int y) =>
        new() { BalancingId = building, BuildingGroundId = Home, Grid = At(x, y) };

    /// <summary>
    /// Works only while the bakery of the start state stands, since its id is fixed.
    /// </summary>
    public static StartProductionRequest Bake(int loaves) =>
        new() { BuildingId = FirstBakery, RecipeId = Bread, StackSize = loaves };

    /// <summary>Nearly as much as a player may store.</summary>
    public static SetKeyValueRequest LongTexts() => new()
    {
        KeyValue = { Enumerable.Range(0, 8).Select(i => new KeyValueParam { Key = $"{i}", Value = new('x', 4000) }) },
    };

    /// <summary>
    /// Drops the common records whose id the feature has too, then appends the feature's own. With
    /// an own record for Hut, the buildings become LargeHut, Bakery, Hut: a replaced record moves
    /// to the end, so nothing may depend on the order of a merged list.
    /// </summary>
    static Catalogue<T> Merge<T>(Catalogue<T> common, Catalogue<T> own) where T : class, IRecord<T> =>
        [.. common.Where(record => own.Find(record.Id) is null), .. own];

    /// <summary>
    /// A negative amount takes instead of gives, as the bakery does with its two workers.
    /// </summary>
    static BuildingEffects Gives(InventoryItemData item, long amount) =>
        new() { EffectResources = [new(item, amount)] };

    /// <summary>
    /// Raises the storage limit of one inventory group by the amount. The target needs the name of
    /// the catalogue as well as the id, since ids repeat between catalogues.
    /// </summary>
    static BuffType Room(int id, Id<InventoryGroupType> group, int amount) => new()
    {
        Id = new(id),
        Context = BuffContext.StorageLimit,
        Target = BuffTarget.InventoryGroup,
        TargetId = new("inventoryGroups", group.Value),
        Addition = amount,
    };
}
