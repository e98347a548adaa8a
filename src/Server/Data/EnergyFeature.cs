/*
 * Computes each energy pool from its stored amount and the time of its next step. Reads go through
 * Current, which applies the steps that have passed without storing them; the commands and
 * SpendOne write the result back. CatchUp has to add a player's pools first, because Current looks
 * them up by key.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>Pools that refill with time. Only a pool's last change is stored; the rest is computed.</summary>
sealed class EnergyFeature(DesignData design, Clock clock, BuffFeature buffs) : Feature
{
    /// <summary>A pool that the player doesn't have yet starts half full.</summary>
    public override void CatchUp(Player player)
    {
        var pools = player.Get<EnergyState>().Pools;
        // TryAdd leaves existing pools alone, so only energy types that are new to the player get
        // a start amount. Half is rounded down and ignores buffs.
        foreach (var type in design.Energies)
            pools.TryAdd(type.Id.Value, new(type.RegenerationMaxAmount / 2, clock.Now + type.RegenerationInterval));
    }

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.Energy.Add(Params(player));

    /// <summary>Takes one from a pool, or refuses. Returns the pool for the command's answer.</summary>
    public EnergyParam SpendOne(Player player, EnergyType type)
    {
        if (Current(player, type) is not { Amount: > 0 } pool)
            throw new Refused(StatusCode.InvalidEnergyAmount);
        // Regenerating again after the subtraction starts the timer of a pool that was full until
        // now. A pool that is still at or above its maximum keeps 0.
        player.Get<EnergyState>().Pools[type.Id.Value] =
            Regenerate(player, type, pool with { Amount = pool.Amount - 1 });
        return Params(player).First(param => param.BalancingId == type.Id.Value);
    }

    /// <summary>
    /// Turns the energy items that the player holds into energy, then answers with all pools.
    /// </summary>
    [Command(CommandCode.EnergyUpdate)]
    EnergyUpdateResponse Update(Player player, EnergyUpdateRequest request)
    {
        foreach (var type in design.Energies)
        {
            var pool = Current(player, type);
            // Only as many items are taken as the pool's int can still hold; the rest stay in the
            // inventory.
            if (design.Resources.Find(type.ResourceItemId)?.Item is { } item
                && Math.Min(player.Inventory.GetAmount(item), int.MaxValue - pool.Amount) is > 0 and var held)
            {
                player.Inventory.Spend(new ItemTransaction(item, held));
                pool = pool with { Amount = pool.Amount + (int)held };
            }
            player.Get<EnergyState>().Pools[type.Id.Value] = Regenerate(player, type, pool);
        }
        return new() { Energy = { Params(player) } };
    }

    [Command(CommandCode.SkipEnergyTimeCheat)]
    SkipEnergyTimeCheatResponse SkipTime(Player player, SkipEnergyTimeCheatRequest request)
    {
        // Full pools have no timer to shorten. The floor of 1 keeps a running timer from turning
        // into 0, which means full, and negative seconds change nothing.
        foreach (var type in design.Energies)
            if (Current(player, type) is { UpdateTime: > 0 } pool)
                player.Get<EnergyState>().Pools[type.Id.Value] =
                    pool with { UpdateTime = Math.Max(1, pool.UpdateTime - Math.Max(0, request.Seconds)) };
        return new();
    }

    IEnumerable<EnergyParam> Params(Player player) =>
        from type in design.Energies
        let pool = Current(player, type)
        select new EnergyParam { BalancingId = type.Id.Value, Amount = pool.Amount, UpdateTime = pool.UpdateTime };

    EnergyPool Current(Player player, EnergyType type) =>
        Regenerate(player, type, player.Get<EnergyState>().Pools[type.Id.Value]);

    /// <summary>Items may fill a pool beyond its maximum; time doesn't.</summary>
    EnergyPool Regenerate(Player player, EnergyType type, EnergyPool pool)
    {
        // The maximum includes the player's buffs of this moment, so a pool can become full or
        // start refilling when a buff changes.
        var maximum = BuffedValue.Rounded(BuffQuery.ForEnergyMaximum(type), buffs.Active(player));
        // At least 1, since the steps are found by dividing by it.
        var interval = Math.Max(1, type.RegenerationInterval);
        if (pool.Amount >= maximum) return pool with { UpdateTime = 0 };
        // The pool was full and now has room, so its first step is a whole interval away.
        if (pool.UpdateTime == 0) return pool with { UpdateTime = clock.Now + interval };
        if (!clock.IsOver(pool.UpdateTime)) return pool;

        // The step that is due counts too. With an interval of 60, a step due at 1000 and a time
        // of 1130, 130 / 60 + 1 gives 3 steps, and the next is due at 1180.
        var steps = Math.Max(0, clock.Now - pool.UpdateTime) / interval + 1;
        // The product is computed as a long, so a long absence can't overflow it before the
        // maximum caps it.
        var amount = Math.Min(maximum, pool.Amount + (long)steps * type.RegenerationValue);
        return new((int)amount, amount < maximum ? pool.UpdateTime + steps * interval : 0);
    }
}

/// <param name="UpdateTime">Of the next regeneration step; 0 while it is full.</param>
sealed record EnergyPool(int Amount, int UpdateTime);

sealed class EnergyState : IPlayerState
{
    public static string Domain => "energy";

    /// <summary>
    /// Keyed by the id of the energy type.
    /// </summary>
    public Dictionary<int, EnergyPool> Pools { get; init; } = [];
}
