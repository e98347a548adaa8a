using Google.Protobuf;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Ui.Land;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>The islands in their sea, and the land that is bought on them.</summary>
sealed class GroundsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var grounds = game.Service(new BuildingGroundService());
        var views = game.Service(new GroundViews());
        game.Received<IMessage>(grounds.Take);
        game.GameState(GameStateStep.Grounds, state =>
        {
            views.Create();
            return grounds.SetDataAsync(state.BuildingGround, isOwnPlayerData: true, removeNotSetData: true);
        });
        game.GameState(GameStateStep.End, _ => grounds.RefreshEventGrounds());
        game.Service(new GroundQueries());
        game.Service(new BuildingGroundLevelEvaluator());
        game.System<MeadowSystem>();
        game.System<IslandVolumeSystem>();

        game.Service(new ExpansionSigns());
        ExpansionSigns.AddViews(game);
        game.Service(new ExpansionPurchase());
        game.Scene("land/expansion", () => ExpansionScene(game, BuildingGroundType.Home));
        game.Scene("land/expansion-tropical", () => ExpansionScene(game, game.Options.Design.BuildingGrounds[1].Id));
        game.Scene("land/confirm", () => ExpansionPurchase.CreateConfirmDialog(
            game.Get<IBuildingGroundService>()[BuildingGroundType.Home].Current.NextExpansion!));
    }

    static ExpansionContentViewController ExpansionScene(GameSetup game, Design.Id<BuildingGroundType> ground)
    {
        game.Get<IBuildingGroundService>().TryGetNextExpansionRecommendation(ground, out var expansion, out _);
        return new(ground, expansion);
    }
}
