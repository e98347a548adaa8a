/*
 * Supplies the requests that start, collect and cancel production. FirstBakery is idle at the
 * outset and FirstHut is already producing, and the refusals rely on that difference.
 */
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class ProductionCommands : ChangingCommands
{
    protected override ChangingCommand[] Cases =>
    [
        new(Bake(2))
        {
            // Stacks of 0 and 4 fall outside the allowed range, 2 within it. The last two variants
            // copy a valid Bake(1), so only the recipe or the building can be at fault.
            Refused =
            {
                { Bake(0), InvalidRecipeStackSize },
                { Bake(4), InvalidRecipeStackSize },
                { new StartProductionRequest(Bake(1)) { RecipeId = Rent }, RecipeNotUsable },
                { new StartProductionRequest(Bake(1)) { BuildingId = FirstHut }, BuildingNotIdle },
            },
        },
        new(StartAll(FirstBakery, Bread)) { Refused = { { StartAll(FirstHut, Rent), BuildingNotIdle } } },
        new(new CollectProductsRequest { BuildingId = FirstBakery })
        {
            // Skips the time of the bakery alone, which leaves the hut's production unfinished.
            Before = [Bake(2), new SkipBuildingTimesCheatRequest { BuildingId = FirstBakery }],
            Refused = { { new CollectProductsRequest { BuildingId = FirstHut }, ProductionNotFinished } },
        },
        new(new CancelProductionRequest { BuildingId = FirstBakery })
        {
            // Stops the hut's running production, so that cancelling it again finds nothing.
            Before = [Bake(2), new CancelProductionRequest { BuildingId = FirstHut }],
            Refused = { { new CancelProductionRequest { BuildingId = FirstHut }, ProductionNotRunning } },
        },
    ];

    static StartMultiProductionRequest StartAll(int building, int recipe) =>
        new() { BuildingId = building, RecipeId = recipe, StackSize = 1 };
}
