using Google.Protobuf;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Builders;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island;

/// <summary>The player's land, and everything that is built on it.</summary>
sealed class IslandFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new IslandRequests());
        AddGrounds(game);
        AddBuildings(game);
        game.Service(new ProductionService());
        game.Service(new ConstantProductions());
        game.Service(new RecipeKnowledge());
        game.System<WorldSlotSystem>();

        game.Service(new BuildersService());
        game.Service(new BuildingPlacement());
        game.System<LiftByLongPressSystem>();
        game.System<DragBuildingSystem>();
        game.System<MoveByTapSystem>();
        game.System<HeldBuildingSystem>();

        game.Service(new IslandPicker());
        game.Service(new BuildingSelection());
        game.System<InputInteractableSystem>();
        game.System<BuildingTapSystem>();
        game.System<OpenViewOnTapSystem>();
        game.System<SelectByTapSystem>();
        game.System<HighlightSystem>();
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

    static void AddBuildings(GameSetup game)
    {
        game.Service(new BuildingSpace());
        game.Service(new BuildingFacts());
        game.Service(new BuildingService());
        var buildings = game.Service(new BuildingRecords());
        game.Received<IMessage>(buildings.Take);
        game.GameState(GameStateStep.Buildings, state => buildings.Replace(BuildingList.Island, state.Building));
        game.GameState(GameStateStep.Guild, state => buildings.Replace(BuildingList.Guild, state.GuildBuilding));
        game.System<BuildingTimerSystem>();
    }
}
