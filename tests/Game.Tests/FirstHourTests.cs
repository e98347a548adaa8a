using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests;

/// <summary>A player's first hour on a bad line: it breaks in the middle of every single command.</summary>
public sealed class FirstHourTests : IDisposable
{
    readonly TestIsland island = new(keepsWorld: true);

    IBuildingService Buildings => island.Get<IBuildingService>();

    IProductionService Production => island.Get<IProductionService>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void Nothing_is_lost_and_nothing_is_paid_twice()
    {
        Build("windmill-1", 28, 49);
        Build("field-1", 32, 49);
        Build("house-1", 31, 37);
        while (Level < 2 || Amount("flour") < 2) Make("flour", "windmill-1");
        Save(160);
        Build("bakery-1", 38, 37);
        while (Level < 3) Make("bread", "bakery-1");

        Save(180);
        while (Amount("bread") < 2) Make("bread", "bakery-1");
        Do(() => Buildings.TryUpgradeBuildingAsync(island.Building("house-1")), () => Has("house-2"));
        island.Await(island.Building("house-2"), BuildingState.UpgradeFinished);
        Do(() => Buildings.FinishBuildingAsync(island.Building("house-2")), () => island.Building("house-2").IsIn(BuildingState.Production));
        Do(() => Buildings.MoveBuildingAsync(island.Building("house-2"), new(32, 37)),
            () => island.Building("house-2").Get<GridTransform>() == new GridTransform(32, 37));

        Do(() => Buildings.StoreBuildingAsync(island.Building("bench-1")), () => !Has("bench-1"));
        Do(() => Buildings.PlaceBuildingAsync(TestIsland.Design.Buildings["bench-1"], Home, new(40, 50), takeFromLimitedStorage: true),
            () => Has("bench-1"));
        Save(120);
        var grounds = island.Get<IBuildingGroundService>();
        Do(() => grounds.UnlockExpansionAsync(Home.Id, 42), () => grounds[Home.Id].Current.Unlocked.Contains(42));

        island.Server.Stop();
        island.Player.Until(() => !island.Get<INetworkService>().IsConnected.Current);
        island.Server.Start();
        island.Connect();
        var known = island.Get<IPlayerInventoryService>();
        foreach (var item in island.Ask(new InventoryInfoRequest()).Item)
            Assert.Equal(item.Amount, known.Amount(new ItemId(item.InventoryGroupId, item.BalancingId)));
    }

    static BuildingGroundType Home => TestIsland.Design.BuildingGrounds["home"];

    int Level => island.Get<IPlayerService>().Level.Current;

    bool Has(string building) => island.Get<Engine.Entities.World>().With<Building>()
        .Any(known => known.Get<Building>().Type.Name == building);

    long Amount(string item) => island.Get<IPlayerInventoryService>().Amount(TestIsland.Design.Resources[item].Item);

    void Build(string name, int x, int y)
    {
        var type = TestIsland.Design.Buildings[name];
        var place = new GridTransform(x, y);
        bool Stands() => Has(name) && island.Building(name).Get<GridTransform>() == place;
        Do(() => Buildings.ConstructBuildingAsync(type, Home, place), Stands);
        island.Await(island.Building(name), BuildingState.ConstructionFinished);
        Do(() => Buildings.FinishBuildingAsync(island.Building(name)), () => !island.Building(name).IsIn(BuildingState.ConstructionFinished));
    }

    /// <summary>Makes one, and first whatever it takes.</summary>
    void Make(string product, string building)
    {
        var recipe = TestIsland.Design.Recipes[product];
        while (Amount("wheat") < 6 && product != "wheat") Make("wheat", "field-1");
        while (Amount("flour") < 2 && product == "bread") Make("flour", "windmill-1");
        var worker = island.Building(building);
        Do(() => Production.StartProductionAsync(worker, recipe, 1), () => !worker.IsIn(BuildingState.Idle));
        island.Await(worker, BuildingState.ProductionFinished);
        Do(() => Production.TryCollectProductAsync(worker), () => worker.IsIn(BuildingState.Idle));
        island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog); // The joy over a new level.
    }

    /// <summary>Lives on the rent until there are so many coins.</summary>
    void Save(long coins)
    {
        while (Amount("coins") < coins)
        {
            island.Player.RunFor(120);
            var house = island.Building("house-1");
            Do(() => Production.TryCollectProductAsync(house), () => house.IsIn(BuildingState.Production));
        }
    }

    /// <summary>
    /// The line breaks while the server works. What can't outlive that is done again, and once more if the game hadn't
    /// noticed the break yet.
    /// </summary>
    void Do(Func<Task<bool>> action, Func<bool> isDone)
    {
        var started = island.Start(action);
        island.Player.RunFor(.02);
        island.Wire.Cut();
        island.Player.Until(() => started.IsCompleted, what: "what was begun");
        island.Connect();
        for (var tries = 0; tries < 3 && !isDone(); tries++)
        {
            island.Finish(island.Start(action));
            island.Connect();
        }
        Assert.True(isDone());
    }
}
