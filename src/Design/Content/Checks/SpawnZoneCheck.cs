namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>A spawn zone is described only once.</summary>
static class SpawnZoneCheck
{
    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var definition in design.SpawnSystemDefinitions)
        {
            var known = new HashSet<int>();
            foreach (var zone in definition.SpawnZoneInformation)
                report.If(!known.Add(zone.ZoneId), zone, nameof(zone.ZoneId), $"Zone id {zone.ZoneId} is duplicated");
        }
    }
}
