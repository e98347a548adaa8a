/*
 * Flies pellets from a pool and ends each flight with a burst of sparkles and a sound. FlyAsync
 * converts window pixels to layout units, lets PelletCourse choose a start that keeps amounts
 * readable, and animates the pellet. Flights that overlap share the list of courses, through which
 * each new one sees those still in the air.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;

namespace Kestrel.Tidewood.Game.Data.Pellets;

/// <summary>Where pellets fly, with their trails. It keeps those that have landed for the next flights.</summary>
sealed class PelletCanvas : UiNode
{
    static readonly ParticleEffect
        Trail = new() { Rate = 60, Life = new(.25f, .5f), Size = new(10, 26), Growth = .2f, Speed = 20, Spread = 1 },
        Landing = new()
        {
            Life = new(.3f, .55f), Size = new(14, 32), Growth = .2f, Speed = new(120, 320), Drag = 3, Spread = 1,
        };

    readonly Sparkles landing;
    readonly Pool<FlyingRewardPellet> pool;
    readonly List<PelletCourse> courses = [];

    public PelletCanvas()
    {
        var random = new Random(1);
        var trail = Add(new Sparkles(Trail, random));
        landing = Add(new Sparkles(Landing, random));
        pool = new(this, () => new(trail));
    }

    public async Task FlyAsync(string icon, long amount, BezierPoint start, BezierPoint end, PelletFlyData flyData)
    {
        var unit = Get<UiRoot>().Unit;
        var path = new Bezier(
            InLayout(start.Position), InLayout(start.ControlPosition),
            InLayout(end.ControlPosition), InLayout(end.Position));
        // Only the start and its control point may move sideways; the end stays. The course is
        // added to the list after this check, as it would otherwise collide with itself.
        var course = new PelletCourse(path, flyData, Stage.Loop.Now).ClearOf(courses, WindowBounds.Size.X / unit);
        var pellet = pool.Take(this);
        courses.Add(course);
        try
        {
            pellet.Setup(SignedAmount.Of(amount), icon);
            await pellet.AnimateAsync(course.Path, flyData);
            // Reached only by a flight that ran to its end; the cleanup below happens in either
            // case.
            landing.Emit(10, end.Position / unit);
            Get<IAudioService>().Play("collect");
        }
        finally
        {
            courses.Remove(course);
            pool.Return(pellet);
        }

        Vector3 InLayout(Vector2 windowPoint) => new(windowPoint / unit, 0);
    }
}
