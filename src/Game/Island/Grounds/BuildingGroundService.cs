/*
 * Keeps the state of each ground twice: as the player owns it, and as it is shown, which differs
 * while another player is visited. Server records come in through SetDataAsync or Take, and Apply
 * turns each into an immutable BuildingGround and stores it. Show then replaces the shown one,
 * refreshes the viewed ground and sends the event. ShowOwnGrounds ends a visit by copying the own
 * state over the shown one. Own expansions that arrive without a place are given one by further
 * requests.
 */
using System.Numerics;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Grounds;

sealed class BuildingGroundService : GameService, IBuildingGroundService, IGroundFacts
{
    /// <summary>
    /// Both fill on demand through Find. The Value of an id stays the same object and just its
    /// Current is replaced, so those who watch it stay attached.
    /// </summary>
    readonly Dictionary<Id<BuildingGroundType>, Value<BuildingGround>> own = [], shown = [];
    /// <summary>
    /// Grounds for which an own record was applied. It tells a real level 0 from the level 0 that
    /// Find makes up.
    /// </summary>
    readonly HashSet<Id<BuildingGroundType>> known = [];
    readonly Value<Id<BuildingGroundType>> viewed = new(BuildingGroundType.Home);
    bool isVisiting, isExpanding;

    public IValue<BuildingGround> this[Id<BuildingGroundType> ground] => Find(own, ground);

    /// <summary>
    /// Open grounds of the player's own that don't belong to a guild, in the order of the design.
    /// </summary>
    public IEnumerable<BuildingGround> Owned =>
        Design.BuildingGrounds.Where(type => IsOwnIsland(type.Id)).Select(type => this[type.Id].Current);

    public IValue<Id<BuildingGroundType>> ViewedGround => viewed;

    public IValue<BuildingGround> Shown(Id<BuildingGroundType> ground) => Find(shown, ground);

    public async Task SetDataAsync(
        IReadOnlyList<BuildingGroundParam> records, bool isOwnPlayerData, bool removeNotSetData = false)
    {
        // A foreign record starts the visit. Own records don't end it; that takes ShowOwnGrounds.
        isVisiting |= !isOwnPlayerData;
        // Of several records for one ground the first counts. ToList makes Apply run here and once
        // per record; left lazy, it would run again with each enumeration below.
        var applied = records.DistinctBy(record => record.BalancingId).Where(record => Apply(record, isOwnPlayerData))
            .ToList();
        // Grounds without a valid record are reset by an empty one: level 0 and no expansions.
        if (removeNotSetData)
            foreach (var type in Design.BuildingGrounds.ExceptBy(applied.Select(IdOf), type => type.Id))
                Apply(new() { BalancingId = type.Id.Value }, isOwnPlayerData);
        // A visited player's expansions aren't ours to place, so no requests are sent for them.
        if (!isOwnPlayerData) return;
        foreach (var record in applied) await MoveExpansionsAsync(record);
    }

    public void ShowOwnGrounds()
    {
        isVisiting = false;
        foreach (var type in Design.BuildingGrounds) Show(this[type.Id].Current);
    }

    /// <summary>
    /// Picks the changed grounds out of an answer. The answer to a move is applied at once and
    /// starts no further moves, while the others go through SetDataAsync in the background. Empty
    /// lists and other messages are ignored.
    /// </summary>
    public void Take(IMessage answer)
    {
        // Placing its own answers again would never end with a server that stores no place.
        if (answer is MoveExpansionResponse { BuildingGround: { } moved }) Apply(moved, isOwn: true);
        else if (answer is IChangedGround { BuildingGround: { } changed }) SetInBackground([changed]);
        else if (answer is IChangedGrounds { BuildingGround: { Count: > 0 } several }) SetInBackground([.. several]);

        void SetInBackground(IReadOnlyList<BuildingGroundParam> records) =>
            Guard.InBackground(() => SetDataAsync(records, isOwnPlayerData: true));
    }

    /// <summary>Lets the grounds of events come and go.</summary>
    public void RefreshEventGrounds()
    {
        foreach (var type in Design.BuildingGrounds.Where(type => type.RelatedEventId is not null))
        {
            var isAbsent = IsAbsent(type);
            // Without a change there is nothing to store, and no event is sent.
            if (this[type.Id].Current.IsAbsent == isAbsent) continue;
            var mine = Find(own, type.Id);
            mine.Current = mine.Current with { IsAbsent = isAbsent };
            // The shown ground is changed on its own rather than copied from the own one, since it
            // may be that of a visited player.
            Show(Shown(type.Id).Current with { IsAbsent = isAbsent });
        }
    }

