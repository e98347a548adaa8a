/*
 * Runs one group's systems in a sorted order and keeps their awake bits by position in it. Add and
 * Remove only mark the order as outdated; the next Run rebuilds it, wakes everybody and hands each
 * system a Wake callback for its new position.
 */
using System.Numerics;
using System.Reflection;

namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>The systems of one group, with a bit for each that is awake, so that sleeping ones are skipped.</summary>
sealed class Schedule
{
    readonly List<GameSystem> registered = [];
    GameSystem[] ordered = [];
    ulong[] awake = [];
    bool isChanged;

    public void Add(GameSystem system)
    {
        registered.Add(system);
        isChanged = true;
    }

    public bool Remove(GameSystem system)
    {
        var isKnown = registered.Remove(system);
        isChanged |= isKnown;
        return isKnown;
    }

    /// <summary>A system woken by an earlier one runs in the same frame.</summary>
    public void Run(float delta)
    {
        if (isChanged) PutInOrder();
        for (var at = NextAwake(0); at >= 0; at = NextAwake(at + 1))
        {
            // Sleep comes before the run, so that a wake-up during it isn't lost. One for an
            // earlier position waits for the next Run.
            Sleep(at);
            if (ordered[at].Run(delta)) Wake(at);
        }
    }

    int NextAwake(int from)
    {
        // Shifting a ulong uses just the low six bits of the count, so at 65 it shifts word 1 by
        // 1. If system 67 is the next awake, two zeros trail and 65 + 2 is returned. An empty rest
        // of a word leads on to the start of the next.
        for (var at = from; at < ordered.Length; at = (at / 64 + 1) * 64)
            if (awake[at / 64] >> at is not 0 and var rest) return at + BitOperations.TrailingZeroCount(rest);
        return -1;
    }

    void Wake(int at) => awake[at / 64] |= 1UL << at;

    void Sleep(int at) => awake[at / 64] &= ~(1UL << at);

    void PutInOrder()
    {
        isChanged = false;
        ordered = [.. Sorted()];
        awake = new ulong[ordered.Length / 64 + 1];
        for (var i = 0; i < ordered.Length; i++)
        {
            // The closure needs its own copy: i is shared by all rounds of the loop and would end
            // up past the last system.
            var at = i;
            Wake(at);
            ordered[at].Wake = () => Wake(at);
        }
    }

    /// <summary>Sorted by position and registration; a system that must run before another is moved forward.</summary>
    List<GameSystem> Sorted()
    {
        // For each system, those that must run before it. Orders that name a system missing from
        // this group add nothing.
        var earlier = registered.ToDictionary(system => system, _ => new List<GameSystem>());
        foreach (var system in registered)
            foreach (var order in system.GetType().GetCustomAttributes<OrderAttribute>())
                foreach (var other in registered.Where(order.Other.IsInstanceOfType))
                    earlier[order.IsBefore ? other : system].Add(order.IsBefore ? system : other);

        List<GameSystem> sorted = [], asking = [];
        // OrderBy is stable, so registration decides within a place. Order attributes outweigh
        // both: a Last system that must run before a First one is pulled ahead of it.
        foreach (var system in registered.OrderBy(system => system.Place)) Visit(system);
        return sorted;

        void Visit(GameSystem system)
        {
            if (sorted.Contains(system)) return;
            // asking holds the chain of systems being visited; meeting one of them again means a
            // circle.
            if (asking.Contains(system))
                throw new InvalidOperationException("These systems wait for each other: " + string.Join(", ", asking));
            asking.Add(system);
            earlier[system].ForEach(Visit);
            asking.Remove(system);
            sorted.Add(system);
        }
    }
}
