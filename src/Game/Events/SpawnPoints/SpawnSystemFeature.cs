/*
 * Wires collectibles into the game: services, the login step, the tap system, models, views and
 * two scenes that show them without playing. The definition service is passed to the listener
 * directly, because the listener also uses Knows and Forget, which the interface doesn't offer.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;

namespace Kestrel.Tidewood.Game.Events.SpawnPoints;

/// <summary>Collectibles: things that appear at fixed points of the islands, and are picked up with a tap.</summary>
sealed class SpawnSystemFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var design = game.Options.Design;
        var spawns = game.Service(new SpawnSystemDefinitionService());
        game.Service(new SpawnSystemPointVisualSpawner());
        game.Service(new SpawnSystemListener(spawns));
        // Not awaited: the login needn't wait for zones to start.
        game.GameState(GameStateStep.SpawnSystems,
            state => Guard.InBackground(() => spawns.SetSpawnSystemDefinitionsAsync(state.SpawnSystem)));
        game.System<SpawnSystemInteractByTapSystem>();

        game.Models(CollectibleModels.AddTo);
        // Several containers may share a view, so Distinct keeps each key from being registered
        // twice. The spawner builds its keys from the same container.View.
        var models = design.SpawnSystemContainers.Select(container => container.View).Distinct().ToList();
        foreach (var model in models) game.View(CollectibleView.KeyOf(model), () => new CollectibleView(model));

        game.Scene("models/collectibles", () => new Row
        {
            Children = [.. models.Select(model => new ModelView(model) { Width = 240, Height = 240 })],
        });
        // Fills the dialog from the design's barrel, so it needs no request and no player. The ids
        // "driftage" and "barrel" must exist in the design.
        game.Scene("collectibles/reward", () =>
        {
            var dialog = new SpawnSystemRewardDialog(design.SpawnSystemDefinitions["driftage"]);
            var items = design.SpawnSystemContainers["barrel"].Items;
            dialog.ShowRewards(items.Select(gain => new InventoryChange(gain.Item, 0, gain.Amount)));
            return dialog;
        });
    }
}
