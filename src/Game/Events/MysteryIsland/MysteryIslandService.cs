/*
 * Runs the life of an event island from the calendar's events and the player's taps. When an event
 * starts, InitialIslandViewSetup swaps the fog for the island; a tap leads through UnlockAsync to
 * the server and then to the seen mark; when the event ends, Leave clears up and fills the slot
 * anew. Whether an island is open isn't stored here but read from the seen mark or, on a visit,
 * from the level of the ground.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Island;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.MysteryIsland;

/// <summary>Lets the island of an event come, be opened and go. The event's seen mark says that it is open.</summary>
sealed class MysteryIslandService : GameService, IMysteryIslandService
{
    /// <summary>
    /// Drops further taps while an unlock is under way. The seen mark comes only after the server's
    /// answer, so without this a second quick tap would send a second request.
    /// </summary>
    bool isUnlocking;

    IEventService Calendar => Get<IEventService>();
    IBuildingGroundService Grounds => Get<IBuildingGroundService>();
    MysteryIslandEntities Entities => field ??= new(Get<Engine.Entities.World>(), Design);

    /// <summary>It runs, or comes next.</summary>
    EventParam? Next => Calendar.TryGetNextScheduledEvent(EventKind.MysteryIslandEvent, out var next) ? next : null;

    /// <summary>
    /// The calendar's next event may still lie ahead, so whether it is active has to be asked
    /// separately.
    /// </summary>
    EventParam? Active => Next is { } next && Calendar.IsEventParamActive(next) ? next : null;

    /// <summary>
    /// Null for a missing type, another kind of event, one without order board data, or a ground
    /// the design doesn't know.
    /// </summary>
    public static MysteryIslandDefinition? DefinitionOf(DesignData design, EventType? type) =>
        type is { Kind: EventKind.MysteryIslandEvent, EventOrderboardsMetaData: { } named }
        && design.BuildingGrounds.Find(named.BuildingGroundId) is { } ground
            ? new(type, ground, named.OrderboardId)
            : null;

    public bool TryGetActiveIslandDefinition([NotNullWhen(true)] out MysteryIslandDefinition? island) =>
        (island = DefinitionOf(Active)) is not null;

    /// <summary>
    /// The seen mark belongs to the own player, so on a visit the level of the shown ground
    /// decides: level 1 counts as open, level 0 doesn't.
    /// </summary>
    public bool IsIslandUnlocked(Id<BuildingGroundType> ground) =>
        Get<IVisitOtherPlayerService>().IsVisitingAnotherPlayer
            ? Grounds.Shown(ground).Current.Level > 0
            : GetActiveIslandEventParam(ground) is { HasBeenSeen: true };

    /// <summary>
    /// The event type can't be null here: GetActiveIslandEventParam returns a run only after
    /// DefinitionOf has resolved its type.
    /// </summary>
    public bool IsIslandUnlockable(Id<BuildingGroundType> ground) =>
        GetActiveIslandEventParam(ground) is { HasBeenSeen: false } run
        && Design.EventOf(run)!.Requirements.AreMet(Get<IPlayerFacts>());

    /// <summary>Puts the island on its slot while it is there, and the fog while it isn't.</summary>
    public void InitialIslandViewSetup()
    {
        // If no event is scheduled, the start time is null and the fog gets no timer.
        if (TryGetActiveIslandDefinition(out var island)) Entities.CreateEventIsland(island);
        else Entities.CreateUnavailableIslandEntity(Next?.StartTime);
    }

    protected override void Initialize()
    {
        Events.AddListener<UnlockableIslandTappedEvent>(tapped =>
            Guard.InBackground(() => Get<IPlayerRequests>().TryAsync(UnlockAsync(tapped))));
        Events.AddListener<EventStartedEvent>(started =>
        {
            if (DefinitionOf(started.EventParam) is not null) InitialIslandViewSetup();
        });
        Events.AddListener<EventEndedEvent>(ended =>
        {
            // The definition comes from the event that ended, as the calendar's next event may
            // already be another.
            if (DefinitionOf(ended.EventParam) is { } island) Leave(island.BuildingGround);
        });
    }

    MysteryIslandDefinition? DefinitionOf(EventParam? run) =>
        run is null ? null : DefinitionOf(Design, Design.EventOf(run));

    /// <summary>
    /// Compares the ground as well, so the island of another event gives null even while some event
    /// island is active.
    /// </summary>
    EventParam? GetActiveIslandEventParam(Id<BuildingGroundType> ground) =>
        Active is { } run && DefinitionOf(run)?.BuildingGround.Id == ground ? run : null;

    async Task UnlockAsync(UnlockableIslandTappedEvent tapped)
    {
        var (feature, ground) = tapped;
        if (isUnlocking || GetActiveIslandEventParam(ground) is not { HasBeenSeen: false } run) return;
        isUnlocking = true;
        try
        {
            // The ground is opened before the seen mark is set, so a failed request leaves the
            // island locked and a later tap can try again. If only the mark fails, that tap finds
            // the ground already unlocked, which OpenGroundAsync accepts, and goes on to the mark.
            await OpenGroundAsync(Design.BuildingGrounds[ground]);
            await Calendar.MarkEventAsSeenAsync(run.EventId);
            var features = Get<IFeatureUnlockService>();
            if (!features.IsFeatureUnlocked(feature)) await features.UnlockFeatureAsync(feature);
            // Comes last, as listeners such as MysteryIslandConditions ask about the seen mark
            // when they hear of it.
            Events.SendEvent(new MysteryIslandUnlockedEvent(ground));
        }
        finally
        {
            isUnlocking = false;
        }
    }

    /// <summary>Ground, buildings, board and items of the answer are applied by those who own them.</summary>
    async Task OpenGroundAsync(BuildingGroundType ground)
    {
        // Only the refusal for a ground already unlocked is swallowed here; other failures reach
        // UnlockAsync and end it before the seen mark.
        try
        {
            var answer = await Get<INetworkService>()
                .SendNetworkMessageAsync(new UnlockBuildingGroundRequest { BuildingGroundId = ground.Id.Value });
            Get<IBuffService>().AddBuffs(ground.Opening.Buffs.Select(buff => buff.Value));
            // Only gains fly as pellets: a change of +5 is shown, one of -3 is left out.
            var gains = Get<IPlayerInventoryService>().TakeChangesBy(answer)
                .Select(change => change.ToItemTransaction()).Where(gain => gain.Amount > 0);
            Get<IFlyingRewardPelletService>().DropPellets(gains, Get<UiRoot>().WindowBounds.Center);
        }
        catch (NetworkException refusal) when (refusal.StatusCode == StatusCode.AlreadyUnlocked)
        {
            // An earlier try broke off before the seen mark.
            await Get<IPlayerGameState>().RefreshAsync();
        }
    }

    void Leave(BuildingGroundType ground)
    {
        CloseRelatedDialogs(ground);
        Get<IBuildingPlacement>().ExitPlacementMode();
        Get<IBuildingPlacement>().CancelEditMode();
        Get<IBuildingSelection>().UnselectBuildings();
        // Must come before the new setup: CreateEventIsland keeps an island that still stands, and
        // the fog doesn't remove it, so the old one would remain.
        Entities.DestroyEventIsland();
        InitialIslandViewSetup();

        // The server has taken the ground away; the next event state will omit its buildings.
        if (!Grounds[ground.Id].Current.IsOwned) return;
        // Takes back the buffs that OpenGroundAsync added.
        Get<IBuffService>().RemoveBuffs(ground.Opening.Buffs.Select(buff => buff.Value));
        // Carries the id alone; the rest keeps its defaults and replaces what is known of the
        // ground.
        var locked = new BuildingGroundParam { BalancingId = ground.Id.Value };
        Guard.InBackground(() => Grounds.SetDataAsync([locked], isOwnPlayerData: true));
    }

    /// <summary>Board and ladder close by themselves, wherever the player looks.</summary>
    void CloseRelatedDialogs(BuildingGroundType ground)
    {
        // Dialogs are left alone if the player is looking at another island.
        if (Get<ITidewoodGlobalsService>().ActiveIslandViewId != ground.Id.Value) return;
        // The list is a copy, as completing a dialog may change the stack while it is being
        // walked.
        foreach (var dialog in Get<IUiStackingService>().Views.Where(IslandDialogs.Includes).ToList())
            dialog.CompleteWithDefault();
    }
}
