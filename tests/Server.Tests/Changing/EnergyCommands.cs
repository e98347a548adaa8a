/*
 * Tests energy that regenerates with time, using a biscuit as the energy item. Design defines the
 * item's group, the resource and its energy rule together, all through Biscuit, so that their ids
 * agree.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class EnergyCommands : ChangingCommands
{
    static readonly InventoryItemData Biscuit = new(InventoryGroupType.EnergyItems, 1010);

    protected override DesignData Design => TestDesign.With(new()
    {
        InventoryGroups = [new() { Id = Biscuit.Group }],
        Resources = [new() { Id = new(Biscuit.Id), InventoryGroup = Biscuit.Group }],
        Energies =
        [
            new()
            {
                // Two biscuits are due every 60 seconds, up to 10. The cheat below skips 30
                // seconds, half an interval, and must still change the world.
                Id = new(1), RegenerationInterval = 60, RegenerationValue = 2, RegenerationMaxAmount = 10,
                ResourceItemId = new(Biscuit.Id),
            },
        ],
    });

    protected override ChangingCommand[] Cases =>
    [
        new(new EnergyUpdateRequest()) { Before = [AddBiscuits(3)] },
        new(new SkipEnergyTimeCheatRequest { Seconds = 30 }),
    ];

    static AddItemsCheatRequest AddBiscuits(long amount) =>
        new() { Item = { new ItemTransaction(Biscuit, amount).ToItemParam() } };
}
