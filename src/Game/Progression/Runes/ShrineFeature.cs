/*
 * Registers the shrine with the game: its service, models, building, tap system, buff bar and
 * three scenes that open its dialogs. The game state and a cheat's answer both feed SetActiveRunes
 * on the one service that the rest reads from. The building is created once setup is complete,
 * since it needs the world.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Runes;

/// <summary>Runes on the shrine make the island better for a while.</summary>
sealed class ShrineFeature : IFeature
{
    const float SeamlessZoomScale = 2;

    public void AddTo(GameSetup game)
    {
        var shrine = game.Service(new ShrineService());
        game.GameState(GameStateStep.Runes, state => shrine.SetActiveRunes(state.Rune));
        game.Received<SetRuneRemainingTimeCheatResponse>(answer => shrine.SetActiveRunes(answer.Rune));

        ShrineModels.AddTo(game);
        game.View(ShrineModels.Shrine, () => new ShrineBuildingRuneHandler());
        game.System<ShrineBuildingTapSystem>();
        // ShrineBuildingTag is what ShrineBuildingTapSystem looks for; without it the building
        // would not answer taps.
        game.WhenComplete(() => game.Get<Engine.Entities.World>()
            .CreateOnSlot(ShrineModels.Shrine, WorldSlotType.Shrine, SeamlessZoomScale)
            .Set<ShrineBuildingTag>().Set<IgnoreSelectionByTapTag>().Set<PlayerOwnedTag>());

        var design = game.Options.Design;
        game.HudBuffSource(() => new HudRuneBuffHandler(design.Constants.RuneSlotLimit));
        game.Hud(HudPlace.TopCenter, 10, CreateBar);

        game.Scene("shrine/empty", async () =>
        {
            await OwnOfEachRuneAsync(0);
            return new ShrineDialog();
        });
        game.Scene("shrine/runes", async () =>
        {
            await OwnOfEachRuneAsync(3);
            // A rune that is still running is left alone, so opening the scene again uses up no
            // other.
            if (shrine.GetActiveRunes() is []) await shrine.ActivateRuneAsync(design.Runes[0].Id);
            return new ShrineDialog();
        });
        game.Scene("shrine/confirm", () => new ActivateRuneConfirmationDialog(design.Runes[1].Id));

        // Collects the buff sources as the bar is made, not while this feature is being added.
        HudBuffHandler CreateBar() => new(game.All<Func<AHudBuffSourceHandler>>().Select(create => create()));

        Task OwnOfEachRuneAsync(int amount)
        {
            var inventory = game.Get<IPlayerInventoryService>();
            // Sends the difference, which may be negative: to own 3, a stock of 5 gives -2 and an
            // empty one gives 3.
            var changes = design.Runes
                .Select(rune => rune.Cost with { Amount = amount - inventory.GetAmount(rune.Cost.Item) });
            return game.Get<INetworkService>()
                .SendNetworkMessageAsync(new AddItemsCheatRequest { Item = { changes.ToRepeatedItemParams() } });
        }
    }
}
