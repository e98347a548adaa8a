using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;

/// <summary>A board is idle again when its delivery is over.</summary>
sealed class OrderBoardResetCooldownSystem : GameSystem
{
    Query Delivered =>
        World.With<OrderBoardIdentifiers>().With<TimerFinishedTag>().With<TimerData>().Without<Building>();

    protected override void OnCreated() => Require(Delivered);

    protected override void Update(float delta)
    {
        foreach (var entity in Delivered)
            entity.Set(BuildingState.Idle).Remove<TimerData>().Remove<TimerFinishedTag>().Remove<TimerRemainingTime>();
    }
}

/// <summary>An order begins when its vehicle comes into sight; its crates appear when that has arrived.</summary>
sealed class OrderCratesArrivalSystem : GameSystem
{
    protected override void OnCreated() => Require<AwaitedVehicle>();

    protected override void Update(float delta)
    {
        foreach (var crate in World.With<AwaitedVehicle>())
            if (!VehicleRound.IsUnderWay(crate.Get<AwaitedVehicle>().Value))
                crate.Remove<AwaitedVehicle>().Show(HideReasons.VehicleUnderWay);
    }
}

/// <summary>The tick over a crate on the island.</summary>
sealed class OrderBoardCheckmarkRenderer(SceneObject? targetContainer) : ARegisterComponentInEntity
{
    public bool IsActive => targetContainer is not null;

    public void Enabled(bool shouldBeEnabled) => targetContainer?.Active = shouldBeEnabled;

    protected override void RegisterComponents(Entity entity) => entity.Set(this);

    protected override void DeregisterComponents(Entity entity) => entity.Remove<OrderBoardCheckmarkRenderer>();
}

/// <summary>Ticks the crates that the player could fill.</summary>
sealed class OrderCratesFillableUpdateSystem : GameSystem
{
    bool needsUpdate;

    Query Crates => World.With<RequiredResource>().With<OrderBoardCheckmarkRenderer>();

    protected override void OnCreated()
    {
        Require(Crates);
        Stage.Events.AddListener<InventoryChangedEvent>(_ => needsUpdate = true);
        Stage.Events.AddListener<PlayerActionCountersChangedEvent>(_ => needsUpdate = true);
    }

    protected override void Update(float delta)
    {
        var crates = needsUpdate
            ? Crates.GetEnumerator()
            : Crates.Changed<RequiredResource, OrderBoardCheckmarkRenderer>();
        needsUpdate = false;
        foreach (var crate in crates)
        {
            var (item, amount) = crate.Get<RequiredResource>().Value;
            var isHeld = Get<IPlayerInventoryService>().GetAmount(item) >= amount;
            crate.Get<OrderBoardCheckmarkRenderer>().Enabled(isHeld && IsWelcome(crate));
        }
    }

    /// <summary>At home always; on another island only who can still help today.</summary>
    bool IsWelcome(Entity crate)
    {
        if (!crate.Has<OtherPlayerOwnedTag>()) return true;
        var board = Get<IBalancingDataService>().Current.OrderboardSlots[crate.Get<OrderBoardBuildingTag>().Board];
        return Get<VisitorHelp>() is { IsWelcome: true } help && help.LimitOf(board) is null;
    }
}

/// <summary>Hangs a sign over a board whose owner wants help, or at home over one where help has come.</summary>
sealed class SyncManagedHelpDataToSetViewAssetSystem : GameSystem
{
    bool needsUpdate;

    protected override void OnCreated()
    {
        Require<ViewAssetByHelpStatus>();
        Stage.Events.AddListener<OrderHelpInfoUpdatedEvent>(_ => needsUpdate = true);
        Stage.Events.AddListener<OrderBoardUpdatedEvent>(_ => needsUpdate = true);
        Stage.Events.AddListener<TidewoodFlagsChangedEvent>(_ => needsUpdate = true);
        // Who sails on from one island to the next stays a visitor.
        Stage.Events.AddListener<OtherPlayerDataUpdatedEvent>(_ => needsUpdate = true);
    }

    protected override void Update(float delta)
    {
        if (!needsUpdate) return;
        needsUpdate = false;
        foreach (var indicator in World.With<ViewAssetByHelpStatus>())
        {
            var icon = IconFor(indicator.Get<ViewAssetByHelpStatus>());
            var shown = indicator.TryGet<WorldSign>(out var sign) ? sign.Node.Name : null;
            if (icon != shown)
                indicator.HangSign(icon is null ? null : new ReadySign(icon) { Name = icon }, OrderBoardSigns.Height);
        }
    }

    string? IconFor(ViewAssetByHelpStatus status) => Get<IVisitOtherPlayerService>().Visited is { } island
        ? Get<IGuildHelpService>().DoesOtherPlayerHaveFulfillableHelpRequests(island.PlayerId, status.OrderBoardId)
            ? status.ViewAssetRefForOpenHelpRequests
            : null
        : Get<IOrderBoardService>().HasUncollectedHelp(status.OrderBoardId)
            ? status.ViewAssetRefForUncollectedHelpRequests
            : null;
}
