using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class TradeCommands : ChangingCommands
{
    protected override ChangingCommand[] Cases =>
    [
        new(Add(Coins, 5)),
        new(Buy(Item(Wheat, 3), gems: 5))
        {
            Refused =
            {
                { Buy(Item(Wheat, 3), gems: 4), DifferingExpectedResources },
                { Buy(Item(Wheat, -3), gems: -4), InvalidInventoryItemAmount },
                { Buy(Item(Loaf, 1), gems: 0), ResourceCannotBeBought },
            },
        },
        new(Sell(Item(Wheat, 1), Item(Wheat, 2)))
        {
            Refused = { { Sell(Item(Wheat, 6), Item(Wheat, 6)), NotEnoughResources } },
        },
        new(Open(2)) { Before = [Add(Crate, 2)], Refused = { { Open(3), NotEnoughResources } } },
    ];

    static BuyResourcesRequest Buy(ItemParam goods, int gems) =>
        new() { RequestedBuyItem = { goods }, ExpectedCostItem = Item(Gems, gems) };

    static SellResourcesRequest Sell(params ItemParam[] goods) => new() { SellItem = { goods } };

    static DrawFromRandomResourceContainerRequest Open(int crates) => new() { ContainerItem = Item(Crate, crates) };
}
