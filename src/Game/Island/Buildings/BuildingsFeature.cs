using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings.Conditions;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>One entity for each building, and the commands that change them.</summary>
sealed class BuildingsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        AddIcons(game.Get<Portraits>(), game.Options.Design);
        game.Service(new BuildingSpace());
        game.Service(new BuildingFacts());
        game.Service(new BuildingService());
        game.Service(new BuildingSkinsService());
        game.Service(new BuildingTraits(game.All<BuildingDialog>()));
        game.Service(new BuildingConditions(game.Stage.Tools, game.Stage.Events));
        var buildings = game.Service(new BuildingRecords());
        game.Received<IMessage>(buildings.Take);
        game.GameState(GameStateStep.Buildings, state => buildings.SetData(BuildingList.Island, state.Building));
        game.GameState(GameStateStep.Guild, state => buildings.SetData(BuildingList.Guild, state.GuildBuilding));
        game.System<BuildingTimerSystem>();
        game.System<DisableWhenEventIsNotRunningSystem>();
    }

    /// <summary>Tasks and rewards show a building as the player will find it in the build menu.</summary>
    static void AddIcons(Portraits portraits, DesignData design)
    {
        foreach (var group in design.BuildingGroups)
            if (design.Levels.Of(group.Id).FirstOrDefault() is { } first)
                portraits.AddModelIcon(group.ModelIcon, first.View);
    }
}
