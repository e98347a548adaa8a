using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class ProductionCommands : ChangingCommands
{
    protected override ChangingCommand[] Cases =>
    [
        new(Bake(2))
        {
            Wrong =
            [
                Bake(0), Bake(4),
                new StartProductionRequest { BuildingId = FirstHut, RecipeId = Bread, StackSize = 1 },
            ],
        },
        new(new StartMultiProductionRequest { BuildingId = FirstBakery, RecipeId = Bread, StackSize = 1 })
        {
            Wrong = [new StartMultiProductionRequest { BuildingId = FirstHut, RecipeId = Rent, StackSize = 1 }],
        },
        new(new CollectProductsRequest { BuildingId = FirstBakery })
        {
            Before = [Bake(2), new SkipBuildingTimesCheatRequest { BuildingId = FirstBakery }],
            Wrong = [new CollectProductsRequest { BuildingId = FirstHut }],
        },
        new(new CancelProductionRequest { BuildingId = FirstBakery })
        {
            Before = [Bake(2)],
            Wrong = [new CancelProductionRequest { BuildingId = FirstHut }],
        },
    ];
}
