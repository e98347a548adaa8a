/*
 * Times an update without added systems and with 256 that require a component no entity here has,
 * so the difference is the price of systems at rest.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Engine.Bench;

static class SleepingSystems
{
    readonly struct Never;

    sealed class Sleeper : GameSystem
    {
        protected override void OnCreated() => Require<Never>();
    }

    public static void Run()
    {
        Figures.Title("Systems that have nothing to do");
        foreach (var count in new[] { 0, 256 })
        {
            using var loop = new GameLoop();
            var systems = new GameSystems(new(loop));
            for (var i = 0; i < count; i++) systems.Add<Sleeper>();
            var time = Measure.Time(() => systems.Update(1 / 60f));
            // Measure.Time gives microseconds, so 0.25 is printed as 250 ns.
            Figures.Print($"a frame with {count} of them", time * 1000, "ns");
        }
    }
}
