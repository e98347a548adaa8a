using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Data.Stores;

namespace Kestrel.Tidewood.Game.Data;

/// <summary>The design data, what the player and the guild own, and what can be had for it.</summary>
sealed class DataFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new BalancingDataService(game.Options.Content, game.Options.Design));
        var player = game.Service(new PlayerInventoryService());
        var guild = game.Service(new GuildInventoryService());
        game.Service(new PlayerFacts());
        game.Service(new RequirementService());
        game.Service(new PlayerRequests());
        game.Received<IMessage>(player.Take);
        game.GameState(GameStateStep.Items, state => player.Replace(state.Item));
        game.GameState(GameStateStep.Guild, state => guild.Replace(state.GuildItem));
        AddScenes(game);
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
