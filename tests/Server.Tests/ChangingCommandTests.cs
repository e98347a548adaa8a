using System.Reflection;
using Google.Protobuf;
using Kestrel.Tidewood.Server.Core;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>What holds for every command that changes something. A new command needs one more line here.</summary>
public class ChangingCommandTests
{
    static readonly ChangingCommand[] All =
    [
        new(new SetKeyValueRequest { KeyValue = { new KeyValueParam { Key = "music", Value = "0" } } })
        {
            Wrong = [new SetKeyValueRequest { KeyValue = { new KeyValueParam { Key = new('x', 1000) } } }],
        },
        new(Add(Coins, 5)),
        new(new SetShiftLevelCheatRequest { ShiftLevel = 3 }),
        new(new ChangePlayerNameRequest { PlayerName = " Ada " })
        {
            Wrong = [new ChangePlayerNameRequest { PlayerName = "A" }, new ChangePlayerNameRequest { PlayerName = "A da" }],
        },
        new(new ChangeIslandNameRequest { BalancingId = Home, Name = "Sunny Cove" })
        {
            Wrong = [new ChangeIslandNameRequest { BalancingId = 2, Name = "Sunny Cove" }],
        },
        new(new StartGdprDeletionRequest()),
        new(new StopGdprDeletionRequest()) { Before = [new StartGdprDeletionRequest()] },
        new(new PlayerLevelUpRequest()),
        new(new UnlockFeatureRequest { FeatureId = Market }) { Wrong = [new UnlockFeatureRequest { FeatureId = 7 }] },

        new(NewHut(4, 0))
        {
            Wrong =
            [
                NewHut(1, 1), NewHut(8, 0), NewHut(-1, 0), NewHut(int.MaxValue, 0),
                new ConstructBuildingRequest { BalancingId = Hut, BuildingGroundId = Home },
                new ConstructBuildingRequest { BalancingId = Hut, BuildingGroundId = 2, Grid = At(4, 0) },
                new ConstructBuildingRequest { BalancingId = LargeHut, BuildingGroundId = Home, Grid = At(4, 0) },
            ],
        },
        new(new UpgradeBuildingRequest { BuildingId = FirstHut }) { Wrong = [new UpgradeBuildingRequest { BuildingId = FirstBakery }] },
        new(new FinishBuildingRequest { BuildingId = 3 })
        {
            Before = [NewHut(4, 0), new SkipBuildingTimesCheatRequest()],
            Wrong = [new FinishBuildingRequest { BuildingId = FirstHut }],
        },
        new(new SkipBuildingTimeRequest { BuildingId = 3 })
        {
            Before = [NewHut(4, 0)],
            Wrong = [new SkipBuildingTimeRequest { BuildingId = FirstBakery }, new FinishBuildingRequest { BuildingId = 3 }],
        },
        new(new FreeSkipBuildingTimeRequest { BuildingId = 3 }) { Before = [NewHut(4, 0)] },
        new(new SkipBuildingTimesCheatRequest()) { Wrong = [new SkipBuildingTimesCheatRequest { RemainingTime = -1 }] },
        new(new MoveBuildingRequest { BuildingId = FirstHut, Grid = At(1, 2) })
        {
            Wrong = [new MoveBuildingRequest { BuildingId = FirstHut, Grid = At(1, 1) }, new MoveBuildingRequest { BuildingId = FirstHut }],
        },
        new(new StyleBuildingRequest { BuildingId = FirstBakery, SkinId = { Red } })
        {
            Before = [Add(Game.Skins[0].Item, 1)],
            Wrong = [new StyleBuildingRequest { BuildingId = FirstHut, SkinId = { Red } }],
        },
        new(new DestructBuildingRequest { BuildingId = FirstBakery })
        {
            // The bakers live in the hut.
            Wrong = [new DestructBuildingRequest { BuildingId = FirstHut }],
        },
        new(new StoreBuildingRequest { BuildingId = FirstBakery }) { Wrong = [new StoreBuildingRequest { BuildingId = FirstHut }] },
        new(new PlaceBuildingRequest { BalancingId = Bakery, BuildingGroundId = Home, Grid = At(2, 0), TakeFromLimitedStorage = true })
        {
            Before = [new StoreBuildingRequest { BuildingId = FirstBakery }],
            Wrong = [new PlaceBuildingRequest { BalancingId = Bakery, BuildingGroundId = Home, Grid = At(2, 0) }],
        },
        new(new DemolishStoredBuildingRequest { BalancingId = Bakery, TakeFromLimitedStorage = true })
        {
            Before = [new StoreBuildingRequest { BuildingId = FirstBakery }],
            Wrong = [new DemolishStoredBuildingRequest { BalancingId = Hut, TakeFromLimitedStorage = true }],
        },

        new(Bake(2)) { Wrong = [Bake(0), Bake(4), new StartProductionRequest { BuildingId = FirstHut, RecipeId = Bread, StackSize = 1 }] },
        new(new StartMultiProductionRequest { BuildingId = FirstBakery, RecipeId = Bread, StackSize = 1 })
        {
            Wrong = [new StartMultiProductionRequest { BuildingId = FirstHut, RecipeId = Rent, StackSize = 1 }],
        },
        new(new CollectProductsRequest { BuildingId = FirstBakery })
        {
            Before = [Bake(2), new SkipBuildingTimesCheatRequest { BuildingId = FirstBakery }],
            Wrong = [new CollectProductsRequest { BuildingId = FirstHut }],
        },
        new(new CancelProductionRequest { BuildingId = FirstBakery })
        {
            Before = [Bake(2)],
            Wrong = [new CancelProductionRequest { BuildingId = FirstHut }],
        },

        new(new UnlockExpansionRequest { BuildingGroundId = Home, ClientId = 2 })
        {
            Wrong = [new UnlockExpansionRequest { BuildingGroundId = Home, ClientId = 3 }],
        },
        new(new BuildingGroundLevelUpRequest { BuildingGroundId = Home }),
        new(new BuyResourcesRequest { RequestedBuyItem = { Item(Wheat, 3) }, ExpectedCostItem = Item(Gems, 5) })
        {
            Wrong =
            [
                new BuyResourcesRequest { RequestedBuyItem = { Item(Wheat, 3) }, ExpectedCostItem = Item(Gems, 4) },
                new BuyResourcesRequest { RequestedBuyItem = { Item(Wheat, -3) }, ExpectedCostItem = Item(Gems, -4) },
                new BuyResourcesRequest { RequestedBuyItem = { Item(Loaf, 1) } },
            ],
        },
        new(new SellResourcesRequest { SellItem = { Item(Wheat, 1), Item(Wheat, 2) } })
        {
            Wrong = [new SellResourcesRequest { SellItem = { Item(Wheat, 6), Item(Wheat, 6) } }],
        },
        new(new DrawFromRandomResourceContainerRequest { ContainerItem = Item(Crate, 2) })
        {
            Before = [Add(Crate, 2)],
            Wrong = [new DrawFromRandomResourceContainerRequest { ContainerItem = Item(Crate, 3) }],
        },
    ];

