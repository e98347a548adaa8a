/*
 * Keeps the runes that are running, each with a timer and a grant of its buffs. Lists from the
 * server pass through SetActiveRunes, which removes, adds or retimes runes until active matches. A
 * timer that ends removes its rune at once and then asks the server for the list again. Views
 * learn of changes through two events, one for running runes and one for placeable ones.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Runes;

sealed class ShrineService : GameService, IShrineService
{
    /// <summary>Each rune holds its own grant, so that its end takes nothing that another source gave.</summary>
    readonly Dictionary<Id<RuneType>, (DefaultTimer Timer, IDisposable Buffs)> active = [];

    public bool AreAllAllowedRunesActive => active.Count >= Design.Constants.RuneSlotLimit;

    public void SetActiveRunes(IEnumerable<RuneParam> runeParams)
    {
        var now = Get<ITimeService>().CurrentUtcTimestampInt;
        // Entries that have already ended are dropped here, so they get neither a timer nor a
        // grant.
        var running = runeParams.Where(param => param.EndTime > now).ToList();
        // Copied to a list first, because the loop removes from active.
        foreach (var rune in active.Keys.Where(rune => !running.Exists(param => param.RuneId == rune.Value)).ToList())
            RemoveActiveRune(rune);
        foreach (var param in running)
            if (Design.Runes.TryGet(new(param.RuneId), out var rune)) Run(rune, param.EndTime);
        // Sent last, so that listeners see the finished set.
        Events.SendEvent(new ShrineActiveRunesUpdatedEvent());
    }

    public bool TryGetAvailableRuneIds(out IReadOnlyList<AvailableRune> runes)
    {
        // The amount is how often the stock pays the cost: 6 owned at a cost of 3 gives 2. A rune
        // that costs nothing is listed with 0, which avoids a division by zero.
        runes =
        [
            .. from rune in Design.Runes
               let owned = Get<IPlayerInventoryService>().GetAmount(rune.Cost.Item)
               where owned >= rune.Cost.Amount
               select new AvailableRune(rune.Id, rune.Cost.Amount == 0 ? 0 : owned / rune.Cost.Amount),
        ];
        return runes.Count > 0;
    }

    /// <summary>
    /// The soonest to end comes first. Slots and pedestals go by this index, so the rest move up
    /// when a rune ends.
    /// </summary>
    public IReadOnlyList<Id<RuneType>> GetActiveRunes() => [.. active.Keys.OrderBy(GetActiveRuneEndTime)];

    public async Task<bool> ActivateRuneAsync(Id<RuneType> rune)
    {
        var request = new ActivateRuneRequest { BalancingId = rune.Value };
        var answer = await Get<IPlayerRequests>().AskAsync(request, dropsPellets: false);
        if (answer is not null) SetActiveRunes(answer.Rune);
        return answer is not null;
    }

    public bool IsRuneActive(Id<RuneType> rune) => active.ContainsKey(rune);

    /// <summary>
    /// -1 stands for a rune that isn't running, and lies before any present time.
    /// </summary>
    public int GetActiveRuneEndTime(Id<RuneType> rune) =>
        active.TryGetValue(rune, out var running) ? running.Timer.EndTimestamp : -1;

    protected override void Initialize()
    {
        if (Design.Runes.Count == 0)
            Log.Error<ShrineService>("Could not find balancing assets of type: RuneBalancingAsset");
        Events.AddListener<InventoryChangedEvent>(OnInventoryChange);
    }

    void OnInventoryChange(InventoryChangedEvent changed)
    {
        if (changed.Inventory is IPlayerInventoryService
            && changed.Changes.Any(change => Design.Runes.Any(rune => rune.Cost.Item == change.Item)))
            Events.SendEvent(new ShrineAvailableRunesUpdatedEvent());
    }

    void Run(RuneType rune, int endTime)
    {
        // A rune that is running keeps its grant, and only its end moves. Another grant would push
        // the first out of active, and nothing could dispose it any more.
        if (!active.TryGetValue(rune.Id, out var running))
        {
            var timer = new DefaultTimer(() => OnActiveRuneTimerEnd(rune.Id), endTime, $"Timer_RuneId_{rune.Id.Value}");
            active[rune.Id] = running = (timer, Get<IBuffService>().Grant(rune.BuffId));
        }
        running.Timer.EndTimestamp = endTime;
        Get<ITimerService>().UpdateScheduledTimer(running.Timer);
    }

    void RemoveActiveRune(Id<RuneType> rune)
    {
        // A rune that is gone already is skipped, so its grant is disposed just once.
        if (!active.Remove(rune, out var ended)) return;
        Get<ITimerService>().CancelTimer(ended.Timer);
        ended.Buffs.Dispose();
    }

    void OnActiveRuneTimerEnd(Id<RuneType> rune)
    {
        RemoveActiveRune(rune);
        Events.SendEvent(new ShrineActiveRunesUpdatedEvent());
        Guard.InBackground(RefreshAsync);
    }

    async Task RefreshAsync()
    {
        try
        {
            SetActiveRunes((await Get<INetworkService>().SendNetworkMessageAsync(new ShrineInfoRequest())).Rune);
        }
        catch (Exception trouble) when (trouble.IsRequestFailure())
        {
            // Usual when a rune ended while the machine slept. The next login brings the list.
            Log.Warning<ShrineService>(trouble.Message);
        }
    }
}
