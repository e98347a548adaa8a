/*
 * Checks that expansions without a valid place on the ground are given one, and that each move is
 * sent to the server. The class is itself the feature that registers the services under test, and
 * a scripted server applies each move to its own copy of the record.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class ExpansionPositioningTests : IFeature
{
    void IFeature.AddTo(GameSetup game)
    {
        game.Service<ITidewoodGlobalsService>(new TidewoodGlobalsService());
        game.Received<IMessage>(game.Service(new BuildingGroundService()).Take);
    }

    [Fact]
    public void Land_without_a_place_gets_the_next_ones_of_the_unlock_order()
    {
        using var game = new ScriptedGame(this);
        var order = TestIsland.Design.BuildingGrounds[BuildingGroundType.Home].Layout.ExpansionUnlockOrder;
        var record = new BuildingGroundParam { BalancingId = BuildingGroundType.Home.Value };
        record.Expansion.Add(new ExpansionParam { ExpansionId = 1, ClientId = order[0] });
        // Two expansions lack a usable place: one leaves ClientId at its default of 0, the other
        // has a number beyond the layout.
        record.Expansion.Add([new() { ExpansionId = 2 }, new() { ExpansionId = 3, ClientId = int.MaxValue }]);
        var stored = record.Clone();
        game.Server.Answer = request =>
        {
            var move = (MoveExpansionRequest)request;
            // Expansion ids start at 1 and the list at 0, so expansion 2 is found at index 1.
            stored.Expansion[move.ExpansionId - 1].ClientId = move.ClientId;
            return new MoveExpansionResponse { BuildingGround = stored.Clone() };
        };

        var grounds = game.Get<IBuildingGroundService>();
        // The scripted answers come at once, so the task must already be complete.
        Assert.True(grounds.SetDataAsync([record], isOwnPlayerData: true).IsCompletedSuccessfully);
        Assert.Equal(order.Take(3), stored.Expansion.Select(expansion => expansion.ClientId));
        Assert.Equal(3, grounds[BuildingGroundType.Home].Current.ServerExpansionIds[order[2]]);
        // Only expansions 2 and 3 are moved; the first keeps its place and costs no request.
        Assert.Equal(2, game.Server.Requests.Count);
    }
}
