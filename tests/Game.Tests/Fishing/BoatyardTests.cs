/*
 * Plays the boatyard and the voyages to it against a simulated island, by clicks on the world and
 * the dialogs as well as by direct calls on services. The constructor puts the island into fishing
 * mode before a test begins, and Dispose takes it down. SailTo relies on ClickOn, which turns a
 * world position into a window point, and then waits for the ship to leave and arrive. Time passes
 * only as the simulated player runs it, so an act is followed by a run or a wait before its effect
 * is checked.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Boatyard;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Ship;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Research;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tests.Fishing;

public sealed class BoatyardTests : IDisposable
{
    readonly TestIsland island = new(sample: 8);

    /// <summary>
    /// xUnit builds a new instance for every test, so no test inherits another's ship or research.
    /// The ship's entity may not exist yet when the island is ready, hence the wait before fishing
    /// starts.
    /// </summary>
    public BoatyardTests()
    {
        island.Player.Until(() => World.FishingShip.Exists);
        island.Get<IFishingService>().StartFishing();
        island.Player.RunFor(3);
    }

    Engine.Entities.World World => island.Get<Engine.Entities.World>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void The_ship_finds_its_way_from_the_berth_and_a_double_click_buys_one_level()
    {
        var boatyard = World.With<FishingBoatyardTag>().Only!.Value;
        SailTo(boatyard);
        ClickOn(boatyard);
        var dialog = island.Player.Wait<BoatyardDialogBehaviour>();
        var cooler = island.Player.Wait<BoatyardResearchItemView>(view => view.Item.Research?.Name == "cooler");
        island.Player.RunFor(1);
        island.Player.Click(cooler);
        island.Player.RunFor(1);

        // Kept as a point, because the second press below is a bare mouse button at wherever the
        // pointer was left. It strikes the same spot .2 after the first, whatever has become of
        // the button by then. If both presses bought, the level would be 2.
        var button = dialog.Find<CostButton>()!.WindowBounds.Center;
        island.Player.ClickAt(button);
        island.Player.RunFor(.2);
        island.Player.Press(Key.MouseLeft);
        island.Player.RunFor(1);

        Assert.Equal(1, island.Get<IResearchService>().GetCurrentCategoryLevel(ResearchCategory.Fishing));
        dialog.CompleteWithDefault();
        // Equality, not a flag test: nothing the dialog set may remain beside Fishing.
        island.Player.Until(() => island.Get<ITidewoodGlobalsService>().ActiveFlags == TidewoodFlag.Fishing);
    }

    [Fact]
    public void The_room_and_the_selection_outlast_a_dialog_that_lies_over_the_boatyard()
    {
        // Discarded rather than awaited, because the test has to go on acting while the dialog is
        // open.
        _ = island.Get<IFishingService>().OpenBoatyardDialogAsync();
        var cooler = island.Player.Wait<BoatyardResearchItemView>(view => view.Item.Research?.Name == "cooler");
        var room = cooler.Stage.Root.Find<BoatyardBehaviour>()!;
        island.Player.RunFor(1);
        island.Player.Click(cooler);

        var above = new FishingInventoryDialog();
        _ = island.Start(() => island.Get<IUiStackingService>().AskAsync(above));
        island.Player.RunFor(1);
        // Checked while the other dialog still lies on top; after it closes, the focus must come
        // from the click made before it opened.
        Assert.True(room.IsEnabled);
        above.CompleteWithDefault();
        island.Player.RunFor(1);

        Assert.Equal(BoatyardFocusType.Cooler, room.FocusedArea);
    }

    [Fact]
    public void Whoever_signs_in_elsewhere_finds_this_ship_still_at_sea()
    {
        _ = island.Get<IFishingService>().OpenBoatyardDialogAsync();
        island.Player.Wait<BoatyardDialogBehaviour>();

        island.Events.SendEvent(new LoginDetectedEvent());
        island.Player.RunFor(3);

        // The login event arrives while the boatyard is open, so this checks both that fishing
        // mode survives and that no other flag is left.
        Assert.Equal(TidewoodFlag.Fishing, island.Get<ITidewoodGlobalsService>().ActiveFlags);
    }

    [Fact]
    public void The_ship_sails_around_the_pier_to_the_market_ship() =>
        SailTo(World.With<FishingMarketShipTag>().Only!.Value);

    void SailTo(Entity place)
    {
        var ship = World.FishingShip;
        ClickOn(place);
        // Without this wait, a ship that has not yet set off could still be standing and pass for
        // one that has arrived. Either component counts as having left.
        island.Player.Until(() => ship.Has<ShipApproach>() || ship.Has<MovementDestination>(), limit: 1);
        island.Player.RunFor(.5);
        island.Player.Until(ship.Has<FishingShipStandingTag>, limit: 20, what: "the arrival");
        // Standing still is not enough: the ship must have stopped where this very place becomes
        // active.
        Assert.True(place.Has<FishingInteractableObjectActiveTag>());
    }

    /// <summary>
    /// The height is set to 1 whatever the place's own, so the click is aimed a little above the
    /// zero level.
    /// </summary>
    void ClickOn(Entity place) =>
        island.Player.ClickAt(island.Get<WorldCamera>().ToWindow(place.Place with { Y = 1 }).Point);
}