    public async Task<string> UnlockExpansionAsync(
        int clientExpansionId, Id<BuildingGroundType> ground, IReadOnlyList<ItemTransaction> missingItems)
    {
        // A second call during a running one gets this text back, and no request is sent for it.
        if (isExpanding) return "Expanding is already in progress";
        isExpanding = true;
        try
        {
            return await SendAsync(new UnlockExpansionRequest
            {
                BuildingGroundId = ground.Value,
                ClientId = clientExpansionId,
                MissingItem = { missingItems.ToRepeatedItemParams() },
            });
        }
        finally
        {
            isExpanding = false;
        }
    }

    public Task<string> PlaceExpansionAsync(int clientExpansionId, Id<BuildingGroundType> ground) =>
        SendAsync(new PlaceExpansionRequest { BuildingGroundId = ground.Value, ClientId = clientExpansionId });

    /// <summary>
    /// False for an unknown ground, for one without unlocked land, and when nothing is for sale.
    /// The out values are then 0 and the default vector.
    /// </summary>
    public bool TryGetNextExpansionRecommendation(
        Id<BuildingGroundType> ground, out int expansion, out Vector3 worldPosition)
    {
        expansion = 0;
        worldPosition = default;
        if (Design.BuildingGrounds.Find(ground) is null) return false;
        var now = this[ground].Current;
        if (ExpansionRecommendationFinder.Next(now) is not { } next) return false;
        expansion = next;
        worldPosition = now.MiddleOf(now[next]);
        return true;
    }

    public bool AreTilesFree(Id<BuildingGroundType> ground, Footprint tiles) =>
        Get<GroundQueries>().AreTilesFree(this[ground].Current, tiles);

    /// <summary>
    /// Without room for the object the result is the default GridTransform.
    /// </summary>
    public GridTransform GetNextFreeGridPosition(Id<BuildingGroundType> ground, int objectWidth, int objectHeight) =>
        Get<GroundQueries>().TryGetFreePosition(this[ground].Current, objectWidth, objectHeight) ?? default;

    public int GetAmountOfConstructedBuildings(Id<BuildingGroupType> buildingGroupId) =>
        Get<GroundQueries>().CountBuildings(buildingGroupId);

    public int GetMaxPopulationOnBuildingGround(BuildingGroundType ground) => Get<GroundQueries>().Capacity(ground);

    /// <summary>
    /// Before an own record has been applied the level is -1 and the answer false. A record with
    /// level 0 gives true.
    /// </summary>
    public bool TryGetBuildingGroundLevel(Id<BuildingGroundType> ground, out int level)
    {
        level = known.Contains(ground) ? this[ground].Current.Level : -1;
        return level >= 0;
    }

    /// <summary>
    /// Null until at least one expansion is unlocked, whatever level the record holds.
    /// </summary>
    public int? GroundLevel(Id<BuildingGroundType> ground) =>
        this[ground].Current is { IsOwned: true } owned ? owned.Level : null;

    public Task LevelUpAsync(Id<BuildingGroundType> ground) => Get<BuildingGroundLevelEvaluator>().LevelUpAsync(ground);

    protected override void Initialize()
    {
        Events.AddListener<IslandViewChangedEvent>(_ => RefreshViewed());
        Events.AddListener<EventStartedEvent>(_ => RefreshEventGrounds());
        Events.AddListener<EventEndedEvent>(_ => RefreshEventGrounds());
    }

    /// <summary>False for a record of a ground that doesn't exist.</summary>
    bool Apply(BuildingGroundParam record, bool isOwn)
    {
        if (!Design.BuildingGrounds.TryGet(IdOf(record), out var type))
        {
            Log.Error<BuildingGroundService>($"Tried to set unknown ground with id = {record.BalancingId}");
            return false;
        }
        var serverIds = new Dictionary<int, int>();
        // Two expansions may claim the same client id. The first keeps it: with server ids 10 and
        // then 11 for client id 5, 10 stays and 11 is logged.
        foreach (var expansion in record.Expansion.Where(IsPlaced))
            if (!serverIds.TryAdd(expansion.ClientId, expansion.ExpansionId))
                Log.Error<BuildingGroundService>($"Tried to add already existing expansion clientId "
                    + $"{expansion.ClientId}, server data: {string.Join(", ", record.Expansion)}");

        // Client ids that the layout doesn't have are dropped from the unlocked land, but stay in
        // ServerExpansionIds.
        var ground = new BuildingGround(type, record.Level, serverIds.Keys.Where(type.Layout.Exists).ToHashSet())
        {
            ServerExpansionIds = serverIds, IsForeign = !isOwn, IsAbsent = IsAbsent(type),
        };
        if (isOwn)
        {
            known.Add(type.Id);
            Find(own, type.Id).Current = ground;
        }
        // During a visit an own record must not replace the visited ground on the screen, so just
        // the event is sent. Otherwise Show sends that event, so there is one per record either
        // way.
        if (isOwn && isVisiting) Events.SendEvent(new BuildingGroundDataUpdatedEvent(ground));
        else Show(ground);
        return true;
    }

