using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Game.World.OffScreen;

/// <summary>One badge on the path.</summary>
sealed class EdgeLocatorEntry
{
    /// <summary>From the middle of the screen to the target.</summary>
    public Vector2 Direction { get; set; }

    public Vector2 Position { get; set; }

    public float Angle => EdgeSegment.AngleOf(Position);

    /// <summary>Whether it found a place beside the signs.</summary>
    public bool HasRoom { get; internal set; } = true;

    /// <summary>The first entry of the group that it is in.</summary>
    internal EdgeLocatorEntry? Group { get; set; }
}

/// <summary>Puts badges on the path, and spreads those that would overlap side by side.</summary>
sealed class EdgeLayout(float badgeWidth)
{
    readonly List<EdgeGroup> groups = [];

    /// <param name="signs">Things to click that hang over the island: badges make way for them.</param>
    public void Place(List<EdgeLocatorEntry> entries, EdgeMap path, IReadOnlyList<Rect> signs)
    {
        groups.Clear();
        foreach (var entry in entries)
        {
            entry.Position = path.GetEdgePoint(EdgeSegment.AngleOf(entry.Direction));
            entry.Group = entry;
        }
        entries.Sort(static (a, b) => a.Angle.CompareTo(b.Angle));
        foreach (var entry in entries)
        {
            var group = new EdgeGroup(entry, entry.Angle, badgeWidth);
            for (var i = groups.Count - 1; i >= 0; i--)
            {
                if (path.GetEdgeDelta(group.Angle, groups[i].Angle) >= (group.Size + groups[i].Size) / 2) continue;
                group = Merge(group, groups[i], entries, path);
                groups.RemoveAt(i);
            }
            groups.Add(group);
        }
        for (var i = 0; i < entries.Count; i++) StepClear(entries, i, path, signs);
    }

    /// <summary>
    /// Around a corner, badges are nearer to each other than the way between them is long. One that still covers an
    /// earlier one, or a sign, walks on to the nearest free place.
    /// </summary>
    void StepClear(List<EdgeLocatorEntry> entries, int index, EdgeMap path, IReadOnlyList<Rect> signs)
    {
        const float Step = 4, Slack = .5f, FarthestInBadges = 4;
        var entry = entries[index];
        entry.HasRoom = true;
        if (IsFree(entry.Position)) return;
        var angle = entry.Angle;
        for (var way = Step; way <= FarthestInBadges * badgeWidth; way += Step)
            if (TryMove(way) || TryMove(-way)) return;
        entry.HasRoom = !CoversSign(entry.Position);

        bool TryMove(float offset)
        {
            var place = path.GetOffsetPoint(angle, offset);
            if (!IsFree(place)) return false;
            entry.Position = place;
            return true;
        }

        bool IsFree(Vector2 place)
        {
            for (var i = 0; i < index; i++)
                if (Vector2.Distance(entries[i].Position, place) < badgeWidth - Slack) return false;
            return !CoversSign(place);
        }

        bool CoversSign(Vector2 place)
        {
            const float Sway = 1; // Signs never hang quite still.
            var badge = new Rect(place - new Vector2(badgeWidth / 2 + Sway), new(badgeWidth + 2 * Sway));
            for (var i = 0; i < signs.Count; i++)
                if (signs[i].Overlaps(badge)) return true;
            return false;
        }
    }

    /// <summary>Pushes two groups apart until they just touch.</summary>
    static EdgeGroup Merge(EdgeGroup one, EdgeGroup other, List<EdgeLocatorEntry> entries, EdgeMap path)
    {
        var straddlesZero = MathF.Min(one.Angle, other.Angle) < 90 && MathF.Max(one.Angle, other.Angle) > 270;
        var (earlier, later) = one.Angle > other.Angle != straddlesZero ? (other, one) : (one, other);
        var distance = path.GetEdgeDelta(earlier.Angle, later.Angle);
        var overlap = (earlier.Size + later.Size) / 2 - distance;

        float ofCenter = (later.Size - overlap) / 2, ofEarlier = -overlap / 2, ofLater = overlap / 2;
        if (overlap > earlier.Size || overlap > later.Size) // one swallows the other
        {
            ofCenter = 0;
            ofEarlier = -later.Size / 2 + (earlier.Size < later.Size ? distance : 0);
            ofLater = earlier.Size / 2 - (later.Size < earlier.Size ? distance : 0);
        }

        foreach (var entry in entries)
        {
            if (entry.Group != earlier.First && entry.Group != later.First) continue;
            entry.Position = path.GetOffsetPoint(entry.Angle, entry.Group == earlier.First ? ofEarlier : ofLater);
            entry.Group = earlier.First;
        }
        var center = path.GetOffsetPoint(earlier.Angle, ofCenter);
        return new(earlier.First, EdgeSegment.AngleOf(center), earlier.Size + later.Size);
    }

    /// <summary>Badges side by side: the direction of their centre, and their width together.</summary>
    readonly record struct EdgeGroup(EdgeLocatorEntry First, float Angle, float Size);
}
