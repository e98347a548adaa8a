/*
 * Runs a visit from the arrival to the return. Both ways go through SwitchAsync, which changes the
 * islands behind a curtain and turns a second switch away by isSwitching. An arrival requests the
 * host's state; ShowAsync then enters the Visiting mode, suspends the own state and leaves it to
 * TakeAsync to spread the answer over the services. FollowHostAsync asks again at an interval, and
 * the previous answer shows what has changed. Visited ties it together: it is null at home, and
 * UpdateAsync compares it after its request to drop a late answer.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Visits;

sealed class VisitOtherPlayerService : GameService, IVisitOtherPlayerService
{
    /// <summary>Seconds that the way home waits for the own state, and between two tries to get it.</summary>
    const double RefreshTimeout = 3, RefreshRetryDelay = 5;

    /// <summary>Seconds between two looks at what the host has done meanwhile.</summary>
    const double UpdateInterval = 10;

    /// <summary>
    /// Both are held from the first ShowAsync until GoHomeAsync disposes them; going on from one
    /// host to the next keeps them.
    /// </summary>
    IDisposable? mode, suspension;
    bool isSwitching, isUpdating;
    /// <summary>
    /// Number of the latest loop in FollowHostAsync; a loop with a lower number ends.
    /// </summary>
    int visits;

    /// <summary>
    /// Each update replaces the object, while LikeOtherPlayer writes into the current one.
    /// </summary>
    public OtherPlayerGameStateResponse? Visited { get; private set; }

    public IOrderBoardService OtherPlayerOrderBoardService => Boards;

    /// <summary>
    /// Made at first use and kept for later visits; SetOrderBoards and ClearData change what it
    /// holds.
    /// </summary>
    VisitOrderBoardService Boards => field ??= new(Stage);

    public async Task VisitOtherPlayerAsync(long playerIdToVisit)
    {
        // At home Visited is null, which equals no id, so only the host already shown is turned
        // down here.
        if (isSwitching || playerIdToVisit == Visited?.PlayerId) return;
        var hasArrived = false;
        // SwitchAsync passes no result on, so the outcome comes back through the captured
        // variable.
        await SwitchAsync(async () => hasArrived = await TryArriveAsync(playerIdToVisit));
        if (hasArrived)
        {
            Guard.InBackground(FollowHostAsync);
            return;
        }
        // TryArriveAsync has already gone home when it gives false, so listeners hear of a return
        // here too.
        Events.SendEvent(new ReturnToOwnArchipelagoEvent());
        Say("visit.failed");
    }

    public async Task ReturnToOwnArchipelagoAsync()
    {
        if (isSwitching) return;
        await SwitchAsync(GoHomeAsync);
        // Comes after the curtain is gone, but the own state may still be on its way if
        // RefreshTimeout has run out.
        Events.SendEvent(new ReturnToOwnArchipelagoEvent());
    }

    public async Task LikeOtherPlayer(long playerId, AttitudeType attitudeType)
    {
        var answer = await Get<INetworkService>()
            .SendNetworkMessageAsync(new LikeOtherPlayerRequest { PlayerId = playerId, Attitude = attitudeType });
        // The player may have gone elsewhere while the request ran; the answer must not end up
        // with another host.
        if (Visited?.PlayerId == playerId) Visited.Social = answer.Social;
    }

    /// <summary>Puts another player's islands into the sea, without a fade.</summary>
    public Task ShowAsync(OtherPlayerGameStateResponse island)
    {
        // Must come before TakeAsync replaces Visited, since it does nothing while that is null.
        // From home there is nothing to remove.
        RemoveVisitedIslands();
        mode ??= Get<ITidewoodGlobalsService>().Enter(TidewoodFlag.Visiting);
        suspension ??= Get<IPlayerGameState>().Suspend();
        return TakeAsync(island, before: null);
    }

    /// <summary>
    /// News about help asks for the host's state at once instead of at the next interval. During a
    /// switch or a running update, UpdateAsync ignores it.
    /// </summary>
    protected override void Initialize() => Events.AddListener<OrderHelpInfoUpdatedEvent>(_ =>
    {
        if (Visited is not null) Guard.InBackground(UpdateAsync);
    });

    /// <param name="before">What already stands of the same player; null right after the arrival.</param>
    async Task TakeAsync(OtherPlayerGameStateResponse island, OtherPlayerGameStateResponse? before)
    {
        island.GuildMember?.GuildVisualParam = island.GuildVisualParam;
        // Set before the wait and the events below, so that whoever reads it meanwhile gets the
        // new answer.
        Visited = island;
        Get<IQuestService>().UpdateVisitingPlayerFinishedQuests(island.FinishedQuestForVisualCue);
        Get<IPlayerService>().ShowVisitedIslandNames(island.Island);
        // On arrival before is null and equals nothing, so the grounds are set; later only if they
        // differ. The wait has them in place before the buildings come.
        if (!island.BuildingGround.Equals(before?.BuildingGround))
            await Get<IBuildingGroundService>()
                .SetDataAsync(island.BuildingGround, isOwnPlayerData: false, removeNotSetData: true);
        Get<IBuildingService>().SetData(
            [.. island.Building, .. island.GuildBuilding], isPlayerData: false, isComplete: true);
        // On arrival the first test is already true, so before.GuildMember isn't reached. Later
        // the event goes out if the features differ or if the host has joined or left a guild:
        // null before and a member now gives true.
        if (!island.FeatureId.Equals(before?.FeatureId) || island.GuildMember is null != before.GuildMember is null)
            Events.SendEvent(new OtherPlayerUnlockedFeaturesUpdatedEvent());
        Boards.SetOrderBoards(island.OrderBoard, shouldForceAnimationProgress: before is null);
        Events.SendEvent(new OtherPlayerDataUpdatedEvent());
    }

    async Task FollowHostAsync()
    {
        // If the player goes on to a second host while loop 1 is in its delay, visits becomes 2.
        // Loop 1 then makes one more UpdateAsync, finds 1 != 2 and ends, so two loops don't go on
        // side by side.
        var visit = ++visits;
        while (visit == visits && Visited is not null)
        {
            await Loop.Delay(UpdateInterval);
            await UpdateAsync();
        }
    }

    /// <summary>Shows what has changed since the last answer. One that fails leaves the islands as they are.</summary>
    async Task UpdateAsync()
    {
        if (Visited is not { } shown || isSwitching || isUpdating) return;
        isUpdating = true;
        // Lowers the flag on every way out, also after an exception; otherwise no later update
        // would run.
        using var _ = new DisposeAction(() => isUpdating = false);
        try
        {
            var island = await Get<INetworkService>()
                .SendNetworkMessageAsync(new OtherPlayerGameStateRequest { PlayerId = shown.PlayerId });
            // During the request the player may have left, gone on to another host or begun a
            // switch; the answer is dropped then.
            if (Visited == shown && !isSwitching) await TakeAsync(island, before: shown);
        }
        catch (Exception failure) when (failure.IsRequestFailure())
        {
            Log.Warning<VisitOtherPlayerService>($"The visited island wasn't updated: {failure.Message}");
        }
    }

    /// <summary>
    /// Changes the islands behind a curtain, one change at a time. Meanwhile nothing opens there by itself.
    /// </summary>
    Task SwitchAsync(Func<Task> change) =>
        Get<IUiStackingService>().KeepQueueWaitingAsync(SwitchBehindCurtainAsync(change));

    async Task SwitchBehindCurtainAsync(Func<Task> change)
    {
        // Runs before the first await, so still within the caller's call: a second tap right after
        // it already finds the flag set.
        isSwitching = true;
        var curtain = Get<UiRoot>()[TransitionAnimator.Layer].Add(new TransitionAnimator());
        try
        {
            await curtain.FadeOutAsync();
            Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
            LeaveModes();
            await change();
            SetCamera();
            // The own islands take two frames to be set aside or to come back.
            await Loop.NextFrame();
            // During a visit, SetOwnIslandAsideSystem hides and tags an own entity in one update
            // and disables it in the next.
            await Loop.NextFrame();
            await curtain.FadeInAsync();
        }
        finally
        {
            // Needed after a failed change as well: otherwise the curtain would stay and every
            // later switch would be turned away.
            curtain.Destroy();
            isSwitching = false;
        }
    }

    /// <summary>Two modes at once would hold the camera.</summary>
    void LeaveModes()
    {
        Get<IBuildingSelection>().UnselectBuildings();
        Get<IBuildingPlacement>().ExitPlacementMode();
        Get<IBuildingPlacement>().CancelEditMode();
        Get<IFishingService>().GoAshore();
    }

    /// <summary>A guild mate's requests decide with which crates the player can help.</summary>
    async Task<OtherPlayerGameStateResponse> RequestAsync(long playerId)
    {
        // Not awaited yet, so that for a known guild mate both requests run at the same time. An
        // exception from the help request makes the whole visit fail in TryArriveAsync.
        var island = Get<INetworkService>()
            .SendNetworkMessageAsync(new OtherPlayerGameStateRequest { PlayerId = playerId });
        var help = Get<IGuildHelpService>();
        if (Get<IGuildMemberManagement>().TryGetMemberInfoById(playerId, out _))
            await Task.WhenAll(island, help.RequestOrderHelpInfoAsync());
        // The list lacks those who have joined since the last refresh.
        else if ((await island).GuildMember is { } theirs
            && theirs.GuildId == Get<IGuildService>().CurrentGuild?.GuildId)
            await help.RequestOrderHelpInfoAsync();
        // Both branches above have already waited for this task, so it only hands over the result.
        return await island;
    }

    async Task<bool> TryArriveAsync(long playerId)
    {
        try
        {
            var island = await RequestAsync(playerId);
            LeaveModes(); // What was just being set down has its answer by now, and may have put the next one in hand.
            await ShowAsync(island);
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            if (failure.IsRequestFailure()) Log.Warning<VisitOtherPlayerService>($"A visit failed: {failure.Message}");
            else Log.Exception(GetType(), failure);
            // Also leads home when the request for a next host fails, since the islands of the
            // previous one still stand then.
            await GoHomeAsync();
            return false;
        }
    }

    async Task GoHomeAsync()
    {
        if (Visited is not null)
        {
            // Must come before Visited becomes null, or it would return without removing anything.
            RemoveVisitedIslands();
            Visited = null;
            Get<IBuildingGroundService>().ShowOwnGrounds();
            Get<IQuestService>().UpdateVisitingPlayerFinishedQuests(null);
            Get<IPlayerService>().ShowVisitedIslandNames(null);
            mode?.Dispose();
            suspension?.Dispose();
            (mode, suspension) = (null, null);
        }
        // The refresh has no limit, but the way home waits only RefreshTimeout for it. An answer
        // after 2 seconds ends the wait at 2. If the first try fails, the next starts no sooner
        // than 5 seconds later, so the wait ends at 3 and the refresh goes on in the background.
        var isRefreshed = new TaskCompletionSource();
        Guard.InBackground(async () =>
        {
            await RefreshOwnStateAsync();
            isRefreshed.SetResult();
        });
        await Task.WhenAny(isRefreshed.Task, Loop.Delay(RefreshTimeout));
    }

    /// <summary>Tries until it succeeds: a reconnect during the visit has left the own state as it was.</summary>
    async Task RefreshOwnStateAsync()
    {
        while (true)
        {
            // Only failed requests are tried again. Any other exception leaves the loop,
            // isRefreshed stays open, and GoHomeAsync goes on by its timeout.
            try
            {
                await Get<IPlayerGameState>().RefreshAsync();
                return;
            }
            catch (Exception failure) when (failure.IsRequestFailure())
            {
                Log.Warning<VisitOtherPlayerService>($"The own state didn't arrive: {failure.Message}");
                await Loop.Delay(RefreshRetryDelay);
            }
        }
    }

    void RemoveVisitedIslands()
    {
        if (Visited is null) return;
        Boards.ClearData();
        Get<IBuildingService>().SetData([], isPlayerData: false, isComplete: true);
        // Catches what the empty building list doesn't cover, such as the locks over closed
        // islands, which carry this tag. Everything includes disabled entities.
        foreach (var entity in Get<Engine.Entities.World>().Everything.With<OtherPlayerOwnedTag>()) entity.Destroy();
    }

    /// <summary>
    /// Every switch, there or back, starts from the same opening view.
    /// </summary>
    void SetCamera() =>
        Get<IGameCamera>().Place(Design.Archipelago.OpeningView.ToVector3(), (float)Design.Archipelago.OpeningZoom);

    void Say(string key) =>
        Get<IFloatingTextService>().ShowText(Get<UiRoot>().WindowBounds.Center, LocalizerParams.CreateText(key));
}
