using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>Limits actions to so many a day. A count past its reset time reads as 0.</summary>
sealed class ActionCounterFeature(DesignData design, Clock clock, BuffFeature buffs) : Feature
{
    public override void AddToGameState(Player player, PlayerGameStateResponse state)
    {
        // The field means the next daily reset, whatever its name says. Without counters that is midnight.
        state.PlayerActionCounterDayStartTime =
            design.PlayerActionCounters.DefaultIfEmpty(new()).Min(type => type.NextReset(clock.Now));
        state.ActionCounter.Add(design.PlayerActionCounters.Select(type => Current(player, type).ToParam(type)));
    }

    public bool IsAtLimit(Player player, PlayerActionCounterType type) =>
        Current(player, type).Count >= type.Limit(buffs.Active(player));

    /// <summary>Counts one action, or refuses at the limit. Returns the counter for the command's answer.</summary>
    public PlayerActionCounterParam Count(Player player, PlayerActionCounterType type) => IsAtLimit(player, type)
        ? throw new Refused(StatusCode.PlayerActionCounterLimitReached)
        : Set(player, type, Current(player, type).Count + 1);

    /// <summary>The same for a command whose answer has no field for the counter.</summary>
    public void CountAndPush(Player player, PlayerActionCounterType type) =>
        player.Push(new PlayerActionCounterUpdateNotification { ActionCounter = { Count(player, type) } });

    [Command(CommandCode.SetActionCounterCheat)]
    SetActionCounterCheatResponse SetCount(Player player, SetActionCounterCheatRequest request)
    {
        if (design.PlayerActionCounters.Find(new(request.BalancingId)) is not { } type || request.Counter < 0)
            throw new Refused(StatusCode.InvalidData);
        return new() { ActionCounter = Set(player, type, request.Counter) };
    }

    ActionCount Current(Player player, PlayerActionCounterType type) =>
        player.Get<ActionCounters>().Counts.GetValueOrDefault(type.Id) is { } stored && stored.ResetTime > clock.Now
            ? stored
            : new(0, type.NextReset(clock.Now));

    PlayerActionCounterParam Set(Player player, PlayerActionCounterType type, int count)
    {
        var counter = Current(player, type) with { Count = count };
        player.Get<ActionCounters>().Counts[type.Id] = counter;
        return counter.ToParam(type);
    }
}

sealed class ActionCounters : IPlayerState
{
    public static string Domain => "actionCounters";

    public Dictionary<Id<PlayerActionCounterType>, ActionCount> Counts { get; init; } = [];
}

sealed record ActionCount(int Count, int ResetTime)
{
    public PlayerActionCounterParam ToParam(PlayerActionCounterType type) =>
        new() { ActionCounterId = type.Id.Value, Counter = Count, ResetTime = ResetTime };
}
