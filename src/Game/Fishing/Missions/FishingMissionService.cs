/*
 * Keeps the client's list of fishing missions, looked up by boat and slot, and asks the server to
 * change it. The list arrives whole through SetFishingMissionData or one mission at a time through
 * UpdateFishingMission, and either way an event tells the rest of the game. Buying a slot,
 * skipping a cooldown and taking a free slot all end in UpdateFishingMission with the mission from
 * the server's answer. A new list, a level-up or a change to the fishing unlock starts a
 * background pass over the design's slots, which takes those without a price.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing.Missions;

sealed class FishingMissionService : GameService, IFishingMissionService
{
    /// <summary>Null until the server has told them.</summary>
    List<FishMissionParam>? missions;

    /// <summary>
    /// Made on first use and then kept, so that the different triggers share one Refresher.
    /// </summary>
    Refresher FreeSlots => field ??= new(UnlockFreeSlotsAsync);

    public void SetFishingMissionData(IEnumerable<FishMissionParam> all)
    {
        // The copy is a list of its own, so later updates don't write into the caller's
        // collection.
        missions = [.. all];
        Events.SendEvent(new FishingMissionsUpdatedEvent());
        // Must come after the new list is stored, because the pass takes a slot without a mission
        // as one still to be unlocked.
        UnlockFishingMissionSlotIfNeededInBackground();
    }

    public void UpdateFishingMission(FishMissionParam mission)
    {
        if (missions is null)
        {
            // A single mission that arrives before any list becomes the whole list, so it raises
            // the event for the full list and starts the pass for free slots.
            SetFishingMissionData([mission]);
            return;
        }
        // Boat and slot together are the key, and MissionId isn't compared, so the next mission of
        // a slot replaces the last. With boat 1, slot 2 known, an update for 1 and 2 overwrites
        // it, while one for 1 and 3 finds -1 and is added.
        var index = missions.FindIndex(known => known.BoatId == mission.BoatId && known.SlotId == mission.SlotId);
        if (index < 0) missions.Add(mission);
        else missions[index] = mission;
        Events.SendEvent(new SingleFishingMissionUpdatedEvent(mission));
    }

    public bool TryGetMissionByMarketBoatIdAndSlotId(
        int boatId, int slotId, [NotNullWhen(true)] out FishMissionParam? mission) =>
        (mission = missions?.Find(known => known.BoatId == boatId && known.SlotId == slotId)) is not null;

    /// <summary>
    /// Before the list is known this gives false and an empty array, not null.
    /// </summary>
    public bool TryGetMissionsByMarketBoatId(int boatId, out FishMissionParam[] ofBoat) =>
        (ofBoat = [.. missions?.Where(known => known.BoatId == boatId) ?? []]).Length > 0;

    /// <summary>
    /// False either because the slot has no mission or because its fish isn't in the design data.
    /// Only the second case is logged.
    /// </summary>
    public bool TryGetFishingMissionDataByMarketBoatIdAndSlotId(
        int boatId, int slotId, [NotNullWhen(true)] out FishingMissionData? data)
    {
        data = null;
        return TryGetMissionByMarketBoatIdAndSlotId(boatId, slotId, out var mission)
            && TryGetFishingMissionDataFromServerData(mission, out data);
    }

    public bool TryGetFishingMissionDataFromServerData(
        FishMissionParam mission, [NotNullWhen(true)] out FishingMissionData? data)
    {
        data = null;
        if (Design.Fishables.TryGet(new(mission.FishId), out var fish))
            data = new(
                mission.SlotId, mission.StartTime, mission.TargetAmount, mission.CurrentAmount, fish.Icon,
                mission.BoatId, mission.MissionId);
        else Log.Error<FishingMissionService>($"Could not find fish balancing data for fishable id {mission.FishId}!");
        return data is not null;
    }

    public async Task<RequirementStatus> SkipMissionCooldownAsync(int boatId, int slotId)
    {
        if (!TryGetMissionByMarketBoatIdAndSlotId(boatId, slotId, out var mission))
            return RequirementStatus.RequirementsNotMet;
        // With a start at 1000 and the time at 940, 60 seconds are left to price. At 1000 or later
        // nothing is left, and the call succeeds without payment or request.
        var seconds = mission.StartTime - Get<ITimeService>().CurrentUtcTimestampInt;
        if (seconds <= 0) return RequirementStatus.RequirementsMet;
        var price = new ItemTransaction(Design.Constants.HardCurrency, Prices.Skip(Design, seconds));
        if (!await Get<IRequirementService>().CanPayAsync(price)) return RequirementStatus.RequirementsNotMet;

        var request = new SkipFishMissionSlotRequest { BoatId = boatId, SlotId = slotId };
        var answer = await Get<IPlayerRequests>().AskAsync(request, dropsPellets: false);
        // Without an answer the stored mission keeps its old start time, so the cooldown goes on.
        if (answer is not null) UpdateFishingMission(answer.FishingMission);
        return RequirementStatuses.From(answer is not null);
    }

    public async Task<RequirementStatus> BuyMissionSlotAsync(
        int boatId, int slotId, IReadOnlyList<ItemTransaction> costs)
    {
        // Filled while the check below runs, so the request can be built only after that check has
        // been awaited.
        List<ItemTransaction> missing = [];
        var status = await Get<IRequirementService>().PlayerInventory
            .InventoryItemsAvailableRequirementCheck(costs).WithMissingItems(missing).CheckAsync();
        if (!status.IsMet()) return status;

        var request = new BuyFishMissionSlotRequest
        {
            BoatId = boatId, SlotId = slotId, MissingItem = { missing.ToRepeatedItemParams() },
        };
        var answer = await Get<IPlayerRequests>().AskAsync(request, dropsPellets: false);
        if (answer is null) return RequirementStatus.RequirementsNotMet;
        UpdateFishingMission(answer.FishingMission);
        return status;
    }

    protected override void Initialize()
    {
        Events.AddListener<PlayerLevelUpEvent>(_ => UnlockFishingMissionSlotIfNeededInBackground());
        Events.AddListener<FeatureUnlockChangedEvent>(unlocked =>
        {
            if (unlocked.FeatureId == FeatureUnlockType.Fishing) UnlockFishingMissionSlotIfNeededInBackground();
        });
    }

    void UnlockFishingMissionSlotIfNeededInBackground() => Guard.InBackground(FreeSlots.RunAsync);

    /// <summary>Takes every slot that is free and allowed.</summary>
    async Task UnlockFreeSlotsAsync()
    {
        // Each slot is awaited before the next, so a mission just gained is in the list when the
        // next slot is tested.
        foreach (var boat in Design.FishingMissionBoats)
            foreach (var slot in boat.MissionSlot) await UnlockIfFreeAsync(boat.Id.Value, slot);
    }

    async Task UnlockIfFreeAsync(int boatId, MissionSlot slot)
    {
        // The try surrounds one slot, so a failure is logged and the pass goes on to the next. A
        // cancellation isn't caught and ends the pass.
        try
        {
            // No costs, or an amount of 0, makes a slot free. A slot that already has a mission is
            // left alone, which lets the pass run again without asking twice for what it holds.
            if (slot.Costs is { Amount: > 0 } || TryGetMissionByMarketBoatIdAndSlotId(boatId, slot.MissionSlotId, out _)
                || !Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Fishing)
                || !slot.Requirements.AreMet(Get<IPlayerFacts>())) return;
            var request = new BuyFishMissionSlotRequest { BoatId = boatId, SlotId = slot.MissionSlotId };
            UpdateFishingMission((await Get<INetworkService>().SendNetworkMessageAsync(request)).FishingMission);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            Log.Exception(GetType(), exception);
        }
    }
}
