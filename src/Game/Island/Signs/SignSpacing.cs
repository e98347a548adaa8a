using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>Moves signs that would cover each other. Each comes with its place, in layout units.</summary>
static class SignSpacing
{
    /// <summary>A bubble that is pushed aside may push the next, so they settle in a few rounds.</summary>
    const int Rounds = 3;

    /// <summary>The share of its width that a bubble may move in a round: it must stay near its building.</summary>
    const float FarthestAside = .3f;

    /// <summary>Of two that overlap, such as the timers of neighbouring sites, the lower one moves down.</summary>
    public static void Stack(List<(UiNode Sign, Rect Place)> signs)
    {
        signs.Sort(static (one, other) => one.Place.Y.CompareTo(other.Place.Y));
        for (var i = 1; i < signs.Count; i++)
        {
            var (sign, place) = signs[i];
            var top = place.Y;
            for (var earlier = 0; earlier < i; earlier++)
            {
                var taken = signs[earlier].Place;
                if (taken.X < place.Right && place.X < taken.Right) top = MathF.Max(top, taken.Bottom);
            }
            sign.Position += new Vector3(0, top - place.Y, 0);
            signs[i] = (sign, place with { Y = top });
        }
    }

    /// <summary>Bubbles push each other aside like balls, so that none jumps while the camera moves.</summary>
    public static void Spread(List<(UiNode Sign, Rect Place)> signs)
    {
        for (var round = 0; round < Rounds; round++) PushApart(signs);
    }

    /// <summary>
    /// A bubble behind a timer or a label steps out to the nearest side that is free, by its own height at most.
    /// </summary>
    /// <param name="top">No bubble steps above this.</param>
    public static void Uncover(List<(UiNode Sign, Rect Place)> bubbles, List<(UiNode Sign, Rect Place)> inFront,
        HudButtonAreas buttons, float top)
    {
        for (var i = 0; i < bubbles.Count; i++)
        {
            var (sign, place) = bubbles[i];
            if (!IsTaken(place, inFront, sign)) continue;
            var best = Vector2.Zero;
            var shortest = place.Height;
            foreach (var (_, cover) in inFront)
            {
                if (!cover.Grown(place.Height).Overlaps(place)) continue;
                var clear = cover.Grown(1);
                ReadOnlySpan<Vector2> ways =
                [
                    new(clear.X - place.Right, 0), new(clear.Right - place.X, 0),
                    new(0, clear.Y - place.Bottom), new(0, clear.Bottom - place.Y),
                ];
                foreach (var way in ways)
                    if (way.Length() < shortest && IsFree(new(place.Position + way, place.Size), sign))
                        (best, shortest) = (way, way.Length());
            }
            sign.Position += new Vector3(best, 0);
            bubbles[i] = (sign, new(place.Position + best, place.Size));
        }

        // Bubbles are round, so their corners may overlap.
        bool IsFree(Rect place, UiNode sign) => place.Y >= top - 1 && !buttons.Overlaps(place)
            && !IsTaken(place, inFront, sign) && !IsTaken(place.Grown(-Diameter(place) / 4), bubbles, sign);
    }

    static bool IsTaken(Rect place, List<(UiNode Sign, Rect Place)> signs, UiNode except)
    {
        foreach (var other in signs)
            if (other.Sign != except && other.Place.Overlaps(place)) return true;
        return false;
    }

    static void PushApart(List<(UiNode Sign, Rect Place)> signs)
    {
        signs.Sort(static (one, other) => one.Place.Center.X.CompareTo(other.Place.Center.X));
        for (var i = 0; i < signs.Count; i++)
        {
            var (sign, place) = signs[i];
            var aside = 0f;
            for (var left = i - 1; left >= 0 && IsNear(signs[left].Place, place); left--)
                aside += Overlap(signs[left].Place, place) / 2;
            for (var right = i + 1; right < signs.Count && IsNear(place, signs[right].Place); right++)
                aside -= Overlap(place, signs[right].Place) / 2;
            var farthest = FarthestAside * Diameter(place);
            aside = Math.Clamp(aside, -farthest, farthest);
            sign.Position += new Vector3(aside, 0, 0);
            signs[i] = (sign, place with { X = place.X + aside });
        }

        static bool IsNear(Rect left, Rect right) => right.Center.X - left.Center.X < left.Width + right.Width;
    }

    /// <summary>How much further apart, sideways, the two must lie to only touch.</summary>
    static float Overlap(Rect left, Rect right)
    {
        var reach = (Diameter(left) + Diameter(right)) / 2;
        var apart = right.Center - left.Center;
        return MathF.Max(0, MathF.Sqrt(MathF.Max(0, reach * reach - apart.Y * apart.Y)) - apart.X);
    }

    static float Diameter(Rect place) => MathF.Min(place.Width, place.Height);
}
