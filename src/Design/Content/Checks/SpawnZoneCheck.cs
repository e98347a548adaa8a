/*
 * Goes through each spawn system definition and reports repeated zone ids, conditions that lead to
 * no quest, and spawn points for which neither they nor their zone have containers; then it looks
 * for separate spawn points that still sit at the origin.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>A spawn zone is described only once, and its points have a place and something to put there.</summary>
static class SpawnZoneCheck
{
    const float Unplaced = .00001f;

    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var definition in design.SpawnSystemDefinitions)
        {
            // Made anew for each definition, so two definitions may use the same zone id. Add
            // returns false from the second use on.
            var known = new HashSet<int>();
            foreach (var zone in definition.SpawnZoneInformation)
            {
                report.If(!known.Add(zone.ZoneId), zone, nameof(zone.ZoneId), $"Zone id {zone.ZoneId} is duplicated");
                foreach (var named in zone.ConditionsToEnable.Concat(zone.ConditionsToDisable))
                    report.If(
                        design.FindQuest(named) is null, zone, nameof(zone.ZoneId), $"{named.List} are no quests");
            }
            foreach (var zone in definition.SpawnerZones)
                report.If(zone.SpawnPoints.Any(point => zone.ContainersAt(point).Count == 0),
                    zone, nameof(zone.SpawnPoints), "a point has no itemContainers, and neither has its zone");
        }
        // A point at (0, 0, 0) has length 0 and is reported, so the origin can't serve as a real
        // position.
        foreach (var point in design.SpawnSystemPoints)
            report.If(point.Position.ToVector3().Length() <= Unplaced, point, nameof(point.Position),
                $"spawn point {point.Id.Value} is still at its default location and must be placed");
    }
}
