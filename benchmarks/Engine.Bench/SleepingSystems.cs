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
        foreach (var count in new[] { 0, 256 })
        {
            using var loop = new GameLoop();
            var systems = new GameSystems(new(loop));
            for (var i = 0; i < count; i++) systems.Add<Sleeper>();
            var time = Measure.Time(() => systems.Update(1 / 60f));
            Console.WriteLine($"A frame with {count,3} sleeping systems{time,8:0.000} µs");
        }
    }
}
