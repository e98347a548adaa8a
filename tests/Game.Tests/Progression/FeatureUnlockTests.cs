using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Tests.Progression;

public sealed class FeatureUnlockTests : IDisposable
{
    static readonly Id<FeatureUnlockType> Fishing = new(1), SecondIsland = new(2), Guild = new(3);

    static readonly DesignData Design = new()
    {
        FeatureUnlocks =
        [
            new() { Id = Fishing, Requirements = new() { MinPlayerLevel = 3 } },
            new() { Id = SecondIsland, Requirements = new() { MinPlayerLevel = 3 }, AutoUnlock = false },
            new() { Id = Guild, Requirements = new() { MinPlayerLevel = 9 } },
        ],
    };

    readonly ScriptedGame game = new(Design);

    public FeatureUnlockTests()
    {
        game.Server.UnlocksFeatures = false;
        game.Server.Answer = request =>
            new UnlockFeatureResponse { FeatureId = ((UnlockFeatureRequest)request).FeatureId };
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Features_open_by_themselves_or_wait_for_the_player()
    {
        game.Enter(new() { PlayerLevel = 3 });
        Assert.Equal("Unlocked Ready Locked", States);

        Assert.True(game.Get<IFeatureUnlockService>().UnlockFeatureAsync(SecondIsland).Result);
        Assert.Equal("Unlocked Unlocked Locked", States);

        game.Enter(new() { PlayerLevel = 3, FeatureId = { Guild.Value } });
        Assert.Equal("Unlocked Ready Unlocked", States);
    }

    [Fact]
    public void What_the_server_refuses_stays_closed_until_it_agrees()
    {
        var agrees = game.Server.Answer;
        game.Server.Answer = _ => throw new NetworkException(CommandCode.UnlockFeature, StatusCode.PlayerLevelTooLow);
        game.Enter(new() { PlayerLevel = 3 });
        Assert.Equal("Ready Ready Locked", States);
        Assert.Single(game.Errors);
        game.Errors.Clear();

        game.Server.Answer = agrees;
        game.Enter(new() { PlayerLevel = 3 });
        Assert.Equal("Unlocked Ready Locked", States);
    }

    string States => string.Join(' ', Design.FeatureUnlocks
        .Select(feature => game.Get<IFeatureUnlockService>().State(feature.Id).Current));
}
