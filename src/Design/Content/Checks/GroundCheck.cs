using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Grounds are numbered from 1, and what stands on them at the start has its place.</summary>
static class GroundCheck
{
    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var (index, ground) in design.BuildingGrounds.Index())
        {
            report.If(ground.Id.Value != index + 1, ground, nameof(ground.Id), $"this ground needs the id {index + 1}");
            report.If(ground.IslandTypeId != ground.Id, ground, nameof(ground.IslandTypeId),
                "this must name the ground itself");
        }
        foreach (var start in design.Start.Grounds)
            CheckStart(design, start, design.BuildingGrounds[start.Ground], report);
    }

    static void CheckStart(DesignData design, StartGround start, BuildingGroundType ground, ContentReport report)
    {
        report.If(!start.Expansions.All(ground.Layout.Exists), start, nameof(start.Expansions), "one of these is sea");
        report.If(start.Expansions.Count > ground.Expansion.Count, ground, nameof(ground.Expansion),
            $"the {start.Expansions.Count} expansions of the start need their records, too");

        var taken = new List<Footprint>();
        foreach (var building in start.Buildings)
        {
            var type = design.Buildings[building.Building];
            var footprint = Footprint.Of(type, building.X, building.Y, building.Rotated);
            report.If(!ground.Layout.IsFree(footprint, start.Expansions, taken),
                building, nameof(building.Building), $"there is no room for {type.Name}");
            taken.Add(footprint);
        }
    }
}
