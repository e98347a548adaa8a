using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>Cooldowns of a player. They run on while the player is away, and travel in answers only.</summary>
sealed class TimerFeature(DesignData design, Clock clock) : Feature
{
    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.Timer.Add(design.ResetTimers.Select(type => ToParam(player, type)));

    /// <summary>Starts the cooldown, or refuses while it runs. Returns the timer for the command's answer.</summary>
    public PlayerTimerParam Start(Player player, ResetTimerType type) => clock.IsOver(EndOf(player, type))
        ? Set(player, type, clock.Now + type.ResetTimer)
        : throw new Refused(StatusCode.TimerNotReady);

    [Command(CommandCode.SetPlayerTimerCheat)]
    SetPlayerTimerCheatResponse SetTimeLeft(Player player, SetPlayerTimerCheatRequest request)
    {
        var type = design.ResetTimers.Find(new(request.TimerId)) ?? throw new Refused(StatusCode.InvalidTimer);
        return new() { Timer = Set(player, type, clock.EndAfter(request.RemainingSeconds)) };
    }

    /// <summary>0 if it was never started.</summary>
    public static int EndOf(Player player, ResetTimerType type) =>
        player.Get<Timers>().EndTimes.GetValueOrDefault(type.Id);

    public static PlayerTimerParam Set(Player player, ResetTimerType type, int endTime)
    {
        player.Get<Timers>().EndTimes[type.Id] = endTime;
        return ToParam(player, type);
    }

    static PlayerTimerParam ToParam(Player player, ResetTimerType type) =>
        new() { TimerId = type.Id.Value, EndTime = EndOf(player, type) };
}

sealed class Timers : IPlayerState
{
    public static string Domain => "timers";

    /// <summary>A timer that was never started has none.</summary>
    public Dictionary<Id<ResetTimerType>, int> EndTimes { get; init; } = [];
}
