/*
 * Runs the fish missions of the market ship's boats. Buying a slot adds a FishMission to the
 * player's FishingState; from then on the same object is reused, with a new mission type drawn
 * each time one is completed. A StartTime in the future means that the slot is resting. Deliver is
 * called for each fish sold and does the counting, paying and redrawing. Most lookups go through
 * Owned, which leaves out missions that the design no longer knows.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Fishing;

/// <summary>The market ship's wishes: each slot asks for one kind of fish, pays a chest, rests and asks anew.</summary>
sealed class FishMissionFeature(
    DesignData design, Clock clock, Cashier cashier, RequirementChecker requirements, FishStock stock,
    EventFeature events) : Feature
{
    /// <summary>Clients know a completed mission by the next one's start lying ahead, also on a fast clock.</summary>
    const int ShortestCooldown = 3;

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.FishingMission.Add(Owned(player).Select(ToParam));

    public FishingMissionBoatType Boat(int id) =>
        design.FishingMissionBoats.Find(new(id)) ?? throw new Refused(StatusCode.InvalidFishingSlotId);

    /// <summary>Counts a sold fish for the first running mission that wants it. Returns that slot's mission.</summary>
    /// <param name="boat">Null = any.</param>
    public FishMissionParam? Deliver(Player player, FishingMissionBoatType? boat, FishableType fish, int weight)
    {
        // The first match in the order of purchase gets the fish. Slots that still rest, or whose
        // event is not running, are passed over.
        var mission = Owned(player).FirstOrDefault(mission => (boat is null || mission.Boat == boat.Id)
            && TypeOf(mission).FishableId == fish.Id
            && clock.IsOver(mission.StartTime)
            && events.IsRunning(SlotOf(mission)!.EventId));
        if (mission is null) return null;

        var (type, slot) = (TypeOf(mission), SlotOf(mission)!);
        // In a slot without an event, a fish counts its rarity, but at least its minimum: rarity 1
        // with minimum 2 gives 2 stars, so a goal of 5 takes three such fish. In an event slot
        // each fish counts 1.
        var stars = Math.Max(fish.MinMissionProgValue, fish.GetRarityByWeight(weight));
        mission.Progress += slot.EventId is null ? stars : 1;
        if (mission.Progress < type.StarGoal) return ToParam(mission);

        player.Inventory.Earn(type.Reward);
        player.Get<FishingState>().EntryOf(fish.Id).MissionsCompleted++;
        // The slot still holds the old mission while Draw runs, so the fish just delivered counts
        // as asked for and another is preferred. If nothing can be drawn, the same mission
        // repeats.
        mission.Mission = (Draw(player, slot) ?? type).Id;
        // Stars beyond the goal are not carried over.
        mission.Progress = 0;
        mission.StartTime = clock.Now + Math.Max(ShortestCooldown, type.Cooldown);
        return ToParam(mission);
    }

    /// <summary>Clients ask for the free slots by themselves, so a slot that is owned already is no mistake.</summary>
    [Command(CommandCode.BuyFishMissionSlot)]
    BuyFishMissionSlotResponse Buy(Player player, BuyFishMissionSlotRequest request)
    {
        var state = FishingState.Require(player);
        // Answered before any requirement or price, so asking again costs nothing.
        if (Find(player, request.BoatId, request.SlotId) is { } owned)
            return new() { FishingMission = ToParam(owned) };

        var slot = Slot(request.BoatId, request.SlotId);
        requirements.Require(player, slot.Requirements);
        if (slot.Costs is { Amount: > 0 } price) cashier.Pay(player, [price], request.MissingItem);
        // A scripted mission can only open a slot, as Draw leaves those out. The first one in the
        // slot's list wins.
        var first = Choices(slot).FirstOrDefault(type => type.Scripted) ?? Draw(player, slot)
            ?? throw new Refused(StatusCode.NoRewardsDrawn);
        var mission = new FishMission
        {
            Boat = new(request.BoatId), Slot = request.SlotId, Mission = first.Id, StartTime = clock.Now,
        };
        state.Missions.Add(mission);
        return new() { FishingMission = ToParam(mission) };
    }

    [Command(CommandCode.SkipFishMissionSlot)]
    SkipFishMissionSlotResponse SkipCooldown(Player player, SkipFishMissionSlotRequest request)
    {
        var mission = Find(player, request.BoatId, request.SlotId)
            ?? throw new Refused(StatusCode.InvalidFishingSlotId);
        // The price follows from the seconds of rest that remain.
        cashier.Pay(player, [new(design.Constants.HardCurrency, Prices.Skip(design, mission.StartTime - clock.Now))]);
        // A mission that has already started keeps its earlier start.
        mission.StartTime = Math.Min(mission.StartTime, clock.Now);
        return new() { FishingMission = ToParam(mission) };
    }

    /// <summary>Mission 0 keeps the slot's present one.</summary>
    [Command(CommandCode.SetFishingMissionCheat)]
    SetFishingMissionCheatResponse Set(Player player, SetFishingMissionCheatRequest request)
    {
        var slot = Slot(request.BoatId, request.SlotId);
        var mission = Find(player, request.BoatId, request.SlotId);
        // Mission 0 on a slot that the player does not own finds nothing and is refused.
        var type = design.FishingMissions.Find(request.MissionId == 0 ? mission?.Mission : new(request.MissionId))
            ?? throw new Refused(StatusCode.InvalidFishableId);
        if (mission is null)
        {
            mission = new() { Boat = new(request.BoatId), Slot = slot.MissionSlotId };
            player.Get<FishingState>().Missions.Add(mission);
        }
        mission.Mission = type.Id;
        // The offset counts back from the goal: with a goal of 10, -3 gives 7, -20 gives 0 and 5
        // gives 10. At the full goal, the next matching fish completes the mission.
        mission.Progress = type.StarGoal + Math.Clamp(request.ProgressToTargetOffset, -type.StarGoal, 0);
        mission.StartTime = clock.EndAfter(request.RemainingSecondsUntilStart);
        return new() { FishingMission = { Owned(player).Select(ToParam) } };
    }

    /// <summary>Of fish that the player can reach; if possible none that a slot asks for at present.</summary>
    FishingMissionType? Draw(Player player, MissionSlot slot)
    {
        var points = stock.OpenSpawnPoints(player);
        // Adds up the levels of all fishing researches, so levels 3 and 2 open missions that need
        // 5. A research not yet begun counts 0.
        var researchLevel = design.Researches.Where(research => research.Category == ResearchCategory.Fishing)
            .Sum(research => player.Get<ResearchState>().Levels.GetValueOrDefault(research.Id.Value));
        var asked = Owned(player).Select(mission => TypeOf(mission).FishableId).ToHashSet();
        // Scripted missions and those above the research level are ruled out for good; the rest
        // are only preferences, applied in this order. Each choice that is not scripted must name
        // a fish, since the spawn point test reads its id unchecked.
        var choices = Choices(slot).Where(type => !type.Scripted && type.MinResearchLevel <= researchLevel).ToList()
            .Prefer(type => events.IsRunning(type.EventId))
            .Prefer(type => points.Any(point => design.LivesAt(type.FishableId!.Value, point)))
            .Prefer(type => !asked.Contains(type.FishableId));
        // The weight belongs to the slot's list, so one mission can be common in one slot and rare
        // in another.
        return player.Get<PlayerRandom>()
            .Pick(choices, type => slot.Mission.First(choice => choice.MissionId == type.Id).Weight);
    }

    IEnumerable<FishingMissionType> Choices(MissionSlot slot) =>
        slot.Mission.Select(choice => design.FishingMissions[choice.MissionId]);

    /// <summary>
    /// Missions whose slot or type is gone from the design stay in the state but are hidden here.
    /// SlotOf and TypeOf can therefore be used without a check on what this returns.
    /// </summary>
    IEnumerable<FishMission> Owned(Player player) => player.Get<FishingState>().Missions
        .Where(mission => SlotOf(mission) is not null && design.FishingMissions.Find(mission.Mission) is not null);

    FishMission? Find(Player player, int boat, int slot) =>
        Owned(player).FirstOrDefault(mission => mission.Boat.Value == boat && mission.Slot == slot);

    /// <summary>
    /// For ids sent by the client: unknown ones are refused, whereas SlotOf returns null for a
    /// stored mission.
    /// </summary>
    MissionSlot Slot(int boat, int slot) => Boat(boat).Slot(slot) ?? throw new Refused(StatusCode.InvalidFishingSlotId);

    MissionSlot? SlotOf(FishMission mission) => design.FishingMissionBoats.Find(mission.Boat)?.Slot(mission.Slot);

    FishingMissionType TypeOf(FishMission mission) => design.FishingMissions[mission.Mission];

    /// <summary>
    /// Needs a mission whose type the design still has. FishId is 0 when that type names no fish.
    /// </summary>
    FishMissionParam ToParam(FishMission mission) => new()
    {
        BoatId = mission.Boat.Value,
        SlotId = mission.Slot,
        MissionId = mission.Mission.Value,
        FishId = TypeOf(mission).FishableId?.Value ?? 0,
        CurrentAmount = mission.Progress,
        TargetAmount = TypeOf(mission).StarGoal,
        StartTime = mission.StartTime,
    };
}
