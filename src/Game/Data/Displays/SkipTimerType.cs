namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>What the player doesn't want to wait for.</summary>
public enum SkipTimerType
{
    Unknown,
    Construction,
    Upgrade,
    Production,
    MarketOrderBoardCooldown,
    PlaneOrderBoardCooldown,
    ShipOrderBoardCooldown,
    DailyDealRefresh,
    CruiseShipCooldown,
    SpawnSystemCooldown,
}
