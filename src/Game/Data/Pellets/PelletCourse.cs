using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Game.Data.Pellets;

/// <summary>Where a pellet is at which time, in layout units.</summary>
sealed record PelletCourse(Bezier Path, PelletFlyData FlyData, double StartTime)
{
    /// <summary>An amount is read in this first share of the flight; near their targets pellets may meet.</summary>
    const float ReadingShare = .6f;

    const int Samples = 8;

    /// <summary>An icon with a long amount.</summary>
    static readonly Vector2 Room = new(150, 96);

    static readonly int[] SideSteps = [0, 1, -1, 2, -2, 3, -3];

    float ReadingSeconds => FlyData.TotalFlyingTime * ReadingShare;

    Vector2 ScaledRoom => Room * FlyData.ScaleCurve(ReadingSeconds / 2);

    /// <summary>Starts as far to one side as it takes to cover none of the others, if the window has room.</summary>
    public PelletCourse ClearOf(IReadOnlyList<PelletCourse> others, float windowWidth) => SideSteps
        .Select(steps => MovedBy(steps * ScaledRoom.X * 1.25f))
        .Where(course => course == this || course.StartsWithin(windowWidth))
        .FirstOrDefault(course => !others.Any(course.Covers), this);

    PelletCourse MovedBy(float x)
    {
        var by = new Vector3(x, 0, 0);
        return this with { Path = Path with { Start = Path.Start + by, StartControl = Path.StartControl + by } };
    }

    bool StartsWithin(float width) => Path.Start.X > ScaledRoom.X / 2 && Path.Start.X < width - ScaledRoom.X / 2;

    bool Covers(PelletCourse earlier)
    {
        var room = (ScaledRoom + earlier.ScaledRoom) / 2;
        for (var sample = 0; sample <= Samples; sample++)
        {
            var time = StartTime + ReadingSeconds * sample / Samples;
            if (time > earlier.StartTime + earlier.ReadingSeconds) break;
            var apart = Vector3.Abs(At(time) - earlier.At(time));
            if (apart.X < room.X && apart.Y < room.Y) return true;
        }
        return false;
    }

    Vector3 At(double time) => Path.At(FlyData.ProgressCurve((float)(time - StartTime)));
}
