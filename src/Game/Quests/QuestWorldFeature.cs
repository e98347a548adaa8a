/*
 * Registers the systems, models and views through which quests appear on the island: quest givers,
 * items to find, scenery and the things of daily quests. Most names of views are gathered from the
 * design, so a figure or item that a design record newly mentions gets its view without a change
 * here.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Daily;
using Kestrel.Tidewood.Game.Quests.Givers;
using Kestrel.Tidewood.Game.Quests.Scenery;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>Quests on the island: who gives them, what there is to find, and what they leave standing.</summary>
sealed class QuestWorldFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var design = game.Options.Design;
        foreach (var (key, shape) in QuestModels.All) game.Model(key, shape);

        game.System<QuestGiverOccupationSystem>();
        game.System<QuestGiverCleanupSystem>();
        game.System<QuestGiverInteractByTapSystem>();
        game.System<NpcOutOfEarshotSystem>();
        game.System<UpdateQuestStateViewSystem>();
        // Figures come from the residents and from story quests that name an asset for their
        // giver; OfType drops the quests that name none.
        var givers = design.Npcs.Select(npc => npc.View)
            .Concat(design.Quests.Select(quest => quest.QuestGiverAssetReference).OfType<string>());
        // Residents and quests can share a figure, so duplicates go before the views are
        // registered by key.
        foreach (var figure in givers.Distinct())
            game.View(QuestIndicator.ViewOf(figure), () => QuestIndicator.CreateView(figure));

        game.System<QuestTaskVisualInteractByTapSystem>();
        var hidden = design.QuestTaskConfigs.SelectMany(config => config.QuestTaskVisual);
        foreach (var model in hidden.Select(item => item.View).Distinct())
            game.View(QuestItemView.KeyOf(model), () => new QuestItemView(model));

        game.System<DisableBuildingAccordingToQuestStatusSystem>();
        var scenery = game.Service(new QuestMapVisualSpawner());
        // Registering the spawner doesn't start it; that waits for the End step of the game state.
        game.GameState(GameStateStep.End, _ => scenery.Start());
        // The beacon gets a view of its own, which plays a show when it appears. The other models
        // share QuestMapVisual.
        foreach (var model in QuestMapVisualSpawner.VisualsOf(design).Select(each => each.Visual.View).Distinct())
            game.View(
                QuestMapVisual.KeyOf(model),
                () => model == BeaconLight.Light ? new BeaconLight() : new QuestMapVisual(model));

        game.System<DailyQuestEntityTapSystem>();
        game.System<HandleDailyQuestEntityInteractableSystem>();
        game.System<DailyQuestCarrierSystem>();
        DailyQuestView.AddTo(game);
    }
}
