/*
 * Runs the cycle of friendship periods: a timer or a takeover leads to Refresh, which draws places
 * and reports them in the background. The server's answer is passed to NpcUpdater along with the
 * next period's end. While a report is under way, new ends are ignored and a request for a draw is
 * put aside until it is over. A failed report is tried again by the timer, with growing pauses.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Friendships;

/// <summary>Draws who stands where whenever a period ends or a place falls free, and tells the server.</summary>
sealed class FriendshipServicePeriodUpdater : GameService
{
    const int WaitForSlotsLoadedRefreshDelayInSeconds = 3;

    /// <summary>Seconds between two draws by the clock. After failures the pause doubles, up to the longest.</summary>
    const int ShortestPause = 3, LongestPause = 300;

    readonly DefaultTimer timer;
    /// <summary>
    /// Whom the timer's draw must keep: nobody at a period's end, the same ones as before when a
    /// report failed.
    /// </summary>
    IReadOnlyList<FriendshipPlace> keptByTimer = [];
    /// <summary>
    /// Holds just the latest request made during a report; an earlier one is overwritten.
    /// </summary>
    IReadOnlyList<FriendshipPlace>? askedMeanwhile;
    int earliestDraw, pause = ShortestPause;

    public FriendshipServicePeriodUpdater() => timer = new(() => Refresh(keptByTimer), 0, "FriendshipPeriodTimer");

    /// <summary>A draw is on its way to the server; there is only ever one.</summary>
    public bool IsReporting { get; private set; }

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;
    Random Random => field ??= new(Now);

    public void SetEndTimestamp(int periodEnd)
    {
        if (IsReporting) return;
        // If an answer came at 100, the clock can't start another draw before 103, even when the
        // told end has already passed.
        var due = Math.Max(periodEnd, earliestDraw);
        if (Now >= due) Refresh([]);
        else SetupPeriodTimer(due, []);
    }

    public void RefreshDueToNpcsGotCapturedByAnotherOccupation(IReadOnlyList<FriendshipPlace> kept)
    {
        if (IsReporting) askedMeanwhile = kept;
        else Refresh(kept);
    }

    void SetupPeriodTimer(int end, IReadOnlyList<FriendshipPlace> kept)
    {
        keptByTimer = kept;
        timer.EndTimestamp = end;
        Get<ITimerService>().UpdateScheduledTimer(timer);
    }

    void Refresh(IReadOnlyList<FriendshipPlace> kept)
    {
        var slots = Get<Engine.Entities.World>().With<WorldSlot>().With<WorldSlotUsage>();
        // Without slots no place would count as free and the draw could add nobody, so it waits 3
        // seconds and looks again.
        if (slots.IsEmpty)
        {
            SetupPeriodTimer(Now + WaitForSlotsLoadedRefreshDelayInSeconds, []);
            return;
        }

        // This draw takes the place of the scheduled one, which would otherwise follow it.
        Get<ITimerService>().CancelTimer(timer);
        var drawn = new FriendshipDraw(Design, [.. Get<INpcService>().Npcs], slots, Random).RollActiveNpcIds(kept);
        Guard.InBackground(() => ReportAsync(drawn, kept));
    }

    async Task ReportAsync(IReadOnlyList<FriendshipPlace> drawn, IReadOnlyList<FriendshipPlace> kept)
    {
        var request = new NpcFriendshipPeriodUpdateRequest();
        foreach (var (npc, position) in drawn.Where(place => place.OccupationDefinitionId != 0))
            request.NpcFriendshipParam.Add(
                new NpcActiveFriendshipParam { NpcId = npc.Value, FriendshipPeriodPosition = position });

        try
        {
            IsReporting = true;
            var answer = await Get<INetworkService>().SendNetworkMessageAsync(request);
            // Cleared before the answer is passed on, because SetEndTimestamp ignores any end
            // while a report is under way.
            IsReporting = false;
            pause = ShortestPause;
            earliestDraw = Now + ShortestPause;
            Get<NpcUpdater>().Set(answer.Npc, answer.FriendshipPeriodEndTime);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception<FriendshipServicePeriodUpdater>(failure);
            IsReporting = false;
            SetupPeriodTimer(Now + pause, kept);
            // The pauses run 3, 6, 12 and so on up to 192, then stay at 300. One success sets them
            // back to 3.
            pause = Math.Min(2 * pause, LongestPause);
        }

        // Reached after success and failure alike. After a failure the new draw also replaces the
        // retry that was just scheduled.
        if (askedMeanwhile is not { } next) return;
        askedMeanwhile = null;
        Refresh(next);
    }
}