    public static TheoryData<string> Names => [.. All.Select(command => command.Name)];

    [Theory, MemberData(nameof(Names))]
    public async Task Changes_once_and_tells_every_total(string name)
    {
        var command = All.Single(command => command.Name == name);
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        foreach (var step in command.Before)
            await client.Succeed(step);

        var untouched = await server.ReadWorld();
        foreach (var wrong in command.Wrong)
            Assert.NotEqual(StatusCode.Ok, await client.Refuse(wrong));
        Assert.Equal(untouched, await server.ReadWorld());

        var before = (await client.Ask(new InventoryInfoRequest())).Item;
        var answer = await client.Succeed(command.Request, key: 1);
        var changed = await server.ReadWorld();
        Assert.NotEqual(untouched, changed);

        Assert.Equal(answer, await client.Succeed(command.Request, key: 1));
        await using var reconnected = await server.Join();
        Assert.Equal(answer, await reconnected.Succeed(command.Request, key: 1));
        Assert.Equal(changed, await server.ReadWorld());

        var after = (await reconnected.Ask(new InventoryInfoRequest())).Item;
        var gone = before.Where(item => !after.Any(left => IsSame(item, left))).Select(item => new ItemParam(item) { Amount = 0 });
        Assert.Equal(after.Except(before).Concat(gone).ToHashSet(), command.ItemsIn(answer).ToHashSet());
    }

    [Fact]
    public void None_is_missing()
    {
        var handled = typeof(Feature).Assembly.GetTypes()
            .SelectMany(type => type.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            .Where(method => method.GetCustomAttribute<CommandAttribute>() != null)
            .Select(method => method.GetParameters()[1].ParameterType.Name);
        var changing = handled.Where(name =>
            !name.EndsWith("InfoRequest", StringComparison.Ordinal) && !name.EndsWith("StateRequest", StringComparison.Ordinal)
            && name is not (nameof(LoginRequest) or nameof(ServerTimeRequest)));
        Assert.Empty(changing.Except(All.Select(command => command.Request.GetType().Name)));
    }

    static bool IsSame(ItemParam one, ItemParam other) =>
        one.InventoryGroupId == other.InventoryGroupId && one.BalancingId == other.BalancingId;
}

/// <summary>A request that a new player may make after the steps before it.</summary>
sealed record ChangingCommand(IMessage Request)
{
    public IMessage[] Before { get; init; } = [];

    /// <summary>What must be refused at the same moment: foreign ids, wrong prices, too much.</summary>
    public IMessage[] Wrong { get; init; } = [];

    /// <summary>Tells cases of one command apart.</summary>
    public string Case { get; init; } = "";

    public string Name => $"{Request.GetType().Name} {Case}".TrimEnd();

    public IEnumerable<ItemParam> ItemsIn(ByteString answer)
    {
        var type = Commands.Of(Request.GetType()).Response!;
        return type.GetProperty("Item")?.GetValue(Wire.Read(type, answer)) as IEnumerable<ItemParam> ?? [];
    }
}
