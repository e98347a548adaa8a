/*
 * Fills a world with entities and times their creation, the first update, and then frames at rest
 * and with a hundred movers. The order matters: the first update is measured alone because it has
 * the views to show, and the still frames must be measured before any velocity is set. Both kinds
 * of frame should take no memory.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Bench;

/// <summary>6,000 entities, 2,500 of them with a view; half of those follow another one.</summary>
static class LargeWorld
{
    const int Entities = 6000, Views = 2500, Moving = 100;
    const float Delta = 1 / 60f;

    public static void Run()
    {
        using var loop = new GameLoop();
        var stage = new Stage(loop);
        var systems = new GameSystems(stage);
        systems.AddShared();
        // Fill refers to this template by the same name, so it has to be registered before the
        // first update.
        stage.Tools.AddTool(new Templates()).Register("thing", () => new());

        var created = Measure.Once(() => Fill(systems.World));
        var first = Measure.Once(Frame);
        Figures.Title($"{Entities:#,0} entities, {Views:#,0} of them with a view");
        Figures.Print("creating them", created, "ms");
        Figures.Print("showing them", first, "ms");
        Print("still");

        // Fill sets no SpawnedView, so movers can be found only after an update has run.
        foreach (var mover in systems.World.With<SpawnedView>().Without<DataSyncSource>().Take(Moving))
            mover.Set(new Velocity(Vector3.UnitX));
        Print($"{Moving} moving");

        void Frame() => systems.Update(Delta);

        void Print(string what)
        {
            Figures.Print($"a frame, {what}", Measure.Time(Frame), "µs");
            // 60 frames of 1/60 make the second.
            Figures.Print($"memory taken in a second, {what}", Measure.Allocated(Frame, 60), "bytes", atMost: 0);
        }
    }

    static void Fill(World world)
    {
        Entity source = default;
        for (var i = 0; i < Entities; i++)
        {
            var entity = world.Create().Set(new WorldPosition(new(i, 0, 0))).Set<WorldRotation>()
                .Set<WorldScale>().Set<DisabledByType>();
            if (i >= Views) continue;
            entity.Set(new ViewAssetReference("thing"));
            // Even entities lead and each odd one follows the one before it: 0 leads 1, 2 leads 3,
            // which makes 1,250 pairs.
            if (i % 2 == 0) source = entity;
            else source.AddDataSync(entity.Set(new LocalPosition(Vector3.UnitY)), DataSyncOptions.Everything);
        }
    }
}
