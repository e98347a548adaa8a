/*
 * Fills one list page with a column of cards for a group of a boat's mission slots. Each fill
 * throws the old cards away and walks the group's slot ids in order, asking IFishingMissionService
 * which have a mission. Those get a progress or cooldown card, and the others go to AddLocked,
 * which picks the card by what still keeps the slot closed.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;

namespace Kestrel.Tidewood.Game.Fishing.Missions;

sealed record FishingMarketMissionCellViewData(FishingMissionBoatType Boat, FishMarketMissionSlotGroup Group);

/// <summary>One page of mission slots. Of those without a mission, only the first can be opened.</summary>
sealed class FishingMissionSlotGroupDisplay : ListCell<FishingMarketMissionCellViewData>
{
    readonly Column slots = new() { Spacing = 15 };

    public FishingMissionSlotGroupDisplay()
    {
        Padding = new(18, 12);
        // The 36 is the padding of 18 on both sides, which makes 516 + 36 = 552.
        Width = FishingMissionSlotItem.ItemWidth + 36;
        Children = [slots];
    }

    protected override void Fill(FishingMarketMissionCellViewData page)
    {
        var missions = Get<IFishingMissionService>();
        var boatId = page.Boat.Id.Value;
        var isPreviousLocked = false;
        slots.DestroyChildren();
        foreach (var slotId in page.Group.MissionSlots)
        {
            if (missions.TryGetMissionByMarketBoatIdAndSlotId(boatId, slotId, out _)) AddMission(boatId, slotId);
            else
            {
                // Each id in the group must belong to this boat, as AddLocked reads the slot at
                // once.
                AddLocked(boatId, page.Boat.Slot(slotId)!, isPreviousLocked);
                // If only the first of four slots has a mission, the second shows its level or
                // price, and the third and fourth point to the slot before.
                isPreviousLocked = true;
            }
        }
    }

    void AddMission(int boatId, int slotId)
    {
        if (Get<IFishingMissionService>().TryGetFishingMissionDataByMarketBoatIdAndSlotId(boatId, slotId, out var data))
            slots.Add(new FishingMissionProgressOrCooldownItem { SlotId = slotId }).SetupInBackground(data, false);
        else FishingMissionItemContainer.LogMissingData(boatId, slotId);
    }

    void AddLocked(int boatId, MissionSlot slot, bool isPreviousLocked)
    {
        var id = slot.MissionSlotId;
        // The order decides which obstacle is shown: first the slot before, then the level, and
        // the price only when nothing else stands in the way.
        if (isPreviousLocked) slots.Add(new LockedFishingMissionSlotItem { SlotId = id }).SetLockedByPreviousSlot();
        else if (!slot.Requirements.AreMet(Get<IPlayerFacts>()))
            slots.Add(new LockedFishingMissionSlotItem { SlotId = id })
                .SetUnlockLevel(slot.Requirements?.MinPlayerLevel ?? 0);
        else if (slot.Costs is { } cost)
            slots.Add(new LockedByFeeFishingMissionSlotItem { SlotId = id }).Setup(new(boatId, id, cost));
        else Log.Error<LockedByFeeFishingMissionSlotItem>("No costs set!");
    }
}
