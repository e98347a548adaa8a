namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>What a building does. It does one thing at a time; the combinations serve questions.</summary>
[Flags]
public enum BuildingState
{
    None = 0,
    Idle = 1,
    Construction = 2,

    /// <summary>Waits to be unveiled.</summary>
    ConstructionFinished = 4,
    Production = 8,

    /// <summary>Waits to be collected, and makes nothing more until then.</summary>
    ProductionFinished = 16,
    Upgrade = 32,
    UpgradeFinished = 64,
    Cooldown = 128,

    /// <summary>Some products are ready, and more are being made.</summary>
    ConstantProductionPartial = 256,

    ConstructionOrUpgrade = Construction | Upgrade,
    ConstructionOrUpgradeFinished = ConstructionFinished | UpgradeFinished,
    ConstructionOrUpgradeFinishedOrNot = ConstructionOrUpgrade | ConstructionOrUpgradeFinished,
    RunningProduction = Production | ConstantProductionPartial,
    Collectable = ProductionFinished | ConstantProductionPartial,
    AnyFinishedState = ConstructionOrUpgradeFinished | ProductionFinished,
    Busy = ConstructionOrUpgradeFinishedOrNot | RunningProduction | ProductionFinished,
    All = -1,
}