    /// <summary>
    /// The values are set before the event is sent, so that its listeners already read the new
    /// state.
    /// </summary>
    void Show(BuildingGround ground)
    {
        Find(shown, ground.Type.Id).Current = ground;
        RefreshViewed();
        Events.SendEvent(new BuildingGroundDataUpdatedEvent(ground));
    }

    /// <summary>
    /// Follows the active island while that is an open own one. During a visit the last own island
    /// is kept, unless it is no longer open; then it falls back to Home.
    /// </summary>
    void RefreshViewed()
    {
        var seen = new Id<BuildingGroundType>(Get<ITidewoodGlobalsService>().ActiveIslandViewId);
        if (IsOwnIsland(seen)) viewed.Current = seen;
        else if (!IsOwnIsland(viewed.Current)) viewed.Current = BuildingGroundType.Home;
    }

    /// <summary>
    /// Looks at the own state, not the shown one, so a visited player's land doesn't count.
    /// </summary>
    bool IsOwnIsland(Id<BuildingGroundType> ground) =>
        Design.BuildingGrounds.Find(ground) is { IsGuildOwned: false }
        && this[ground].Current.State == GroundState.Open;

    /// <summary>One request after the other, since each answer decides the next place.</summary>
    async Task MoveExpansionsAsync(BuildingGroundParam record)
    {
        foreach (var given in record.Expansion.Where(expansion => !IsPlaced(expansion)))
        {
            // Read anew for each expansion. The answer to the previous move has to be applied by
            // then, or NextPlace would give the same place again.
            var ground = this[IdOf(record)].Current;
            if (ground.NextPlace is { } place)
                await Get<INetworkService>().SendNetworkMessageAsync(new MoveExpansionRequest
                {
                    BuildingGroundId = record.BalancingId, ExpansionId = given.ExpansionId, ClientId = place,
                }, isShared: true);
            else
                Log.Error<BuildingGroundService>($"{ground.Type.Name} has no place for expansion {given.ExpansionId}.");
        }
    }

    /// <summary>
    /// Turns a NetworkException into its message, which callers get as the result. Other exceptions
    /// pass through.
    /// </summary>
    async Task<string> SendAsync<TResponse>(IRequest<TResponse> request) where TResponse : IMessage<TResponse>, new()
    {
        try
        {
            await Get<INetworkService>().SendNetworkMessageAsync(request, isShared: true);
            return "";
        }
        catch (NetworkException refusal)
        {
            Log.Exception<BuildingGroundService>(refusal);
            return refusal.Message;
        }
    }

    /// <summary>
    /// The first request for an id creates a ground of level 0 without land, so callers needn't
    /// wait for a record.
    /// </summary>
    Value<BuildingGround> Find(Dictionary<Id<BuildingGroundType>, Value<BuildingGround>> all, Id<BuildingGroundType> id)
    {
        if (all.TryGetValue(id, out var value)) return value;
        var type = Design.BuildingGrounds[id];
        // An event's ground starts as absent, until a record or RefreshEventGrounds finds its
        // event running.
        return all[id] = new(new(type, 0, new HashSet<int>()) { IsAbsent = type.RelatedEventId is not null });
    }

    /// <summary>
    /// A ground without a related event is never absent.
    /// </summary>
    bool IsAbsent(BuildingGroundType type) =>
        type.RelatedEventId is { } related && !Get<IEventService>().TryGetActiveEventByBalancingId(related, out _);

    static Id<BuildingGroundType> IdOf(BuildingGroundParam record) => new(record.BalancingId);

    /// <summary>
    /// Both of these client ids mean that the expansion has no place yet. Apply leaves such
    /// expansions out, and MoveExpansionsAsync finds places for them.
    /// </summary>
    static bool IsPlaced(ExpansionParam expansion) => expansion.ClientId is not (0 or int.MaxValue);
}
