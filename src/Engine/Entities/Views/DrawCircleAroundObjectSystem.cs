/*
 * Redraws a ring around each entity that has a radius, a position and a line. The line comes from
 * the view: its data setter stores the renderer on the entity when the two are linked, and the
 * system then rewrites the points on every update.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Engine.Entities.Views;

/// <summary>The entity's line is a level circle around it.</summary>
public readonly record struct DrawCircleData(float Radius);

/// <summary>The circle's tint and opacity. Without a value it keeps those of its view.</summary>
public readonly record struct DrawCircleMaterial(Appearance? Value);

/// <summary>The line of the entity's view.</summary>
public readonly record struct LineRendererComponent(LineRenderer? Value);

public sealed class LineRendererComponentDataSetter(LineRenderer line) : ASetEntityData
{
    protected internal override void SetData(Entity entity) => entity.Set(new LineRendererComponent(line));
}

[RunsIn(SystemGroup.Views)]
public sealed class DrawCircleAroundObjectSystem : GameSystem
{
    const int Segments = 100;

    Query Circles => World.With<DrawCircleData>().With<WorldPosition>().With<LineRendererComponent>();

    protected override void OnCreated() => Require(Circles);

    protected override void Update(float delta)
    {
        // Holds 101 points for 100 segments and is reused for each entity. Inside the loop,
        // stackalloc would take more stack each time, as it is freed only on return.
        Span<Vector3> points = stackalloc Vector3[Segments + 1];
        foreach (var entity in Circles)
        {
            // The component can outlast its renderer, so a missing or destroyed line is skipped.
            if (entity.Get<LineRendererComponent>().Value is not { IsDestroyed: false } line) continue;
            var center = entity.Get<WorldPosition>().Value;
            var radius = entity.Get<DrawCircleData>().Radius;
            for (var i = 0; i <= Segments; i++)
            {
                // Step 0 gives (0, 0, 1), step 25 gives (1, 0, 0), and step 100 comes back to the
                // start, which closes the ring.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Segments);
                points[i] = center + new Vector3(sin, 0, cos) * radius;
            }
            line.SetPositions(points);
            if (entity.TryGet<DrawCircleMaterial>(out var material) && material.Value is { } appearance)
                line.Material = appearance;
        }
    }
}
