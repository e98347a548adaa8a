/*
 * Lets a player place runes that grant buffs until an end time. The end times are stored per
 * player in one map, keyed by rune, and Running turns those still in the future into protocol
 * messages. The buff list, the game state and the command answers all read through Running, so
 * they agree on what is active. An ended rune stays in the map and is merely filtered out, so
 * expiry needs no step of its own.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Progression;

sealed class RuneState : IPlayerState
{
    public static string Domain => "runes";

    /// <summary>When each rune that was ever placed ends, or has ended.</summary>
    public Dictionary<Id<RuneType>, int> EndTimes { get; init; } = [];
}

/// <summary>A rune placed in the shrine grants its buffs for a while.</summary>
sealed class ShrineFeature(DesignData design, Clock clock, Cashier cashier, RequirementChecker requirements) : Feature
{
    /// <summary>
    /// A stored rune that the design data no longer knows adds no buffs instead of failing.
    /// </summary>
    public override IEnumerable<Id<BuffType>> TimedBuffs(Player player) =>
        Running(player).SelectMany(rune => design.Runes.Find(new(rune.RuneId))?.BuffId ?? []);

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.Rune.Add(Running(player));

    [Command(CommandCode.ShrineInfo)]
    ShrineInfoResponse List(Player player, ShrineInfoRequest request) => new() { Rune = { Running(player) } };

    [Command(CommandCode.ActivateRune)]
    ActivateRuneResponse Activate(Player player, ActivateRuneRequest request)
    {
        var rune = design.Runes.Find(new(request.BalancingId)) ?? throw new Refused(StatusCode.InvalidRuneId);
        player.RequireFeature(FeatureUnlockType.Shrine);
        requirements.Require(player, rune.Requirement);
        var running = Running(player).ToList();
        if (running.Exists(other => other.RuneId == request.BalancingId))
            throw new Refused(StatusCode.RuneAlreadyActive);
        // Only running runes count, so a slot is free again as soon as its rune ends.
        if (running.Count >= design.Constants.RuneSlotLimit)
            throw new Refused(StatusCode.NoFreeRuneSlot);
        cashier.Pay(player, [rune.Cost]);

        // Overwrites the end time left by an earlier use of the same rune; the check above ensures
        // that none is still running. At time 1000 with a RunTime of 600 it stores 1600.
        player.Get<RuneState>().EndTimes[rune.Id] = clock.Now + rune.RunTime;
        player.Report(new RuneActivated(rune.Id));
        return new() { Rune = { Running(player) } };
    }

    [Command(CommandCode.SetRuneRemainingTimeCheat)]
    SetRuneRemainingTimeCheatResponse SetRemainingTime(Player player, SetRuneRemainingTimeCheatRequest request)
    {
        if (Running(player).All(rune => rune.RuneId != request.BalancingId))
            throw new Refused(StatusCode.InvalidRuneId);
        player.Get<RuneState>().EndTimes[new(request.BalancingId)] = clock.EndAfter(request.RemainingSeconds);
        return new() { Rune = { Running(player) } };
    }

    /// <summary>
    /// The comparison is strict: a rune with end time 1600 still runs at 1599 and is gone at 1600.
    /// </summary>
    IEnumerable<RuneParam> Running(Player player) =>
        from rune in player.Get<RuneState>().EndTimes
        where rune.Value > clock.Now
        select new RuneParam { RuneId = rune.Key.Value, EndTime = rune.Value };
}
