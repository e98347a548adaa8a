/*
 * Moves the same 10,000 speeds through three loops and prints both entity loops as multiples of
 * the time for plain arrays. MoveRuns calls the same Move as the arrays do, so its ratio shows
 * what going through chunks costs, while MoveEach looks up both components for each entity.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Engine.Bench;

/// <summary>Moves 10,000 things: in plain arrays, in runs of entities, and entity by entity.</summary>
static class EntityLoops
{
    struct Place
    {
        public Vector3 Value;
    }

    struct Speed
    {
        public Vector3 Value;
    }

    const int Count = 10_000;
    const float Delta = 1 / 60f;

    public static void Run()
    {
        var places = new Place[Count];
        var speeds = new Speed[Count];
        var world = new World();
        for (var i = 0; i < Count; i++)
        {
            // Item 60 gets the speed (60, 1, 0), so a step of 1/60 moves it by 1 along X.
            speeds[i].Value = new(i, 1, 0);
            world.Create().Set(new Place()).Set(speeds[i]);
        }

        var arrays = Measure.Time(() => Move(places, speeds));
        Figures.Title($"{Count:#,0} entities against plain arrays");
        Figures.Print("moved in runs", Measure.Time(() => MoveRuns(world)) / arrays, "×", atMost: 2);
        Figures.Print("moved one by one", Measure.Time(() => MoveEach(world)) / arrays, "×");
    }

    /// <summary>
    /// Both spans must line up index by index, and speeds must be at least as long as places.
    /// </summary>
    static void Move(Span<Place> places, ReadOnlySpan<Speed> speeds)
    {
        for (var i = 0; i < places.Length; i++) places[i].Value += speeds[i].Value * Delta;
    }

    static void MoveRuns(World world)
    {
        foreach (var chunk in world.With<Place>().With<Speed>().Chunks())
            Move(chunk.Write<Place>(), chunk.Get<Speed>());
    }

    static void MoveEach(World world)
    {
        foreach (var thing in world.With<Place>().With<Speed>())
            thing.Write<Place>().Value += thing.Get<Speed>().Value * Delta;
    }
}
