/*
 * Runs the friendships with residents on top of ResidentState. Commands go through Friend, which
 * refuses residents who are unknown, have no friendship levels or haven't moved in, and stores the
 * others on first use. The client draws who appears where in a period, and UpdatePeriod checks and
 * stores that draw. Resident.HasTime is the shared limit: greetings and presents claim it,
 * ShareTime hands out what is left, and HasTimeFor counts it. Describe turns the result into what
 * the client may offer.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Quests;

/// <summary>Friendships with the residents: greetings, presents and levels, counted in periods.</summary>
sealed class ResidentFeature(DesignData design, Clock clock, RequirementChecker requirements)
    : Feature, IFriendshipLevels
{
    /// <summary>
    /// Null means that there is no such resident. One whom the player has never dealt with has
    /// level 1, the default of the unstored Resident that Find returns.
    /// </summary>
    public int? LevelOf(Player player, Id<NpcType> npc) =>
        design.Npcs.Find(npc) is null ? null : player.Get<ResidentState>().Find(npc).Level;

    /// <summary>A period that is over is told to end in a second: the client then draws the next.</summary>
    public override void AddToGameState(Player player, PlayerGameStateResponse state)
    {
        ShareTime(player); // In a world from before this was stored.
        // All reads HasTime through Describe, so the time must have been shared out before.
        state.Npc.AddRange(All(player));
        state.FriendshipPeriodEndTime = Math.Max(player.Get<ResidentState>().PeriodEnd, clock.Now + 1);
    }

    [Command(CommandCode.NpcGreet)]
    NpcGreetResponse Greet(Player player, NpcGreetRequest request)
    {
        var (npc, resident) = Friend(player, request.NpcId);
        if (resident.IsGreeted) throw new Refused(StatusCode.AlreadyClaimed);
        if (!HasTimeFor(player, resident)) throw new Refused(StatusCode.MaxAmountReached);

        // Setting HasTime takes one of the period's limited shares, so this resident counts
        // against the others from now on.
        resident.IsGreeted = resident.HasTime = true;
        // The points depend on the level held at the time of the greeting.
        resident.AddPoints(npc.TryGetFriendshipLevelType(resident.Level)!.GreetingPoints);
        player.Report(new NpcGreeted(npc.Id));
        return new() { Npc = Describe(player, npc) };
    }

    [Command(CommandCode.NpcPresent)]
    NpcPresentResponse GivePresent(Player player, NpcPresentRequest request)
    {
        var (npc, resident) = Friend(player, request.NpcId);
        if (design.NpcPresents.Find(new Id<NpcPresentType>(request.PresentId)) is not { } present
            || !present.IsWantedBy(npc.Id))
            throw new Refused(StatusCode.InvalidItemId);
        // The limit is that of the present level: with a limit of 3, the fourth present is
        // refused. Every check comes before the item is spent, so a refusal costs nothing.
        if (resident.PresentsGiven >= npc.GetMaxPresentsByLevel(resident.Level) || !HasTimeFor(player, resident))
            throw new Refused(StatusCode.MaxAmountReached);
        if (player.Inventory.GetAmount(present.Item) < 1) throw new Refused(StatusCode.NotEnoughResources);

        player.Inventory.Spend(new ItemTransaction(present.Item, 1));
        resident.PresentsGiven++;
        resident.HasTime = true;
        resident.AddPoints(present.Points);
        return new() { Npc = Describe(player, npc) };
    }

    [Command(CommandCode.NpcLevelUp)]
    NpcLevelUpResponse LevelUp(Player player, NpcLevelUpRequest request)
    {
        var (npc, resident) = Friend(player, request.NpcId);
        // One level at a time. This also stops a repeated request: after rising from 2 to 3,
        // asking for 3 again fails, as only 4 is next.
        if (request.Level != resident.Level + 1) throw new Refused(StatusCode.InvalidData);
        var level = npc.TryGetFriendshipLevelDefinition(request.Level) ?? throw new Refused(StatusCode.MaxLevelReached);
        // Points are a threshold and aren't used up, so they go on counting towards later levels.
        if (resident.Points < level.RequiredPoints) throw new Refused(StatusCode.NotEnoughProgress);
        foreach (var wanted in level.FriendshipRequirements) requirements.Require(player, wanted);

        resident.Level = request.Level;
        player.Inventory.Earn(level.LevelRewards);
        player.Report(new FriendshipLevelReached(npc.Id, resident.Level));
        return new() { Npc = Describe(player, npc) };
    }

    /// <summary>Takes over the client's draw. Before the period's end, only the places change.</summary>
    [Command(CommandCode.NpcFriendshipPeriodUpdate)]
    NpcFriendshipPeriodUpdateResponse UpdatePeriod(Player player, NpcFriendshipPeriodUpdateRequest request)
    {
        // Friend checks this too, but an empty draw would never get there.
        player.RequireFeature(FeatureUnlockType.Friendship);
        // The whole draw is checked before a period begins or a place changes, so a bad entry
        // leaves both as they were.
        var places = CheckedPlaces(player, request.NpcFriendshipParam);
        var state = player.Get<ResidentState>();
        // The new period runs from now, not from the old end, so time spent away isn't made up
        // for. It also clears greetings, presents and HasTime.
        if (clock.IsOver(state.PeriodEnd)) state.BeginPeriod(clock.Now + design.Constants.FriendshipPeriodDuration);

        // Whoever isn't in the new draw loses the place.
        foreach (var resident in state.Residents) resident.Place = null;
        foreach (var (resident, place) in places) resident.Place = place.Id;
        // Those who were neither met nor drawn give their share back, and this must happen before
        // ShareTime fills the gaps. With a limit of 3, if one was met and then replaced by three
        // newcomers, that one keeps a share and only two newcomers get one.
        foreach (var resident in state.Residents) resident.HasTime &= resident.WasMet || resident.Place is not null;
        ShareTime(player);
        return new() { Npc = { All(player) }, FriendshipPeriodEndTime = state.PeriodEnd };
    }

    [Command(CommandCode.NpcFriendshipPointCheat)]
    NpcFriendshipPointCheatResponse AddPoints(Player player, NpcFriendshipPointCheatRequest request)
    {
        var (npc, resident) = Friend(player, request.NpcId);
        // A negative number takes points away, but never below 0.
        resident.AddPoints(request.AdditionalPoints);
        return new() { Npc = Describe(player, npc) };
    }

    /// <summary>
    /// Moves only the end. Greetings and presents are reset by the next UpdatePeriod that finds the
    /// period over.
    /// </summary>
    [Command(CommandCode.NpcFriendshipPeriodRemainingTimeCheat)]
    NpcFriendshipPeriodRemainingTimeCheatResponse SetRemainingTime(
        Player player, NpcFriendshipPeriodRemainingTimeCheatRequest request) =>
        new()
        {
            FriendshipPeriodEndTime = player.Get<ResidentState>().PeriodEnd = clock.EndAfter(request.RemainingSeconds),
        };

    List<(Resident Resident, NpcOccupationDefinition Place)> CheckedPlaces(
        Player player, IReadOnlyList<NpcActiveFriendshipParam> drawn)
    {
        if (drawn.Count > design.Constants.MaxSpawnNPCperPeriod) throw new Refused(StatusCode.MaxAmountReached);
        List<(Resident Resident, NpcOccupationDefinition Place)> places = [];
        foreach (var entry in drawn)
        {
            var (npc, resident) = Friend(player, entry.NpcId);
            var place = design.TryGetOccupationDefinitionById(npc, entry.FriendshipPeriodPosition)
                ?? throw new Refused(StatusCode.InvalidPositionId);
            // Nobody may be drawn twice, and no two may stand in the same world slot. Comparing
            // residents by reference works because Friend returns the stored object, even for one
            // added just now.
            if (places.Exists(other => other.Resident == resident || other.Place.WorldSlot == place.WorldSlot))
                throw new Refused(StatusCode.InvalidData);
            places.Add((resident, place));
        }

        return places;
    }

    (NpcType Npc, Resident Resident) Friend(Player player, int npcId)
    {
        player.RequireFeature(FeatureUnlockType.Friendship);
        return design.Npcs.Find(new Id<NpcType>(npcId)) is { HasFriendshipLevels: true } npc && HasMovedIn(player, npc)
            ? (npc, player.Get<ResidentState>().GetOrAdd(npc.Id))
            : throw new Refused(StatusCode.InvalidNpcId);
    }

    /// <summary>
    /// In each period only so many have time. When one whom the player has met is called away, the next has none.
    /// </summary>
    bool HasTimeFor(Player player, Resident resident) => resident.HasTime
        || player.Get<ResidentState>().Residents.Count(other => other.HasTime) < design.Constants.MaxSpawnNPCperPeriod;

    void ShareTime(Player player)
    {
        // Those already met come first, so newcomers can't take their share. The count is taken
        // anew for each resident, so the sharing stops at the limit.
        foreach (var resident in player.Get<ResidentState>().Residents.OrderByDescending(resident => resident.WasMet))
            resident.HasTime |= (resident.WasMet || resident.Place is not null) && HasTimeFor(player, resident);
    }

    /// <summary>
    /// A resident without requirements has moved in from the start.
    /// </summary>
    bool HasMovedIn(Player player, NpcType npc) => npc.Requirements.All(wanted => requirements.Meets(player, wanted));

    /// <summary>
    /// Runs only when it is read, so it shows the state of that moment. Residents who were never
    /// met are included, with default values.
    /// </summary>
    IEnumerable<NpcParam> All(Player player) =>
        from npc in design.Npcs
        where HasMovedIn(player, npc)
        select Describe(player, npc);

    /// <summary>Offers nothing that would be refused.</summary>
    NpcParam Describe(Player player, NpcType npc)
    {
        var resident = player.Get<ResidentState>().Find(npc.Id);
        var param = resident.ToParam();
        // One with a place but no share left is shown as greeted and with all presents given: at a
        // limit of 3, none given appears as 3. Only the answer is changed, not the stored
        // resident.
        if (resident.Place is null || HasTimeFor(player, resident)) return param;
        param.FriendshipPeriodGreetingIsAvailable = false;
        param.FriendshipPeriodGivenPresents = npc.GetMaxPresentsByLevel(resident.Level);
        return param;
    }
}
