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
