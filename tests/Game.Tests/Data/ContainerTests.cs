/*
 * Plays a client with CelebrationsFeature and ContainerFeature against a scripted server, and
 * checks how chests are asked for and how their chances are worked out. The field makes one
 * ScriptedGame for each test case and Dispose ends it, since xUnit builds the class anew for each.
 * The server's Answer is set before Enter brings the chests in, so that the first request already
 * meets it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Tests.Data;

public sealed class ContainerTests : IDisposable
{
    static readonly InventoryItemData Flotsam = TestIsland.Design.Resources["flotsam"].Item;

    readonly ScriptedGame game = new(new CelebrationsFeature(), new ContainerFeature());

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(StatusCode.NoRewardsDrawn, 1)]
    [InlineData(StatusCode.InvalidContainerId, 1)]
    [InlineData(StatusCode.NotEnoughResources, 2)]
    [InlineData(StatusCode.Ok, 11)]
    public void A_chest_that_does_not_go_away_is_not_asked_for_endlessly(StatusCode status, int requests)
    {
        // None of these answers takes a chest away, which is the case that could loop. Requests
        // for the inventory count as well.
        game.Server.Answer = request => request is InventoryInfoRequest ? new InventoryInfoResponse()
            : status == StatusCode.Ok ? new DrawFromRandomResourceContainerResponse()
            : throw new NetworkException(CommandCode.DrawFromRandomResourceContainer, status);

        game.Enter(new() { Item = { new ItemTransaction(Flotsam, 3).ToItemParam(), TestIsland.Item("seaChest", 1) } });
        game.Player.RunFor(1);

        Assert.Equal(requests, game.Server.Requests.Count);
        var first = (DrawFromRandomResourceContainerRequest)game.Server.Requests[0];
        Assert.Equal(new(Flotsam, 3), first.ContainerItem.ToItemTransaction());
        game.Errors.Clear();
    }

    [Fact]
    public void Chances_leave_out_what_is_locked_and_begin_with_the_rarest()
    {
        game.Enter(new() { PlayerLevel = 1 });
        var chest = new RandomResourceContainerType
        {
            Content = [new() { Weight = 3 }, new() { Weight = 4, Requirement = new() { MinPlayerLevel = 2 } }, new()],
        };
        var chances = RandomResourceContainerInfoDataFactory.CreateItemViewData(chest, game.Get<IPlayerFacts>());
        // At level 1 the entry for level 2 falls out together with its weight of 4. The weight of
        // 3 and the last entry, which counts as 1, make 4: 1/4 comes first, then 3/4.
        Assert.Equal([.25f, .75f], chances.Select(chance => chance.Probability));
    }
}
