using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Production;

/// <summary>
/// Houses bring rent by themselves, but some only once the player has come far enough: then somebody must begin.
/// </summary>
sealed class ConstantProductions : GameService
{
    protected override void Initialize()
    {
        Events.AddListener<PlayerLevelUpEvent>(_ => Begin());
        Events.AddListener<BuildingGroundLevelUpEvent>(_ => Begin());
        Get<INetworkService>().IsConnected.Watch(isConnected => { if (isConnected) Begin(); });
    }

    void Begin()
    {
        foreach (var building in Get<Engine.Entities.World>().With<Building>().Without<OtherPlayerOwnedTag>())
        {
            if (!building.IsIn(BuildingState.Idle) || RecipeOf(building) is not { } recipe) continue;
            if (!recipe.Requirements.AreMet(Get<IPlayerFacts>())) continue;
            var (id, made) = (building.Get<Building>().Id, recipe.Id.Value);
            Guard.InBackground(() => Get<INetworkService>().Send(
                new StartProductionRequest { BuildingId = id, RecipeId = made, StackSize = 1 }));
        }
    }

    RecipeType? RecipeOf(Entity building) =>
        Design.Levels.Recipes(building.Get<Building>().Type.Id).FirstOrDefault(recipe => recipe.HasConstantProduction);
}
