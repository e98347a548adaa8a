using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Data.Stores;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Data;

/// <summary>What the player and the guild own, and what can be had for it.</summary>
sealed class DataFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var player = game.Service(new PlayerInventoryService());
        var guild = game.Service(new GuildInventoryService());
        game.Service(new PlayerFacts());
        game.Service(new RequirementService());
        game.Service(new RequirementDialogService());
        game.Service(new PlayerRequests());
        game.Received<IMessage>(player.Take);
        game.Received<IMessage>(guild.Take);
        game.GameState(GameStateStep.Items, state => player.Replace(state.Item));
        game.GameState(GameStateStep.Guild, state => guild.Replace(state.GuildItem));
        AddHud(game);
        AddScenes(game);
    }

    static void AddHud(GameSetup game)
    {
        var constants = game.Options.Design.Constants;
        game.Hud(HudPlace.TopRight, 30, () => new AmountCounter(constants.SoftCurrency) { More = 250 });
        game.Hud(HudPlace.TopRight, 40, () => new AmountCounter(constants.HardCurrency) { More = 20 });
        game.Hud(HudPlace.BottomRight, 20, () => new StorageButton());
    }

    static void AddScenes(GameSetup game)
    {
        var design = game.Options.Design;
        game.Scene("missing/goods", () => Missing(Some("bread", 3), Some("wood", 12)));
        game.Scene("missing/workers", () => Missing(Some("population", 2)));
        game.Scene("missing/gems", () => Missing(Some("gems", 40)));
        game.Scene("storage", () => new StorageDialog());
        game.Scene("storage/full", () => new StorageDialog { WantsRoomFor = [Some("bread", 100)] });

        MissingResourcesDialog Missing(params IReadOnlyList<ItemAmount> items) => new(items);
        ItemAmount Some(string resource, long amount) => new(design.Resources[resource].Item, amount);
    }
}
