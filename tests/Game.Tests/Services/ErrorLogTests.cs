using System.Text.Json;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Services;

namespace Kestrel.Tidewood.Game.Tests.Services;

public sealed class ErrorLogTests
{
    [Fact]
    public void Errors_reach_the_server_once_and_only_if_the_player_agrees()
    {
        using var island = new TestIsland(keepsWorld: true);
        Log.Error<ErrorLogTests>("nobody may know");
        island.Player.RunFor(1);
        island.Get<ISaveService>().Set(SaveKeys.ConsentStatusForPerformance, true);
        Log.Error<ErrorLogTests>("bread 1 is burnt\nin the kitchen");
        Log.Error<ErrorLogTests>("bread 2 is burnt\nin the kitchen");
        island.Player.RunFor(1);

        var log = JsonDocument.Parse(Assert.Single(File.ReadAllLines(island.Server.File("client.log")))).RootElement;
        Assert.Equal(("ErrorLogTests", "bread 1 is burnt", "in the kitchen", 1),
            (log.GetProperty("origin").GetString(), log.GetProperty("message").GetString(),
                log.GetProperty("stackTrace").GetString(), log.GetProperty("playerId").GetInt32()));
        island.Errors.Clear();
    }
}
