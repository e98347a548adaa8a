using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class BuildingCommands : ChangingCommands
{
    /// <summary>The id of the first building that a test adds.</summary>
    const int Added = 3;

    protected override ChangingCommand[] Cases =>
    [
        new(Build(Hut, 4, 0))
        {
            Wrong =
            [
                Build(Hut, 1, 1), Build(Hut, 8, 0), Build(Hut, -1, 0), Build(Hut, int.MaxValue, 0),
                Build(LargeHut, 4, 0),
                new ConstructBuildingRequest { BalancingId = Hut, BuildingGroundId = Home },
                new ConstructBuildingRequest { BalancingId = Hut, BuildingGroundId = 2, Grid = At(4, 0) },
            ],
        },
        new(new UpgradeBuildingRequest { BuildingId = FirstHut })
        {
            Wrong = [new UpgradeBuildingRequest { BuildingId = FirstBakery }],
        },
        new(new FinishBuildingRequest { BuildingId = Added })
        {
            Before = [Build(Hut, 4, 0), new SkipBuildingTimesCheatRequest()],
            Wrong = [new FinishBuildingRequest { BuildingId = FirstHut }],
        },
        new(new SkipBuildingTimeRequest { BuildingId = Added })
        {
            Before = [Build(Hut, 4, 0)],
            Wrong =
            [
                new SkipBuildingTimeRequest { BuildingId = FirstBakery },
                new FinishBuildingRequest { BuildingId = Added },
            ],
        },
        new(new FreeSkipBuildingTimeRequest { BuildingId = Added }) { Before = [Build(Hut, 4, 0)] },
        new(new SkipBuildingTimesCheatRequest()) { Wrong = [new SkipBuildingTimesCheatRequest { RemainingTime = -1 }] },

        new(new MoveBuildingRequest { BuildingId = FirstHut, Grid = At(1, 2) })
        {
            Wrong =
            [
                new MoveBuildingRequest { BuildingId = FirstHut, Grid = At(1, 1) },
                new MoveBuildingRequest { BuildingId = FirstHut },
            ],
        },
        new(new StyleBuildingRequest { BuildingId = FirstBakery, SkinId = { Red } })
        {
            Before = [Add(Game.Skins[0].Item, 1)],
            Wrong = [new StyleBuildingRequest { BuildingId = FirstHut, SkinId = { Red } }],
        },
        new(new DestructBuildingRequest { BuildingId = FirstBakery })
        {
            // The bakers live in the hut.
            Wrong = [new DestructBuildingRequest { BuildingId = FirstHut }],
        },
        new(new StoreBuildingRequest { BuildingId = FirstBakery })
        {
            Wrong = [new StoreBuildingRequest { BuildingId = FirstHut }],
        },
        new(TakeOut(fromStorage: true))
        {
            Before = [new StoreBuildingRequest { BuildingId = FirstBakery }],
            Wrong = [TakeOut(fromStorage: false)],
        },
        new(new DemolishStoredBuildingRequest { BalancingId = Bakery, TakeFromLimitedStorage = true })
        {
            Before = [new StoreBuildingRequest { BuildingId = FirstBakery }],
            Wrong = [new DemolishStoredBuildingRequest { BalancingId = Hut, TakeFromLimitedStorage = true }],
        },

        new(new UnlockExpansionRequest { BuildingGroundId = Home, ClientId = 2 })
        {
            Wrong = [new UnlockExpansionRequest { BuildingGroundId = Home, ClientId = 3 }],
        },
        new(new BuildingGroundLevelUpRequest { BuildingGroundId = Home }),
    ];

    static PlaceBuildingRequest TakeOut(bool fromStorage) => new()
    {
        BalancingId = Bakery,
        BuildingGroundId = Home,
        Grid = At(2, 0),
        TakeFromLimitedStorage = fromStorage,
    };
}
