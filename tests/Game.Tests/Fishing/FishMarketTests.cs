/*
 * Plays the market ship: its bubble, its mission slots and the sale of a fish, including lost
 * answers and a cut connection. OpenWithAHerring prepares most sale tests by putting a herring
 * into storage, sailing to the ship and selecting that fish in the dialog. The server and the
 * client hold separate copies of storage and missions, so a test changes one side with Ask and the
 * other through a service, and can let them disagree on purpose. Prices are checked as differences
 * from an amount read after the dialog has opened.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Market;
using Kestrel.Tidewood.Game.Fishing.Missions;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Network.Ui;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Tests.Tutorial;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Fishing;

public sealed class FishMarketTests : IDisposable
{
    /// <summary>
    /// A page holds three mission slots, so slot 4 is the first that shows only after turning the
    /// page.
    /// </summary>
    const int Heavy = 250, FirstOfSecondPage = 4;

    static readonly int Herring = TestIsland.Design.Fishables["herring"].Id.Value;

    readonly TestIsland island = new(sample: 6);

    public void Dispose() => island.Dispose();

    [Fact]
    public void Escape_closes_the_bubble_of_the_market_ship_and_asks_nothing()
    {
        island.LookAndTap(island.Get<Engine.Entities.World>().With<FishingMarketShipTag>().Only!.Value);
        var bubble = island.Player.Wait<FishingMarketBoatContextMenuBehaviour>();

        island.Player.Press(Key.Escape);

        island.Player.Until(() => bubble.IsDestroyed);
        // The bubble has to use up the key: one Escape may close it but must not raise a question
        // as well.
        Assert.Null(island.Player.Find<ConfirmDialog>());
    }

    [Fact]
    public void Help_that_leads_elsewhere_does_not_return_to_the_market_ship()
    {
        island.LookAndTap(island.Get<Engine.Entities.World>().With<FishingMarketShipTag>().Only!.Value);
        island.Player.Wait<FishingMarketBoatContextMenuBehaviour>();
        var village = TestIsland.Design.Archipelago.OpeningView.ToVector3();

        // Plays guidance that moves the camera away while the bubble is open. The run afterwards
        // gives the closing bubble time to pull the camera back, which must not happen.
        TestGuidance.Finish(island, guidance => guidance.Get<IGameCamera>().FocusAsync(village));
        island.Player.RunFor(2);

        Assert.InRange(Vector3.Distance(village, island.Get<IGameCamera>().Position), 0, 2);
    }

    [Fact]
    public void An_event_brings_its_fish_and_its_page_and_takes_them_along()
    {
        // An island of its own instead of the field's, because the event needs another sample and
        // a long stretch of time.
        using var fair = new TestIsland(sample: 12);
        var design = TestIsland.Design;
        var boat = design.FishingMissionBoats[0];
        // The state before the event, to which everything has to return at the end: no shoals and
        // two pages.
        Assert.Equal((0, 2), (Shoals(), Pages()));

        // The event lasts an hour from now. The 20 minutes slept below stay inside it and give
        // shoals time to appear; the further hour goes past its end, as 20 + 60 is more than 60.
        fair.Ask(new CreateEventCheatRequest
        {
            BalancingId = design.Events["harvestFair"].Id.Value, Duration = 3600,
            StartTime = fair.Get<ITimeService>().CurrentUtcTimestampInt,
        });
        fair.Player.Until(() => Pages() == 3);
        fair.Player.Sleep(TimeSpan.FromMinutes(20));
        Assert.InRange(Shoals(), 2, 9);

        var caught = fair.Ask(new AddFishableCatchCheatRequest { FishableId = Herring, Weight = Heavy });
        // The first page is filled with wishes for cod, so the herring cannot be counted there and
        // has to go to the event's mission in slot 7.
        foreach (var slot in (int[])[1, 2, 3]) Wish(slot, "cod");
        Wish(7, "fairHerring");
        var sale = fair.Ask(
            new SellFishableRequest { FishingStorageId = caught.FishingStorage.Id, BoatId = boat.Id.Value });
        Assert.Equal(2, sale.Mission.CurrentAmount);

        fair.Player.Sleep(TimeSpan.FromHours(1));
        fair.Player.Until(() => Pages() == 2);
        Assert.Equal(0, Shoals());

        void Wish(int slot, string mission) => fair.Ask(new SetFishingMissionCheatRequest
        {
            BoatId = boat.Id.Value, SlotId = slot, MissionId = design.FishingMissions[mission].Id.Value,
            ProgressToTargetOffset = -2,
        });

        // Shoals are counted on the server, while Pages asks the client's event service. Both have
        // to notice the beginning and the end of the event.
        int Shoals() => fair.Ask(new FishingInfoRequest()).FishingSlot
            .Count(slot => slot.FishableContainerId == design.FishableContainers["fairShoal"].Id.Value);

        int Pages() => boat.MissionGroups.Count(page => page.IsMissionSlotGroupActive(fair.Get<IEventService>()));
    }

    [Fact]
    public void A_sale_that_completes_a_mission_pays_once_and_the_slot_cools_down()
    {
        var dialog = OpenWithAHerring();
        var coins = island.Amount("coins");

        // Two dangers at once: the answer to the sale is lost and the button is clicked twice. The
        // client has to find out how the sale ended without selling again, so the coins may rise
        // by 10 only once.
        island.LoseAnswer(() => island.Player.DoubleClickAt(SellButton(dialog).WindowBounds.Center));
        island.Player.Wait<FishingMissionProgressOrCooldownItem>(
            item => item is { SlotId: 1, DisplayState: FishingMissionDisplayState.InCooldown });

        Assert.Equal(coins + 10, island.Amount("coins"));
        Assert.True(island.Player.Wait<FishMarketCellView>(cell => cell.Item.IsSelected).Item.IsSold);
    }

    [Fact]
    public void A_sale_that_fails_is_not_shown_as_sold_and_gives_the_dialog_back()
    {
        var dialog = OpenWithAHerring();
        var cell = island.Player.Wait<FishMarketCellView>(cell => cell.Item.IsSelected);
        // Empties the slot on the server only. The dialog still shows the herring, and the sale is
        // refused when it is tried.
        island.Ask(new ClearFishingStorageRequest { FishingStorageId = cell.Item.FishingStorageParam.Id });

        island.Finish(SellButton(dialog).PressAsync());

        Assert.False(cell.Item.IsSold);
        island.Player.RunFor(.3);
        // Escape works only if the failed sale has given the input back; a dialog still locked by
        // it would never end.
        island.Player.Press(Engine.Input.Key.Escape);
        island.Player.Until(() => dialog.Ended.IsCompleted);
    }

    [Fact]
    public void Enter_answers_a_lost_connection_in_the_middle_of_a_sale()
    {
        var dialog = OpenWithAHerring();
        // Shut before the press, so the request gets no answer, and cut only afterwards, so the
        // connection is lost during the sale and not before it.
        island.Wire.IsOpen = false;
        _ = SellButton(dialog).PressAsync();
        island.Wire.Cut();

        var question = island.Player.Wait<NetworkErrorDialog>();
        // The question gets time to become ready for input before the key is pressed.
        island.Player.RunFor(1);
        island.Player.Press(Key.Enter);
        island.Player.RunFor(.1);
        Assert.True(question.Ended.IsCompleted);
    }

    [Fact]
    public void A_slot_that_opens_during_a_sale_is_shown()
    {
        var dialog = OpenWithAHerring();
        var missions = island.Get<IFishingMissionService>();
        missions.TryGetMissionsByMarketBoatId(TestIsland.Design.FishingMissionBoats[0].Id.Value, out var known);

        // Not awaited yet: the new slot has to arrive while the sale is under way, when a dialog
        // busy with its own change could miss it.
        var sale = SellButton(dialog).PressAsync();
        // A copy of a known mission under another slot number, so only the slot is new.
        missions.UpdateFishingMission(new(known[0]) { SlotId = 3 });
        island.Finish(sale);

        island.Player.Wait<FishingMissionProgressOrCooldownItem>(item => item.SlotId == 3);
    }

    [Fact]
    public void Free_slots_open_by_themselves_and_the_next_can_be_bought()
    {
        // Exactly the price of the slot. It is granted before the dialog opens, so the dialog can
        // already count on it.
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("seaSilver", 150) } });
        var dialog = OpenWithAHerring();
        var silver = island.Amount("seaSilver");
        // Slots 1 and 2 are open without any payment; slot 3 is the one behind the fee.
        Assert.Equal([1, 2], dialog.All<FishingMissionProgressOrCooldownItem>().Select(item => item.SlotId));

        island.Player.Click(dialog.Find<LockedByFeeFishingMissionSlotItem>()!.Find<Button>()!);
        island.Player.RunFor(.6);
        island.Player.Click(island.Player.Wait<BuyMissionSlotDialog>().All<Button>().Last());

        island.Player.Wait<FishingMissionProgressOrCooldownItem>(item => item.SlotId == 3);
        Assert.Equal(silver - 150, island.Amount("seaSilver"));
    }

    [Fact]
    public void A_cooldown_is_skipped_for_gems_and_the_market_stays_on_its_page()
    {
        var resting = island.Ask(new SetFishingMissionCheatRequest
        {
            BoatId = TestIsland.Design.FishingMissionBoats[0].Id.Value, SlotId = FirstOfSecondPage,
            MissionId = TestIsland.Design.FishingMissions["salmon"].Id.Value, RemainingSecondsUntilStart = 600,
        });
        // The cheat changes the server, and its answer is handed to the client here, so that the
        // dialog opens with the resting slot already known.
        island.Get<IFishingMissionService>().SetFishingMissionData(resting.FishingMission);
        var dialog = OpenWithAHerring();
        var gems = island.Amount("gems");

        // The last sign button turns to the second page, where slot 4 lies.
        island.Player.Click(dialog.Find<FishingMissionItemContainer>()!.All<SignButton>().Last());
        island.Player.RunFor(.8);
        // This button only opens the confirmation; the one inside that dialog pays.
        island.Player.Click(island.Player.Wait<SkipButton>());
        island.Player.RunFor(.6);
        island.Player.Click(island.Player.Wait<SkipTimerConfirmationDialog>().Find<SkipButton>()!);
        island.Player.RunFor(1.5);

        // Found without turning the page again, which shows that the market stayed where it was.
        // The price is not fixed by the test, only that gems were spent.
        island.Player.Wait<FishingMissionProgressOrCooldownItem>(
            item => item is { SlotId: FirstOfSecondPage, DisplayState: FishingMissionDisplayState.InProgress });
        Assert.True(island.Amount("gems") < gems);
    }

    static Button SellButton(FishMarketDialog dialog) => dialog.Find<FishMarketDetails>()!.Find<Button>()!;

    /// <summary>The first tap sends the ship there, a later one opens the market.</summary>
    FishMarketDialog OpenWithAHerring()
    {
        // The fish is added on the server, whose answer is then passed to the client's inventory,
        // or the dialog would have no cell for it.
        var caught = island.Ask(new AddFishableCatchCheatRequest { FishableId = Herring, Weight = Heavy });
        island.Get<FishingInventory>().UpdateSingleFishingStorageParam(caught.FishingStorage);
        island.Get<IFishingService>().StartFishing();
        var market = island.Get<Engine.Entities.World>().With<FishingMarketShipTag>();
        island.Player.Until(() => !market.IsEmpty);
        // How many taps are needed depends on the voyage, so it taps until the dialog is there.
        // The limit of 20 ends the loop if it never opens, and the wait for the cell then fails.
        for (var tries = 0; tries < 20 && island.Player.Find<FishMarketDialog>() is null; tries++)
            island.LookAndTap(market.First!.Value);
        island.Player.RunFor(.6);
        // Chosen by its storage slot and not by its kind, as the sample island may hold other
        // fish.
        island.Player.Click(island.Player.Wait<FishMarketCellView>(
            cell => cell.Item.FishingStorageParam.Id == caught.FishingStorage.Id));
        island.Player.RunFor(.6);
        return island.Player.Wait<FishMarketDialog>();
    }
}
