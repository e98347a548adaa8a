using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class TradeCommands : ChangingCommands
{
    protected override ChangingCommand[] Cases =>
    [
        new(Add(Coins, 5)),
        new(new BuyResourcesRequest { RequestedBuyItem = { Item(Wheat, 3) }, ExpectedCostItem = Item(Gems, 5) })
        {
            Wrong =
            [
                new BuyResourcesRequest { RequestedBuyItem = { Item(Wheat, 3) }, ExpectedCostItem = Item(Gems, 4) },
                new BuyResourcesRequest { RequestedBuyItem = { Item(Wheat, -3) }, ExpectedCostItem = Item(Gems, -4) },
                new BuyResourcesRequest { RequestedBuyItem = { Item(Loaf, 1) } },
            ],
        },
        new(new SellResourcesRequest { SellItem = { Item(Wheat, 1), Item(Wheat, 2) } })
        {
            Wrong = [new SellResourcesRequest { SellItem = { Item(Wheat, 6), Item(Wheat, 6) } }],
        },
        new(new DrawFromRandomResourceContainerRequest { ContainerItem = Item(Crate, 2) })
        {
            Before = [Add(Crate, 2)],
            Wrong = [new DrawFromRandomResourceContainerRequest { ContainerItem = Item(Crate, 3) }],
        },
    ];
}
