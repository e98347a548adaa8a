using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Builders;

/// <summary>Only so many buildings are built or upgraded at once.</summary>
sealed class BuildersFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new BuildersService());
        game.Scene("build/builders-busy", () =>
        {
            // A made-up site, and the builders of the last island: the gallery's world has none of them free.
            var site = game.Get<Engine.Entities.World>().Create().Set<Disabled>().Set(BuildingState.Construction)
                .Set(game.Get<BuildingRecords>().Own.First().Get<Building>())
                .Set(new TimerData(600, game.Get<ITimeService>().CurrentUtcTimestampInt + 400));
            var island = game.Options.Design.BuildingGrounds.Last(ground => !ground.IsGuildOwned);
            return new ConstructionLimitReachedDialog(island.BuildingSlots, [site]);
        });
    }
}
