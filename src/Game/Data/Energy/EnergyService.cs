/*
 * Keeps the pools last told by the server, by balancing id, and calls back whoever registered for
 * one that differs. Pools arrive with the game state, singly, or as the answer to a request; all
 * go through Store, after which the timer is set for the earliest step. That timer, a change of
 * energy buffs and a gain of energy items lead to Refresh, which asks the server again. Initialize
 * creates the timer, so it must run before pools are set.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Energy;

sealed class EnergyService : GameService, IEnergyService
{
    readonly Dictionary<int, EnergyParam> pools = [];
    readonly List<(int Energy, Action<EnergyParam> Callback)> callbacks = [];
    EnergyTimerHandler timer = null!;

    Refresher Pools => field ??= new(() => Loop.RepeatUntilAnsweredAsync<EnergyService>(UpdateEnergyAsync));

    public void SetEnergyParams(IEnumerable<EnergyParam> all)
    {
        // With the old pools gone, Store has nothing equal to compare with, so callbacks fire for
        // unchanged pools too. While they run, pools later in the list are still missing.
        pools.Clear();
        foreach (var pool in all) Store(pool);
        timer.UpdateNextEnergyUpdateTimer(pools.Values);
    }

    public void UpdateEnergyParam(EnergyParam pool)
    {
        Store(pool);
        timer.UpdateNextEnergyUpdateTimer(pools.Values);
    }

    public bool TryGetEnergyParam(Id<EnergyType> energy, [NotNullWhen(true)] out EnergyParam? pool) =>
        pools.TryGetValue(energy.Value, out pool);

    public int GetEnergyAmount(Id<EnergyType> energy) => pools.GetValueOrDefault(energy.Value)?.Amount ?? 0;

    /// <summary>
    /// Searches for the energy type whose resource is this item. A type without a stored pool gives
    /// 0, not null.
    /// </summary>
    public int? GetAmountInPool(InventoryItemData item) =>
        Design.Energies.FirstOrDefault(type => Design.Resources.Find(type.ResourceItemId)?.Item == item) is { } pool
            ? GetEnergyAmount(pool.Id) : null;

    public int GetBuffedMaxEnergyAmount(Id<EnergyType> energy)
    {
        if (Design.Energies.Find(energy) is { } type)
            return (int)BuffedValue.Rounded(BuffQuery.ForEnergyMaximum(type), Get<IBuffService>().Active.Current);
        Log.Error<EnergyService>($"Unknown energy balancing id: {energy.Value}");
        return 0;
    }

    public void RegisterForSpecificEnergyChange(Id<EnergyType> energy, Action<EnergyParam> callback) =>
        callbacks.Add((energy.Value, callback));

    /// <summary>
    /// Removes one registration with an equal id and delegate; a callback that was added twice
    /// stays once.
    /// </summary>
    public void UnregisterForSpecificEnergyChange(Id<EnergyType> energy, Action<EnergyParam> callback) =>
        callbacks.Remove((energy.Value, callback));

    public async Task UpdateEnergyAsync()
    {
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(new EnergyUpdateRequest());
        SetEnergyParams(answer.Energy);
        Events.SendEvent(new EnergyUpdatedEvent());
    }

    protected override void Initialize()
    {
        timer = new(Get<ITimerService>(), Get<ITimeService>(), Refresh);
        Get<IBuffService>().AddListenerToBuffContext(BuffContext.Energy, (_, _) => Refresh());

        // Only a rise counts, or an item that the server leaves unspent would ask again and again.
        Events.AddListener<InventoryChangedEvent>(update =>
        {
            if (update.Inventory is IPlayerInventoryService && update.Changes.Any(IsEnergyGain)) Refresh();
        });
    }

    /// <summary>
    /// A rise from 0 to 3 counts. One from -2 to 0 doesn't, as nothing is held afterwards.
    /// </summary>
    static bool IsEnergyGain(InventoryChange change) =>
        change.Item.Group == InventoryGroupType.EnergyItems && change is { Difference: > 0, CurrentAmount: >= 1 };

    void Store(EnergyParam pool)
    {
        if (pool.Equals(pools.GetValueOrDefault(pool.BalancingId))) return;
        pools[pool.BalancingId] = pool;
        // Runs over a copy, so that a callback may register or unregister without breaking the
        // loop.
        foreach (var (energy, callback) in callbacks.ToArray())
            if (energy == pool.BalancingId) Guard.Run(callback, call => call(pool));
    }

    void Refresh() => Guard.InBackground(Pools.RunAsync);
}
