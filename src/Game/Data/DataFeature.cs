using Google.Protobuf;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;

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
        game.Received<IMessage>(player.Take);
        game.GameState(GameStateStep.Items, state => player.Replace(state.Item));
        game.GameState(GameStateStep.Guild, state => guild.Replace(state.GuildItem));
    }
}
