/*
 * Tests the commands that change a player's buildings, from construction through moving, styling
 * and storing to demolition, and those that extend the ground. The cases use the shared default
 * design, as Design isn't overridden, and count on the hut and the bakery that a new player has
 * there. Most cases name buildings by fixed ids and prepare them with Before; the one that
 * finishes a construction reads the id and the duration from an answer. Refusals are tried after
 * the preparation and before the request itself, so they see the same state as the request.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class BuildingCommands : ChangingCommands
{
    /// <summary>The id of the first building that a test adds.</summary>
    const int Added = 3;

    /// <summary>A building that can't be demolished.</summary>
    static readonly InventoryItemData Gift = new(InventoryGroupType.Buildings, LargeHut);

    protected override ChangingCommand[] Cases =>
    [
        new(Build(Hut, 4, 0))
        {
            // Negative and huge coordinates get the same status as a taken place. With
            // int.MaxValue, adding a width to the coordinate would overflow an int. The last two
            // requests are copies of the valid one with a single field changed, so only that field
            // can be the reason for the refusal.
            Refused =
            {
                { Build(Hut, 1, 1), BuildingPositionOccupied },
                { Build(Hut, 8, 0), BuildingPositionOccupied },
                { Build(Hut, -1, 0), BuildingPositionOccupied },
                { Build(Hut, int.MaxValue, 0), BuildingPositionOccupied },
                { Build(LargeHut, 4, 0), BuildingNotConstructible },
                { new ConstructBuildingRequest(Build(Hut, 4, 0)) { Grid = null }, InvalidData },
                { new ConstructBuildingRequest(Build(Hut, 4, 0)) { BuildingGroundId = 2 }, InvalidBuildingGroundId },
            },
        },
        new(new UpgradeBuildingRequest { BuildingId = FirstHut })
        {
            // The bakery can't go any higher, whereas the hut still has a next level.
            Refused = { { new UpgradeBuildingRequest { BuildingId = FirstBakery }, MaxLevelReached } },
        },
        Arranged(async scenario =>
        {
            // The answer gives both the id and the duration, so this case depends neither on Added
            // nor on a number in the design.
            var building = (await scenario.Player.Ask(Build(Hut, 4, 0))).Building;
            var finish = new FinishBuildingRequest { BuildingId = building.BuildingId };
            // Moves the server's clock past the whole construction. Without it the final request
            // would be refused with ConstructionNotFinished.
            scenario.Wait(building.Construction.Duration);
            // A hut that isn't under construction gets the same status as one that isn't ready.
            scenario.Refused.Add(new FinishBuildingRequest { BuildingId = FirstHut }, ConstructionNotFinished);
            // The construction is finished by now, so the neighbour is refused only because the
            // building isn't theirs.
            scenario.Refused.Add(finish, InvalidBuildingId, await scenario.Server.Join("neighbour"));
            return finish;
        }),
        new(new SkipBuildingTimeRequest { BuildingId = Added })
        {
            // No time passes after this step, so the building is still under construction: there
            // is time to skip, and finishing it is refused.
            Before = [Build(Hut, 4, 0)],
            Refused =
            {
                { new SkipBuildingTimeRequest { BuildingId = FirstBakery }, BuildingIsIdle },
                { new FinishBuildingRequest { BuildingId = Added }, ConstructionNotFinished },
            },
        },
        new(new FreeSkipBuildingTimeRequest { BuildingId = Added }) { Before = [Build(Hut, 4, 0)] },
        new(new SkipBuildingTimesCheatRequest())
        {
            Refused = { { new SkipBuildingTimesCheatRequest { RemainingTime = -1 }, InvalidTimeAmount } },
        },

        new(new MoveBuildingRequest { BuildingId = FirstHut, Grid = At(1, 2) })
        {
            // A place one step away from the accepted one is taken, and a request without a grid
            // is invalid rather than read as position 0, 0.
            Refused =
            {
                { new MoveBuildingRequest { BuildingId = FirstHut, Grid = At(1, 1) }, BuildingPositionOccupied },
                { new MoveBuildingRequest { BuildingId = FirstHut }, InvalidData },
            },
        },
        new(new StyleBuildingRequest { BuildingId = FirstBakery, SkinId = { Red } })
        {
            // The player must own the skin before using it. The hut is refused although the skin
            // is owned, because Red doesn't fit it.
            Before = [Add(Game.Skins[0].Item, 1)],
            Refused =
            {
                { new StyleBuildingRequest { BuildingId = FirstHut, SkinId = { Red } }, InvalidBuildingSkinId },
            },
        },
        new(new DestructBuildingRequest { BuildingId = FirstBakery })
        {
            // The bakers live in the hut.
            Refused = { { new DestructBuildingRequest { BuildingId = FirstHut }, NotEnoughResources } },
        },
        new(new StoreBuildingRequest { BuildingId = FirstBakery })
        {
            // Storing the hut would take the bakers' home away just as demolishing it would.
            Refused = { { new StoreBuildingRequest { BuildingId = FirstHut }, NotEnoughResources } },
        },
        new(TakeOut(fromStorage: true))
        {
            Before = [new StoreBuildingRequest { BuildingId = FirstBakery }],
            Refused = { { TakeOut(fromStorage: false), NotEnoughResources } },
        },
        new(DemolishStored(Bakery))
        {
            Before = [new StoreBuildingRequest { BuildingId = FirstBakery }, Add(Gift, 1)],
            Refused =
            {
                { DemolishStored(Hut), NotEnoughResources },
                { new DemolishStoredBuildingRequest { BalancingId = LargeHut }, BuildingNotDestructible },
            },
        },

        new(new UnlockExpansionRequest { BuildingGroundId = Home, ClientId = 2 })
        {
            // The ground has an expansion 2 to unlock, but 3 isn't accepted.
            Refused = { { new UnlockExpansionRequest { BuildingGroundId = Home, ClientId = 3 }, InvalidClientId } },
        },
        new(new BuildingGroundLevelUpRequest { BuildingGroundId = Home }),
    ];

    /// <summary>
    /// Takes the building from the limited storage, where StoreBuildingRequest puts it. The refusal
    /// for LargeHut leaves the flag out because Gift is added as an ordinary item; the player does
    /// own one, so it is refused for its kind and not for its absence.
    /// </summary>
    static DemolishStoredBuildingRequest DemolishStored(int building) =>
        new() { BalancingId = building, TakeFromLimitedStorage = true };

    /// <summary>
    /// After the bakery is stored, true finds it. With false the request looks outside the limited
    /// storage, finds none and is refused with NotEnoughResources.
    /// </summary>
    static PlaceBuildingRequest TakeOut(bool fromStorage) => new()
    {
        BalancingId = Bakery,
        BuildingGroundId = Home,
        Grid = At(2, 0),
        TakeFromLimitedStorage = fromStorage,
    };
}
