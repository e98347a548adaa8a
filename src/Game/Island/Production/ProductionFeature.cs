using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.Production;

/// <summary>Starting, skipping, cancelling and collecting what buildings make.</summary>
sealed class ProductionFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new ProductionService());
        var checker = game.Service(new FineOrInstantRecipeOwnerChecker());
        game.GameState(GameStateStep.Begin, _ => checker.StopListening());
        game.GameState(GameStateStep.End, _ => checker.StartListening());
        game.System<StartConstantProductionSystem>();
        game.System<HandleConstantProductionBuildingSelectableSystem>();
        game.System<HandleLockedConstantProductionBuildingTappedSystem>();
    }
}
