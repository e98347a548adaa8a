/*
 * Registers the views, the ten systems and a sample scene for advice givers. The systems don't
 * call each other: they pass an advice giver on through timers and tags, from a slot on a building
 * through waiting, tap and speech to its destruction.
 */
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.Production.Advice;

/// <summary>Islanders who tell a new player what an idle building is good for.</summary>
sealed class ProductionAdviceFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // A group without an advice giver yields null, which OfType drops. Groups may share a
        // model, and Distinct below keeps its template from being registered twice.
        var advice = game.Options.Design.BuildingGroups.Select(group => group.AdviceGiver?.View).OfType<string>();
        foreach (var model in advice.Distinct())
            game.View(ProductionAdviceGiverView.TemplateFor(model), () => new ProductionAdviceGiverView(model));
        game.System<ProductionAdviceGiverSlotSystem>();
        game.System<ProductionAdviceGiverSpawnTimerSystem>();
        game.System<ProductionAdviceGiverViewSpawnSystem>();
        game.System<ProductionAdviceGiverInteractableByTapSystem>();
        game.System<ProductionAdviceGiverSpeechBubbleExpandSystem>();
        game.System<ProductionAdviceGiverDespawnSystem>();
        game.System<ProductionAdviceGiverBackSystem>();
        game.System<ProductionAdviceGiverBuildingSelectedSystem>();
        game.System<ProductionAdviceGiversLevelLimitReachedSystem>();
        game.System<ProductionAdviceGiverDestroySystem>();
        game.Scene("production/advice", () =>
            new ProductionAdviceGiverSpeechBubble("windmill") { Align = Align.Center });
    }
}
