using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Start;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Tests.Island;

/// <summary>Finds and taps buildings as a player does.</summary>
static class IslandHand
{
    extension(TestIsland island)
    {
        /// <summary>Until nothing hides the island any more.</summary>
        public TestIsland Enter()
        {
            island.Player.Until(() => island.Player.Find<LoadingScreen>() is null);
            return island;
        }

        /// <summary>The newest one of this kind and level.</summary>
        public Entity Building(string name) => island.Get<Engine.Entities.World>().With<Building>()
            .Last(building => building.Get<Building>().Type.Name == name);

        public void Tap(Entity building) => island.Player.ClickAt(
            island.Get<WorldCamera>().ToWindow(building.Get<WorldPosition>().Value).Point);

        public void FlyToAndTap(Entity thing)
        {
            island.Get<IGameCamera>().Place(thing.Get<WorldPosition>().Value);
            island.Player.RunFor(.6);
            if (thing.Exists) island.Tap(thing); // An event that ends takes its things along.
        }

        /// <summary>Once it has appeared and come to rest.</summary>
        public void ClickSettled<T>(Func<T, bool>? where = null) where T : UiNode
        {
            island.Player.Wait(where);
            island.Player.RunFor(.6);
            island.Player.Click(island.Player.Wait(where));
        }

        /// <summary>Goes to a newcomer's island. What belongs to the player is set aside until the return.</summary>
        public void VisitNewcomer()
        {
            using (new TestIsland(guestOf: island)) { }
            island.Run(() => island.Get<IVisitOtherPlayerService>().VisitOtherPlayerAsync(2));
            Assert.True(island.Get<IVisitOtherPlayerService>().IsVisitingAnotherPlayer);
        }

        public void ReturnHome() => island.Run(island.Get<IVisitOtherPlayerService>().ReturnToOwnArchipelagoAsync);

        public void Await(Entity building, BuildingState state) =>
            island.Player.Until(() => building.IsIn(state), limit: 600, what: $"the state {state}");
    }
}
