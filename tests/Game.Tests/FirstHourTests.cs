/*
 * Plays a fixed script of a new player's first hour and compares two runs of it, one with every
 * answer delivered and one with the answers to its commands lost. Each step goes through Do, which
 * starts a command, lets the game settle, checks the effect on the client and logs the watched
 * amounts. At the end the server is restarted and its own state is added to the log, so a command
 * carried out twice or not at all shows up as a difference. A separate test loads an old world and
 * collects from its bakery.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Tests;

/// <summary>A player's first hour on a bad line: every command reaches the server, and its answer is lost.</summary>
public sealed class FirstHourTests
{
    /// <summary>
    /// The lists are compared entry by entry, so a failure points to the first step at which the
    /// two runs part.
    /// </summary>
    [Fact]
    public void It_ends_exactly_as_it_does_on_a_good_line() =>
        Assert.Equal(Play(losesAnswers: false), Play(losesAnswers: true));

    [Fact]
    public void A_world_of_the_first_release_plays_on()
    {
        using var island = new TestIsland(oldWorld: true);
        island.Player.Sleep(TimeSpan.FromHours(1));
        var bakery = island.Building("bakery-1");
        var bread = island.Amount("bread");
        // Nothing here starts the bakery, so the production stored in the old world has to run on
        // and finish by itself.
        island.Await(bakery, BuildingState.ProductionFinished);

        var collecting = island.Start(() => island.Get<IProductionService>().TryCollectProductAsync(bakery));
        Assert.True(island.Finish(collecting).CanCollect);
        Assert.True(island.Amount("bread") > bread);
    }

    /// <summary>Returns what was done, and what the restarted server has of it, without times.</summary>
    static List<string> Play(bool losesAnswers)
    {
        // The world must outlive the server's stop, or the restarted server would have nothing to
        // compare.
        using var island = new TestIsland(keepsWorld: true);
        var hour = new FirstHour(island, losesAnswers);
        hour.Play();

        island.Server.Stop();
        // The client has to notice the lost connection before the server returns, so that Connect
        // makes a new login and the state comes from what was stored.
        island.Player.Until(() => !island.Get<INetworkService>().IsConnected.Current);
        island.Server.Start();
        island.Connect();
        var state = island.Ask(new PlayerGameStateRequest());
        return
        [
            .. hour.Log,
            $"level {state.PlayerLevel}, {state.Item}, {state.BuildingGround}",
            .. state.Building.Select(building => $"{building.BuildingId} {building.BalancingId} {building.Grid}"),
        ];
    }

    sealed class FirstHour(TestIsland island, bool losesAnswers)
    {
        /// <summary>
        /// Amounts that go into every log entry; a command paid or charged twice changes at least
        /// one of them.
        /// </summary>
        static readonly string[] Watched = ["coins", "gems", "wheat", "flour", "bread"];

        /// <summary>What the client shows after each command.</summary>
        public List<string> Log { get; } = [];

        static BuildingGroundType Home => TestIsland.Design.BuildingGrounds["home"];

        IBuildingService Buildings => island.Get<IBuildingService>();

        IProductionService Production => island.Get<IProductionService>();

        int Level => island.Get<IPlayerService>().PlayerLevel.Current;

        public void Play()
        {
            // The order matters: the field and windmill supply the bakery, and house-1 pays the
            // rent that Save collects until it is upgraded. The loops end on what the client
            // shows, so both runs must make the same number of passes.
            Build("windmill-1", 28, 49);
            Build("field-1", 32, 49);
            Build("house-1", 38, 45);
            Sell("wheat");
            while (Level < 2 || Amount("flour") < 2) Make("flour", "windmill-1");
            Save(160);
            Build("bakery-1", 41, 49);
            while (Level < 3 || Amount("bread") < 2) Make("bread", "bakery-1");
            Save(300);

            // A full house is in the same state in both runs, however long each took to get here.
            FillHouses();
            // The building takes its new name when the upgrade starts, so house-2 can be looked up
            // before the upgrade is finished.
            Do(() => Buildings.TryUpgradeBuildingAsync(island.Building("house-1")), () => Has("house-2"));
            Finish(island.Building("house-2"), BuildingState.UpgradeFinished);
            Do(() => Buildings.MoveBuildingAsync(island.Building("house-2"), new(31, 45)),
                () => Has("house-2", new GridTransform(31, 45)));

            var bench = TestIsland.Design.Buildings["bench-1"];
            // The script never builds bench-1: the starting world has it. Storing it first is what
            // makes it available for placing from the limited storage.
            Do(() => StoreAsync(island.Building("bench-1")), () => !Has("bench-1"));
            Do(() => Buildings.PlaceBuildingAsync(bench, Home, new(40, 50), takeFromLimitedStorage: true),
                () => Has("bench-1"));

            var grounds = island.Get<IBuildingGroundService>();
            // This call answers with text, so the comparison turns it into the success flag that
            // Do expects.
            Do(async () => await grounds.UnlockExpansionAsync(42, Home.Id, []) == "",
                () => grounds[Home.Id].Current.Unlocked.Contains(42));
        }

        /// <summary>
        /// Without a place, a building of that name anywhere will do; with one, it must stand
        /// exactly there.
        /// </summary>
        bool Has(string name, GridTransform? place = null) => island.Get<Engine.Entities.World>().With<Building>()
            .Any(building => building.Get<Building>().Type.Name == name
                && (place is null || building.Get<GridTransform>() == place));

        long Amount(string item) =>
            island.Get<IPlayerInventoryService>().GetAmount(TestIsland.Design.Resources[item].Item);

        Task<bool> StoreAsync(Entity building)
        {
            // The call isn't awaited yet, because it can't finish until its confirmation dialog is
            // answered. That dialog is already open when the call returns, and Last takes the
            // newest.
            var storing = Buildings.StoreBuildingAsync(building);
            island.Get<IUiStackingService>().Views.OfType<BuildingStorageConfirmationDialog>().Last().Complete(true);
            return storing;
        }

        void Build(string name, int x, int y)
        {
            var place = new GridTransform(x, y);
            Do(() => Buildings.ConstructBuildingAsync(TestIsland.Design.Buildings[name], Home, place),
                () => Has(name, place));
            Finish(island.Building(name), BuildingState.ConstructionFinished);
        }

        void Finish(Entity building, BuildingState finished)
        {
            // Building work stops in a finished state until the player confirms it, so the state
            // is awaited first and must be gone after the command.
            WaitFor(building, finished);
            Do(() => Buildings.FinishBuildingAsync(building), () => !building.IsIn(finished));
        }

        /// <summary>Moves the clock in jumps, which spares most frames of the hour.</summary>
        void WaitFor(Entity building, BuildingState state) => island.Player.Until(() =>
        {
            island.Player.Sleep(TimeSpan.FromSeconds(5));
            return building.IsIn(state);
        }, what: $"the state {state}");

        /// <summary>Nothing but its request key keeps a repeated sale from being paid again.</summary>
        void Sell(string item)
        {
            // Read before the command, as a lower amount afterwards is the sign that the sale took
            // place.
            var before = Amount(item);
            // Created once, outside the action, so that sending belongs to one and the same sale.
            var sale = new SellResourcesRequest { SellItem = { TestIsland.Item(item, 1) } };
            Do(async () => await island.Get<INetworkService>().SendNetworkMessageAsync(sale) != null,
                () => Amount(item) < before);
        }

        /// <summary>Makes one, and first whatever it takes.</summary>
        void Make(string product, string building)
        {
            // The calls to itself end at wheat, which needs nothing made first. Bread may call for
            // flour and flour for wheat, so it goes three deep at most.
            var recipe = TestIsland.Design.Recipes[product];
            while (Amount("wheat") < 6 && product != "wheat") Make("wheat", "field-1");
            while (Amount("flour") < 2 && product == "bread") Make("flour", "windmill-1");
            var worker = island.Building(building);
            Do(() => Production.StartProductionAsync(worker, recipe, 1), () => !worker.IsIn(BuildingState.Idle));
            WaitFor(worker, BuildingState.ProductionFinished);
            // A workshop is idle after collecting, while a house goes straight back to production,
            // so Save checks for that state instead.
            Do(() => CollectAsync(worker), () => worker.IsIn(BuildingState.Idle));
        }

        /// <summary>Collects rent until there are so many coins.</summary>
        void Save(long coins)
        {
            while (Amount("coins") < coins)
            {
                FillHouses();
                // Looked up by name, so saving works only before the upgrade turns this house into
                // house-2.
                var house = island.Building("house-1");
                Do(() => CollectAsync(house), () => house.IsIn(BuildingState.Production));
            }
        }

        /// <summary>The rent of a full house doesn't depend on how long the reconnections took.</summary>
        void FillHouses()
        {
            // The sleep moves the clock past the time a house needs to fill, and the two seconds
            // of frames let the game catch up with it.
            island.Player.Sleep(TimeSpan.FromMinutes(30));
            island.Player.RunFor(2);
        }

        async Task<bool> CollectAsync(Entity building) =>
            (await Production.TryCollectProductAsync(building)).CanCollect;

        /// <summary>
        /// Carries out one step of the script. On a good line the action must also report success;
        /// with a lost answer its result is ignored, and only isDone decides. That check reads the
        /// client's state after a second of frames, so it holds for both runs.
        /// </summary>
        void Do(Func<Task<bool>> action, Func<bool> isDone)
        {
            if (losesAnswers)
                LoseAnswerTo(action);
            else
                Assert.True(island.Finish(island.Start(action)));

            island.Player.RunFor(1); // A new level is asked for by the game itself.
            // Dialogs opened by the step, such as for a new level, would otherwise still be there
            // for the next one.
            island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
            Assert.True(isDone());
            Log.Add(string.Join(", ", Watched.Select(item => $"{Amount(item)} {item}")));
        }

        /// <summary>The game then sends the command again, or finds its result in the state after the login.</summary>
        void LoseAnswerTo(Func<Task<bool>> action)
        {
            Task<bool>? started = null;
            // The action has to start inside LoseAnswer, so that the answer lost is its own. The
            // delegate runs before LoseAnswer returns, which is why the task is set when Finish
            // waits for it.
            island.LoseAnswer(() => started = island.Start(action));
            island.Finish(started!);
        }
    }
}
