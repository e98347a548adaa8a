using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public sealed class IslandTests : IAsyncLifetime
{
    TestServer server = null!;
    TestClient client = null!;

    public async ValueTask InitializeAsync()
    {
        server = await TestServer.Start();
        client = await server.Join();
    }

    public async ValueTask DisposeAsync()
    {
        await client.DisposeAsync();
        await server.DisposeAsync();
    }

    [Fact]
    public async Task Gems_pay_for_what_is_lacking_if_the_player_knows_it()
    {
        await client.Ask(Add(Wheat, -7));
        var build = Build(Bakery, 4, 0);
        Assert.Equal(StatusCode.NotEnoughResources, await client.Refuse(build));
        build.MissingItem.Add(Item(Wheat, 1));
        Assert.Equal(StatusCode.MissingItemMismatch, await client.Refuse(build));

        build.MissingItem[0].Amount = 2;
        var items = (await client.Ask(build)).Item;
        Assert.Equal([Item(Wheat, 0), Item(Gems, 7), Item(People, 1)], items);
    }

    [Fact]
    public async Task Rent_piles_up_until_the_house_is_full()
    {
        var collect = new CollectProductsRequest { BuildingId = FirstHut };
        foreach (var (seconds, coins) in ((int, int)[])[(60, 6), (119, 6), (120, 12), (10_000, 18)])
        {
            Assert.Equal(StatusCode.ProductionNotFinished, await client.Refuse(collect));
            server.Time.Advance(TimeSpan.FromSeconds(seconds));
            var before = await Amount(Coins);
            Assert.Equal(before + coins, (await client.Ask(collect)).Item.Single().Amount);
        }
    }

    [Fact]
    public async Task Each_answer_tells_the_time_left_by_then()
    {
        var site = (await client.Ask(Build(Hut, 4, 0))).Building.Construction;
        var oven = (await client.Ask(Bake(1))).Building.Production;
        Assert.Equal((site.Duration, oven.Duration), (site.RemainingTime, oven.RemainingTime));

        foreach (var seconds in (int[])[10, 10_000])
        {
            server.Time.Advance(TimeSpan.FromSeconds(seconds));
            var buildings = (await client.Ask(new PlayerGameStateRequest())).Building;
            Assert.Equal(Math.Max(0, site.EndTime - server.Now), buildings.Last().Construction.RemainingTime);
            Assert.Equal(Math.Max(0, oven.EndTime - server.Now), buildings[1].Production.RemainingTime);
        }
    }

    [Fact]
    public async Task Land_stays_where_it_was_bought()
    {
        var home = (await client.Ask(new PlayerGameStateRequest())).BuildingGround[0];
        var move = new MoveExpansionRequest { BuildingGroundId = Home, ExpansionId = 1, ClientId = 99 };
        Assert.Equal(home, (await client.Ask(move)).BuildingGround);
        move.ExpansionId = home.Expansion.Count + 1;
        Assert.Equal(StatusCode.InvalidExpansionId, await client.Refuse(move));
    }

    [Fact]
    public async Task An_upgraded_house_gives_its_rent_and_more_room()
    {
        server.Time.Advance(TimeSpan.FromSeconds(60));
        var upgraded = await client.Ask(new UpgradeBuildingRequest { BuildingId = FirstHut });
        Assert.Equal(StartCoins + 6 - 20, upgraded.Item.Single().Amount);
        Assert.Null(upgraded.Building.Production);

        server.Time.Advance(TimeSpan.FromSeconds(60));
        var finished = await client.Ask(new FinishBuildingRequest { BuildingId = FirstHut });
        Assert.Equal([3], finished.AddedBuffId);
        Assert.NotNull(finished.Building.Production);
        Assert.Equal([1, 2, 3], (await client.Ask(new PlayerGameStateRequest())).BuffId.Order());
    }

    [Fact]
    public async Task Goods_wait_in_the_bakery_until_there_is_room()
    {
        await client.Ask(Bake(3));
        server.Time.Advance(TimeSpan.FromSeconds(90));
        await client.Ask(Add(Wheat, 100));
        Assert.Equal(20, await Amount(Wheat));

        var collect = new CollectProductsRequest { BuildingId = FirstBakery };
        Assert.Equal(StatusCode.NotEnoughStorageSpace, await client.Refuse(collect));
        await client.Ask(new SellResourcesRequest { SellItem = { Item(Wheat, 3) } });
        Assert.Equal([Item(Loaf, 3)], (await client.Ask(collect)).Item);
    }

    [Fact]
    public async Task Builders_and_houses_are_limited()
    {
        await client.Ask(Build(Hut, 4, 0));
        Assert.Equal(StatusCode.BuildingGroupLimitReached, await client.Refuse(Build(Hut, 6, 0)));
        var upgrade = new UpgradeBuildingRequest { BuildingId = FirstHut };
        Assert.Equal(StatusCode.NoFreeBuildSlot, await client.Refuse(upgrade));

        // A finished building no longer needs its builder.
        server.Time.Advance(TimeSpan.FromSeconds(60));
        await client.Ask(upgrade);
    }

    [Fact]
    public async Task A_present_finds_its_place_although_the_limit_is_reached()
    {
        await client.Ask(Build(Hut, 4, 0));
        await client.Ask(Add(new(InventoryGroupType.Buildings, Hut), 1));
        var place = new PlaceBuildingRequest { BalancingId = Hut, BuildingGroundId = Home, Grid = At(6, 0) };
        Assert.Equal(Hut, (await client.Ask(place)).Building.BalancingId);
    }

    [Fact]
    public async Task All_bakeries_bake_while_there_is_wheat()
    {
        await client.Ask(Build(Bakery, 4, 0));
        server.Time.Advance(TimeSpan.FromSeconds(60));
        await client.Ask(new FinishBuildingRequest { BuildingId = 3 });

        var bake = new StartMultiProductionRequest { BuildingId = 3, RecipeId = Bread, StackSize = 2 };
        var started = await client.Ask(bake);
        Assert.Equal(3, started.Building.Single().BuildingId);
        Assert.Equal(FirstBakery, started.FailedBuilding.BuildingId);
        Assert.Equal([Item(Wheat, 1)], started.Item);
    }

    async Task<long> Amount(InventoryItemData item) => (await client.Ask(new InventoryInfoRequest())).Item
        .Single(held => (held.InventoryGroupId, held.BalancingId) == (item.Group.Value, item.Id)).Amount;
}
