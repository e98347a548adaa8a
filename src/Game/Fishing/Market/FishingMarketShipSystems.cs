/*
 * Decides how the market ship answers to selection, visits and taps, and hangs its menu. The
 * systems find the ship by FishingMarketShipTag and affect one another through tags alone: at sea
 * the first takes the selected tag away, and with it the query that the menu system requires. Taps
 * at sea go to FishingMarketShipTappedSystem instead.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Fishing.Ship;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Market;

/// <summary>At sea, a tap doesn't select the market ship.</summary>
sealed class FishingMarketShipHandleSelectableSystem : GameSystem
{
    protected override void Update(float delta)
    {
        var isAtSea = Get<ITidewoodGlobalsService>().ActiveFlags.IsAnySet(IFishingService.Modes);
        // At sea the deselection happens once, as a ship that already has the ignore tag is passed
        // over. Ashore the tag comes off again.
        foreach (var ship in World.With<FishingMarketShipTag>())
            if (!isAtSea) ship.Remove<IgnoreSelectionByTapTag>();
            else if (!ship.Has<IgnoreSelectionByTapTag>())
                ship.Set<IgnoreSelectionByTapTag>().Remove<InteractableObjectSelectedTag>();
    }
}

/// <summary>During a visit, the market ship isn't there for the pointer.</summary>
sealed class HandleFishingMarketShipInteractableSystem : GameSystem
{
    protected override void OnCreated() => Require<TidewoodFlagVisitingTag>();

    protected override void Update(float delta)
    {
        // The query leaves out ships that are done, yet a ship that appears in mid-visit is caught
        // by the next update.
        foreach (var ship in World.With<FishingMarketShipTag>().Without<IgnoreInteractionTag>())
            ship.Set<IgnoreInteractionTag>();
    }

    protected override void OnStopped()
    {
        foreach (var ship in World.With<FishingMarketShipTag>()) ship.Remove<IgnoreInteractionTag>();
    }
}

/// <summary>At sea, a tap on the market ship opens the market, or sends the fishing ship there first.</summary>
sealed class FishingMarketShipTappedSystem : GameSystem
{
    /// <summary>
    /// Holds one opening at a time, so further taps don't start a second dialog while it runs.
    /// </summary>
    readonly BackgroundTask opening = new();

    Query Tapped => World.With<InteractableInput>().With<FishingMarketShipTag>();

    protected override void OnCreated()
    {
        Require(Tapped);
        Require<TidewoodFlagFishingTag>();
    }

    protected override void Update(float delta)
    {
        // Tapped is required in OnCreated, so there is a ship here whenever this runs.
        var market = Tapped.First!.Value;
        // A ship without the active tag only calls the fishing ship over; this tap doesn't open
        // the market.
        if (Tapped.With<FishingInteractableObjectActiveTag>().IsEmpty) ShipApproach.SendShipTo(market);
        else
            opening.StartUnlessRunning(() =>
                Get<IFishingService>().OpenMarketDialogAsync(market.Get<FishMarketBoatId>().Value));
    }
}

readonly record struct FishingMarketShipContextMenuTag;

sealed class FishingMarketShipContextMenuSpawnDespawnSystem : GameSystem, IBackHandler
{
    const float Height = 3;

    Entity? menu;
    IDisposable? backKey;

    Query Selected => World.With<FishingMarketShipTag>().With<InteractableObjectSelectedTag>();

    public void OnBack() => Get<IBuildingSelection>().UnselectBuildings();

    protected override void OnCreated() => Require(Selected);

    protected override void OnStarted() => backKey = Get<IAppNavigationService>().AddHandler(this);

    protected override void Update(float delta)
    {
        var ship = Selected.First!.Value;
        var boat = ship.Get<FishMarketBoatId>();
        // Without a menu the left side is null and equals no boat, so the first one is made. The
        // same boat keeps its sign; another boat gets a new one.
        if (menu?.Get<FishMarketBoatId>() == boat) return;
        menu?.Destroy();
        // The menu is its own entity. It carries the boat id for the comparison above.
        var created = World.Create().Set<FishingMarketShipContextMenuTag>().Set(boat).Set(ship.Get<WorldPosition>());
        created.HangSign(new FishingMarketBoatContextMenuBehaviour(boat.Value), Height, isInFront: true);
        menu = created;
    }

    protected override void OnStopped()
    {
        // Takes back what OnStarted and Update set up. The null makes the next start build a new
        // menu, even for the same boat.
        backKey?.Dispose();
        menu?.Destroy();
        menu = null;
    }
}
