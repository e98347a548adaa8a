/*
 * Gives a test island the stock, level and buildings that a test wants to start from. Items come
 * from a cheat request to the server, while building and production go through the same services
 * as the game. Steps that can be refused are asserted here, so a failed preparation stops the test
 * at its cause.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Levels;

namespace Kestrel.Tidewood.Game.Tests.Island;

/// <summary>Brings an island to where a test begins.</summary>
static class IslandGifts
{
    extension(TestIsland island)
    {
        public void Give(params (string Name, long Amount)[] items) =>
            island.Ask(new AddItemsCheatRequest
            {
                Item = { items.Select(item => TestIsland.Item(item.Name, item.Amount)) }
            });

        /// <summary>With all the celebrations on the way.</summary>
        public void GrowTo(int level)
        {
            var needed = TestIsland.Design.PlayerLevels[$"level-{level}"].Requirements!.CurrentResourceState.Single();
            island.Give(("experience", needed.Amount));
            var player = island.Get<IPlayerService>();
            var levelUps = island.Get<ILevelUpService>();
            // Level-up dialogs hold up the climb, so each round completes one if it is open.
            // Reaching the level isn't enough: the last celebration must have ended too.
            island.Player.Until(() =>
            {
                island.Player.Find<LevelUpDialog>()?.Complete(true);
                return player.PlayerLevel.Current == level && !levelUps.LevelUpInProgress.Current;
            });

            // Chests that came with the levels open by themselves, and what is in them is chance.
            for (var quiet = 0; quiet < 30; quiet++)
            {
                island.Player.RunFor(1 / 60d);
                // The check for Ended applies to both kinds of dialog, so one that is already
                // closing isn't completed a second time.
                if (island.Player.Find<View>(view => view is RewardCelebrationStepDialog
                        or RewardCelebrationSummaryDialog && !view.Ended.IsCompleted) is not { } chest) continue;
                chest.CompleteWithDefault();
                // Starts the count afresh, as one chest may follow another. The loop ends after
                // about half a second without any, at 1/60 of a second per step.
                quiet = 0;
            }
        }

        public void Start(Entity building, string recipe, int portions = 1) => Assert.True(island.Finish(
            island.Get<IProductionService>()
                .StartProductionAsync(building, TestIsland.Design.Recipes[recipe], portions)));

        /// <summary>A building that stands already.</summary>
        public Entity Build(string name, int x, int y)
        {
            // Construct returns while the site is still being built. The building has to reach
            // ConstructionFinished before it can be finished by hand.
            var building = island.Construct(name, x, y);
            island.Await(building, BuildingState.ConstructionFinished);
            Assert.True(island.Finish(island.Get<IBuildingService>().FinishBuildingAsync(building)));
            return building;
        }

        /// <summary>One that is just being built.</summary>
        public Entity Construct(string name, int x, int y)
        {
            var type = TestIsland.Design.Buildings[name];
            var home = TestIsland.Design.BuildingGrounds["home"];
            Assert.True(island.Finish(
                island.Get<IBuildingService>().ConstructBuildingAsync(type, home, new(x, y))));
            // Building picks the newest of that name, which is the one just placed, even if others
            // like it stood there before.
            return island.Building(name);
        }
    }
}
