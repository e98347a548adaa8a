/*
 * Runs the market of one boat: choose a fish from the hold, sell it and see its mission move on. A
 * tap on a cell sets the selection and fills the details, whose button calls SellFishableAsync.
 * That raises the blocker, asks the fishing service and hands the answer to ShowSaleAsync, which
 * first updates missions and inventory and then shows the result, with ShowMissionAsync for the
 * stars and the bar. Meanwhile missionOfSale keeps the event listener from redrawing that mission
 * too early.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Fishing.Missions;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Market;

/// <summary>The hold, the selected fish and the boat's missions, side by side. Nothing reacts during a sale.</summary>
sealed class FishMarketDialog : View<bool>
{
    const float DelayBetweenStars = .3f;

    readonly RecyclingList<FishMarketCellViewData> hold;
    readonly FishMarketDetails details;
    readonly FishingMissionItemContainer missionItems = new();
    readonly StartEndBezierObjectAnimation starAnimation = new("star");
    /// <summary>
    /// Its Active flag is also the state of the sale: IsSelling reads nothing else.
    /// </summary>
    readonly UiNode blocker = new() { BlocksPointer = true, Active = false };
    readonly int boatId;
    FishMarketCellViewData? selected;
    /// <summary>
    /// The listener compares by reference, so this holds the very instance that is given to the
    /// mission service.
    /// </summary>
    FishMissionParam? missionOfSale;

    public FishMarketDialog(int boatId)
    {
        this.boatId = boatId;
        // Made once; the list's Template function returns this same object for each item.
        var cell = new CellTemplate<FishMarketCellViewData>(
            () => new FishMarketCellView(OnFishableInventorySlotClicked));
        hold = new() { Template = _ => cell, Lanes = 3, Spacing = 12, Padding = 18 };
        details = new(SellFishableAsync);
    }

    public override bool ClosesOnBackgroundTap => !IsSelling;

    bool IsSelling => blocker.Active;

    IFishingMissionService Missions => Get<IFishingMissionService>();

    Vector2 ScreenCenter => WindowBounds.Center;

    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        var title = new Localizer(design.FishingMissionBoats[new Id<FishingMissionBoatType>(boatId)].NameKey());
        // These are snapshots, so later inventory changes don't reach the list. A sale shows up
        // only through IsSold.
        hold.Items = [.. Get<FishingInventory>().GetStoredFishables().Select(slot => new FishMarketCellViewData(slot))];
        var silver = new InventoryDisplay(design.Constants.Fishing.Silver) { AlignX = Align.Center };
        var holdColumn = new Column
        {
            Width = 492, Spacing = 15,
            Children = [silver, new Panel { Style = Plates.Tray, Grow = 1, Children = [hold] }],
        };
        Add(new DialogFrame
        {
            Icon = "fish", Title = title,
            Children =
            [
                new Row
                {
                    Height = 582, Spacing = 21,
                    Children = [holdColumn, details, new Panel { Style = Plates.Tray, Children = [missionItems] }],
                },
            ],
        });
        Add(starAnimation);
        Add(blocker);
    }

    /// <summary>
    /// The missions are filled each time the dialog is enabled. From then on a full update rebuilds
    /// the pages, while a single one goes to its own item.
    /// </summary>
    protected override void OnEnabled()
    {
        missionItems.ShowFishingMissionItems(boatId);
        Listen<FishingMissionsUpdatedEvent>(_ => missionItems.ShowFishingMissionItems(boatId));
        Listen<SingleFishingMissionUpdatedEvent>(updated =>
        {
            // A sale shows its own change, step by step.
            if (!ReferenceEquals(updated.NewMissionParam, missionOfSale))
                missionItems.UpdateSingleFishingMissionItemInBackground(updated.NewMissionParam);
        });
    }

    void OnFishableInventorySlotClicked(FishMarketCellViewData clicked)
    {
        // Empty slots are cells too; a tap on one leaves the selection as it was.
        if (clicked.FishingStorageParam.IsEmpty()) return;
        selected = clicked;
        // One pass marks the new choice and clears the old one; the cells read the flag at the
        // refresh.
        foreach (var item in hold.Items) item.IsSelected = item == clicked;
        hold.Refresh();
        details.ShowSellDetailsForFishableInventorySlot(clicked);
    }

    async Task SellFishableAsync()
    {
        // A sold fish stays in the list and can be selected again, so its flag is checked here as
        // well.
        if (selected is not { IsSold: false } fish) return;
        var chests = Get<IRandomResourceContainerService>();
        blocker.Active = true;
        chests.SetRandomResourceContainerResourceChangesListener(false); // A mission's chest opens after its stars.
        try
        {
            var answer = await Get<IFishingService>().SellFishableAsync(fish.FishingStorageParam.Id, boatId);
            // Without an answer the fish stays unsold; the finally block still unlocks the dialog.
            if (answer is null) return;
            // Must come before ShowSaleAsync, whose refresh of the hold reads this flag.
            fish.IsSold = true;
            await ShowSaleAsync(answer);
        }
        catch (Exception trouble) when (trouble.IsRequestFailure())
        {
            // Only request failures end in a floating text; another exception passes on to the
            // caller after the cleanup.
            Log.Warning<FishMarketDialog>(trouble.Message);
            Get<IFloatingTextService>().ShowText(ScreenCenter, CreateText("refusals.other"));
        }
        finally
        {
            // Reached on each way out after the blocker went up. The check for draws comes last,
            // because resource changes during the sale went by with the listener off.
            blocker.Active = false;
            chests.SetRandomResourceContainerResourceChangesListener(true);
            InBackground(chests.CheckForAvailableRandomResourceContainerDrawsAsync);
        }
    }

    /// <summary>The whole answer is applied before anything moves.</summary>
    async Task ShowSaleAsync(SellFishableResponse answer)
    {
        FishMissionParam? previous = null;
        if (answer.Mission is { } next)
        {
            // The old mission has to be fetched before the update below puts the new one in its
            // place; ShowMissionAsync compares the two.
            Missions.TryGetMissionByMarketBoatIdAndSlotId(next.BoatId, next.SlotId, out previous);
            // Set before the update, so that the listener already knows the mission if the event
            // is raised within that call.
            missionOfSale = next;
            Missions.UpdateFishingMission(next);
        }
        // Only positive amounts fly as pellets. Containers are left out, since a chest has its own
        // opening later.
        var gains = Get<IPlayerInventoryService>().TakeChangesBy(answer).Select(change => change.ToItemTransaction())
            .Where(gain => gain.Amount > 0 && gain.Item.Group != InventoryGroupType.Containers);
        Get<IFlyingRewardPelletService>().DropPellets(gains, ScreenCenter);
        // The dialog may have been closed during the request. The changes above count all the
        // same; only the showing stops here.
        if (!IsEnabled) return;

        details.SetSoldState(true);
        hold.Refresh();
        details.PlaySellAudio();
        if (answer.Mission is { } mission) await ShowMissionAsync(previous, mission);
    }

    async Task ShowMissionAsync(FishMissionParam? previous, FishMissionParam mission)
    {
        var time = Get<ITimeService>();
        // A slot without an earlier mission, or with neither mission active, gets no stars and
        // goes straight to the last step.
        if (previous is not null && (previous.IsMissionActive(time) || mission.IsMissionActive(time)))
        {
            // Turn to the page first, since the stars aim at an item on it.
            await missionItems.ShowGroupByMissionSlotIdAsync(mission.BoatId, mission.SlotId);
            // Not awaited yet: while the mission runs on, the stars fly as its bar moves. Only a
            // finished mission waits for them to land.
            var stars = TryCreateRarityStarAnimationAsync(mission.BoatId, mission.SlotId);
            if (!mission.IsMissionActive(time))
            {
                await stars;
                // The new mission no longer shows the old one's progress, so a copy of the old one
                // is filled up first. From 8 of 10, the bar runs to 10 of 10 before the slot
                // changes to its new state.
                var finished = new FishMissionParam(previous) { CurrentAmount = previous.TargetAmount };
                await missionItems.UpdateSingleFishingMissionItemAsync(finished);
            }
        }
        if (IsEnabled) missionItems.UpdateSingleFishingMissionItemInBackground(mission);
    }

    Task TryCreateRarityStarAnimationAsync(int boat, int slotId)
    {
        // Without an item for the slot there is no target, and the sale goes on without stars.
        if (!missionItems.TryGetRarityStarObjectOfMission(boat, slotId, out var target)) return Task.CompletedTask;
        var flights = details.RarityObjects.Where(star => star.Active).Select(star =>
            new StartEndBezierObjectAnimationPoints(star.WindowBounds.Center, target.WindowBounds.Center));
        return starAnimation.PlayAnimationAsync([.. flights], DelayBetweenStars);
    }
}
