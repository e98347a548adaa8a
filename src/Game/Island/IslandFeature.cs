using Google.Protobuf;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island;

/// <summary>The player's land, and everything that is built on it.</summary>
sealed class IslandFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new IslandRequests());
        AddGrounds(game);
        game.Service(new ProductionService());
        game.Service(new ConstantProductions());
        game.Service(new RecipeKnowledge());
        game.System<WorldSlotSystem>();
    }

    static void AddGrounds(GameSetup game)
    {
        var grounds = game.Service(new BuildingGroundService());
        game.Received<IMessage>(grounds.Take);
        game.GameState(GameStateStep.Grounds, state => grounds.ReplaceAsync(state.BuildingGround));
        game.Service(new GroundLevels());
        game.Service(new GroundViews());
        game.Service(new ExpansionSigns());
        game.View(ExpansionSigns.Template, ExpansionSigns.CreateView);
        game.System<MeadowSystem>();
        game.Service(new LandInView());
        game.System<LandInViewSystem>();
        game.Hud(HudPlace.TopRight, 20, () => new AmountCounter(game.Options.Design.BuildingGrounds[0].Workers));
    }
}
